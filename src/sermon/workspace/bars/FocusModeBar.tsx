import { sermonTexts } from '../../../i18n';
import { useTexts, useUiTheme } from '../../../platform';
import { Button } from '../../../platform/ui';
import { setSermonFocusActive, setSermonFocusFontSize, useSermonFocus } from '../../../shell';
import { useOpenSermon } from '../../open/useOpenSermon';
import { TextSizeButtons } from '../../study/TextSizeButtons';
import { SaveStatus } from './SaveBar';
import { CharacterCount } from './SermonStepBar';

export function FocusModeBar() {
  const { focus: t, editor, untitled } = useTexts(sermonTexts);
  const { active, fontSize } = useSermonFocus();
  const title = useOpenSermon(({ sermon }) => sermon.title);
  const isQuiet = useUiTheme() === 'quiet';
  if (!active) return null;
  return (
    <div className="hv-line hv-paper__bar hv-focus-bar" role="toolbar" aria-label={editor.textOnly}>
      <b className="hv-wide">{title || untitled}</b>
      <SaveStatus />
      {isQuiet && (
        <span className="hv-wide">
          <CharacterCount />
        </span>
      )}
      <TextSizeButtons size={fontSize} largest={28} onChange={setSermonFocusFontSize} />
      <Button variant="secondary" size="sm" onClick={() => setSermonFocusActive(false)}>
        {isQuiet ? t.exitQuiet : t.exit}
      </Button>
    </div>
  );
}
