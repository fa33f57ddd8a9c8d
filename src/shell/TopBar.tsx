import { Cloud, Moon, Search, Settings, Sun } from 'lucide-react';
import { useState } from 'react';
import { frameTexts } from '../i18n';
import { useDocumentDarkTheme, useI18n, useTexts } from '../platform';
import { chooseDarkTheme } from './brightness';
import { findScreenFeature, hasOverlay } from './features';
import { paletteShortcutLabel } from './layout';
import { navigationId, openSettings, searchSermons, useNavigation } from './navigation';
import { findScreen, screenLabel } from './screenRegistry';

function SermonSearch() {
  const { topbar } = useTexts(frameTexts);
  const [text, setText] = useState('');
  return (
    <label className="hvi-search">
      <Search size={16} aria-hidden />
      <input
        type="search"
        value={text}
        placeholder={topbar.searchPlaceholder}
        aria-label={topbar.searchPlaceholder}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && searchSermons(text)}
      />
      <kbd className="hvi-kbd">{paletteShortcutLabel()}</kbd>
    </label>
  );
}

function ScreenTitle() {
  const { locale } = useI18n();
  const screen = findScreen(useNavigation(navigationId));
  return (
    <span className="hv-topbar__title" aria-live="polite">
      {screen && screenLabel(screen, locale)}
    </span>
  );
}

function ThemeButton() {
  const { topbar } = useTexts(frameTexts);
  const dark = useDocumentDarkTheme();
  const Icon = dark ? Sun : Moon;
  return (
    <button
      type="button"
      className="btn btn-ghost btn-icon"
      aria-label={topbar.theme}
      title={topbar.theme}
      onClick={() => chooseDarkTheme(!dark)}
    >
      <Icon size={18} aria-hidden />
    </button>
  );
}

export function TopBar() {
  const { topbar } = useTexts(frameTexts);
  return (
    <header className="hv-topbar">
      {findScreenFeature('sermon') ? <SermonSearch /> : <ScreenTitle />}
      <ThemeButton />
      {hasOverlay('settings') && (
        <>
          <button
            type="button"
            className="btn btn-ghost btn-icon"
            aria-label={topbar.cloud}
            onClick={() => openSettings('data')}
          >
            <Cloud size={18} aria-hidden />
          </button>
          <button
            type="button"
            className="btn btn-ghost btn-icon"
            aria-label={topbar.settings}
            onClick={() => openSettings()}
          >
            <Settings size={18} aria-hidden />
          </button>
        </>
      )}
    </header>
  );
}
