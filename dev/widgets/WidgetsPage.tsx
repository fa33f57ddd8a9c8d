import './WidgetsPage.css';
import { useEffect, useState } from 'react';
import {
  getUiTheme,
  isUiTheme,
  pickLocaleText,
  setUiTheme,
  showDarkTheme,
  useDocumentDarkTheme,
  useI18n,
} from '../../src/platform';
import { Button, ChoiceSelect } from '../../src/platform/ui';
import { BusyScreens } from './BusyScreens';
import { Files } from './Files';
import { Inputs } from './Inputs';
import { Layers } from './Layers';
import { Progress } from './Progress';
import { ScreenPieces } from './ScreenPieces';
import { StudyText } from './StudyText';

const THEMES = ['mockup', 'olvex', 'quiet'].map((theme) => ({ value: theme, label: theme }));

/** Keeps the page's direction, which follows the language otherwise. */
function useDirection(dir: 'ltr' | 'rtl') {
  useEffect(() => {
    const root = document.documentElement;
    const keep = () => {
      if (root.dir !== dir) root.dir = dir;
    };
    keep();
    const observer = new MutationObserver(keep);
    observer.observe(root, { attributeFilter: ['dir'] });
    return () => observer.disconnect();
  }, [dir]);
}

/** Every shared widget at a glance, in any theme, language and direction. Only for developers. */
export function WidgetsPage() {
  const { locale, setLocale } = useI18n();
  const dark = useDocumentDarkTheme();
  const [theme, showTheme] = useState(getUiTheme);
  const [rtl, setRtl] = useState(false);
  useDirection(rtl ? 'rtl' : 'ltr');
  return (
    <>
      <header className="dev-bar">
        <h1 className="hv-kicker">{pickLocaleText('공용 위젯', 'Shared widgets')}</h1>
        <div className="dev-bar__theme">
          <ChoiceSelect
            label={pickLocaleText('테마', 'Theme')}
            value={theme}
            options={THEMES}
            onChange={(next) => {
              if (!isUiTheme(next)) return;
              setUiTheme(next);
              showTheme(next);
            }}
          />
        </div>
        <Button variant="ghost" aria-pressed={dark} onClick={() => showDarkTheme(!dark)}>
          {pickLocaleText('어둡게', 'Dark')}
        </Button>
        <Button variant="ghost" aria-pressed={rtl} onClick={() => setRtl(!rtl)}>
          {pickLocaleText('오른쪽에서 왼쪽으로', 'Right to left')}
        </Button>
        <Button variant="ghost" onClick={() => setLocale(locale === 'ko' ? 'en' : 'ko')}>
          {pickLocaleText('English로', '한국어로')}
        </Button>
      </header>
      <main className="dev-page">
        <Inputs />
        <ScreenPieces />
        <BusyScreens />
        <StudyText />
        <Progress />
        <Layers />
        <Files />
      </main>
    </>
  );
}
