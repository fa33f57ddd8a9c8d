import { Download, Play, Presentation } from 'lucide-react';
import { nonPortableFaces } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { pptTexts, studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Checkbox, Hint, Tool } from '../controls';
import { EffectsBar } from '../motion/EffectsBar';
import { launchShow } from '../session/deckCommands';
import { setStudio, useStudio } from '../session/studioState';
import { useDeck, useDeckPictures, useDeckView, useOpenDeck, usePrefs } from '../session/useDeck';
import { exportStudioDeck } from './exportStudioDeck';

export function ExportPane() {
  const [t, w] = [useTexts(pptTexts), useTexts(studioTexts)];
  const open = useOpenDeck();
  const { busy, useFallbackFonts } = useStudio();
  const prefs = usePrefs();
  const { playable, shown } = useDeckView();
  const resolveImageUrl = useDeckPictures();
  const faces = nonPortableFaces(useDeck(({ deck }) => deck.fonts));
  const [first] = playable;
  return (
    <section className="hv-pw-export" aria-label={w.exportHeading} data-testid="ppt-export-pane">
      <div className="hv-pw-stack">
        {first && (
          <div className="hv-pw-slide">
            <SlideSvg scene={first.scene} resolveImageUrl={resolveImageUrl} />
          </div>
        )}
        <div className="hv-pw-wrap">
          <Tool
            icon={Play}
            size="md"
            variant="secondary"
            data-testid="ppt-motion-preview"
            disabled={!first}
            onClick={() => launchShow(open, 'preview')}
          >
            {w.previewDeck}
          </Tool>
          <Tool
            icon={Presentation}
            size="md"
            variant="secondary"
            title="F5"
            data-testid="ppt-motion-slideshow"
            disabled={!first}
            onClick={() => launchShow(open, 'slideshow')}
          >
            {w.slideshowDeck}
          </Tool>
          <Tool
            icon={Download}
            size="md"
            variant="primary"
            className="hv-end"
            data-testid="ppt-export"
            disabled={busy || !first}
            onClick={() => exportStudioDeck(open)}
          >
            {busy ? t.generating : t.generate}
          </Tool>
        </div>
        {!shown.length && <Hint>{w.emptyForExport}</Hint>}
        {prefs.engine === 'legacy' && <Hint>{w.legacyExport}</Hint>}
        {faces.length > 0 && (
          <div className="hv-pw-stack" data-testid="ppt-export-fonts">
            <Hint>
              {w.fallbackHint}: {faces.join(', ')}
            </Hint>
            <Checkbox
              label={w.fallbackExport}
              data-testid="ppt-export-fallback"
              on={useFallbackFonts}
              onChange={(on) => setStudio({ useFallbackFonts: on })}
            />
          </div>
        )}
      </div>
      <EffectsBar />
    </section>
  );
}
