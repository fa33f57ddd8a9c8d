import { TriangleAlert, X } from 'lucide-react';
import { pptTexts, studioTexts } from '../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../platform';
import { NoEnglishBibleNote } from '../reader/ui';
import { IconTool, Note, Tool } from './controls';
import { structureChangeNote } from './refresh/mergeResults';
import { regenerateFromManuscript } from './refresh/refreshDeck';
import { setStudio, useStudio } from './session/studioState';
import { useDeck, useDeckView, useOpenDeck } from './session/useDeck';

export function DeckCounts() {
  const [t, w] = [useTexts(pptTexts), useTexts(studioTexts)];
  const { playable, shown, context } = useDeckView();
  const warned = context.prefs.qaEnabled ? playable.filter(({ scene }) => scene.warnings.length).length : 0;
  return (
    <p className="hv-pw-counts">
      {shown.length > 0 && `${t.editorTitle} · ${fill(t.includedCount, { count: playable.length })}`}
      {warned > 0 && (
        <span className="hv-line hv-pw-warned" title={w.warnedTitle}>
          <TriangleAlert size={14} aria-hidden />
          {fill(w.warnedSlides, { n: warned })}
        </span>
      )}
    </p>
  );
}

/** That the slides don't follow the manuscript. */
export function ManuscriptHint() {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const busy = useStudio((state) => state.busy);
  const { hint, regenerating } = useDeck(({ hint, regenerating }) => ({ hint, regenerating }));
  if (!hint) return null;
  return (
    <div className="hv-pw-status">
      <Note tone="warn" data-testid="ppt-regen-hint">
        {hint.kind === 'ai' ? w.regenAiStale : structureChangeNote(hint)}
        <Tool variant="secondary" disabled={busy || regenerating} onClick={() => regenerateFromManuscript(open)}>
          {w.regenFromManuscript}
        </Tool>
      </Note>
    </div>
  );
}

function EmptyDeckNote() {
  const t = useTexts(pptTexts);
  const isEmpty = useDeck(({ deck }) => !deck.slides.some(({ included }) => included));
  return isEmpty && <Note tone="bad">{t.emptyBlocked}</Note>;
}

/** Below all that can be pressed: what it comes to say moves nothing from under the hand. */
export function StatusArea({ hasDeck }: { hasDeck: boolean }) {
  const w = useTexts(studioTexts);
  const { locale } = useI18n();
  const { error, notice, deckSaveFailed, prefsSaveFailed } = useStudio();
  return (
    <div className="hv-pw-status">
      <NoEnglishBibleNote language={locale} />
      {error && <Note tone="bad">{error}</Note>}
      {notice && (
        <Note data-testid="ppt-notice">
          {notice}
          <IconTool icon={X} label={w.close} className="hv-end" onClick={() => setStudio({ notice: null })} />
        </Note>
      )}
      {hasDeck && <EmptyDeckNote />}
      {(deckSaveFailed || prefsSaveFailed) && (
        <Note tone="bad" data-testid="ppt-save-failed">
          {w.saveFailed}
        </Note>
      )}
    </div>
  );
}
