/*
 * Lists the verse lines of a slide and leads one of them through a correction. Picking a line
 * reads its verse and opens the edit dialog; once that is saved, the verse is read again and
 * compared with its earlier wording. The result is either a message or a replacement to confirm,
 * and the slide changes only on that confirmation.
 */
import { useState } from 'react';
import type { SlideSpec } from '../../deck';
import { studioTexts } from '../../i18n';
import { collapseSpaces, truncateWithEllipsis, useTexts } from '../../platform';
import { Dialog } from '../../platform/ui';
import { VerseEditDialog } from '../../reader/ui';
import { sermonLanguage } from '../../sermon';
import { Hint, Note, Tool } from '../controls';
import { editSlide } from '../session/openDeck';
import { useOpenDeck } from '../session/useDeck';
import {
  collectSlideVerseGroups,
  correctionOfLine,
  loadVerseLine,
  type Replacement,
  readVerseOfLine,
  replaceSlideVerseLine,
  type VerseLine,
} from './verseFix';

/**
 * The successful result of readVerseOfLine; its string results are message keys and are shown as
 * the outcome instead.
 */
type Target = Exclude<Awaited<ReturnType<typeof readVerseOfLine>>, string>;

export default function VerseListDialog({ slide, onClose }: { slide: SlideSpec; onClose(): void }) {
  const v = useTexts(studioTexts).verseFix;
  const open = useOpenDeck();
  const locale = sermonLanguage(open.getState().sermon);
  const [busyLine, setBusyLine] = useState('');
  const [target, setTarget] = useState<Target | null>(null);
  // A string is a key of the text to show, an object is a replacement waiting for the user's yes,
  // and null shows neither.
  const [outcome, setOutcome] = useState<keyof typeof v | Replacement | null>(null);

  async function edit(ref: string, line: VerseLine) {
    // The line buttons are only aria-disabled and still send clicks, so a second read has to be
    // turned away here.
    if (busyLine) return;
    setBusyLine(line.line);
    setOutcome(null);
    // A failed read becomes a message key too, so the string branch below handles it like the
    // other refusals.
    const found = await readVerseOfLine(ref, line, locale).catch((error) => {
      console.error('Open verse edit from PPT failed:', error);
      return 'openFailed' as const;
    });
    if (typeof found === 'string') setOutcome(found);
    else setTarget(found);
    setBusyLine('');
  }

  async function offer({ ref, line, oldLine }: Target) {
    setTarget(null);
    try {
      const newLine = await loadVerseLine(ref, line.key, locale);
      // Without both the earlier and the new wording there is nothing to compare, and the outcome
      // is 'unmatched'.
      const correction = oldLine && newLine ? correctionOfLine({ line, oldLine, newLine }) : null;
      if (!correction) return setOutcome('unmatched');
      // This is a trial run whose content isn't stored. Getting the very same content object back
      // means that there is nothing to change, so no replacement is offered.
      const { content, status } = replaceSlideVerseLine(slide.content, correction);
      setOutcome(status === 'skipped-edited' ? 'skipped' : content === slide.content ? 'nothing' : correction);
    } catch (error) {
      console.error('PPT verse refresh failed:', error);
      setOutcome('checkFailed');
    }
  }

  function apply(replacement: Replacement) {
    // The replacement is worked out again on the slide's content at this moment, because the slide
    // may have changed since the trial run in offer.
    const changed = editSlide(open, slide.id, (now) => ({
      ...now,
      content: replaceSlideVerseLine(now.content, replacement).content,
    }));
    setOutcome(changed ? 'applied' : 'skipped');
  }

  return (
    <Dialog title={v.title} className="hv-pw-dialog" onClose={onClose}>
      <Hint>{v.help}</Hint>
      {collectSlideVerseGroups(slide).map(({ ref, lines }, at) => (
        <div key={at} className="hv-pw-elements">
          <h3>{ref}</h3>
          {lines.map((line) => (
            <button
              key={`${line.itemIndex}:${line.lineIndex}`}
              type="button"
              className="hv-pw-plain"
              aria-disabled={!!busyLine}
              onClick={() => edit(ref, line)}
            >
              {busyLine === line.line && <span className="hvi-spinner" />}
              {truncateWithEllipsis(collapseSpaces(line.line), 40)}
            </button>
          ))}
        </div>
      ))}
      {typeof outcome === 'string' && <Note>{v[outcome]}</Note>}
      {outcome && typeof outcome === 'object' && (
        <div className="hv-pw-stack" role="status">
          <b>{v.replace}</b>
          <del>{outcome.oldLine}</del>
          <p>{outcome.newLine}</p>
          <div className="hv-line">
            <Tool variant="primary" data-testid="ppt-verse-fix-apply" onClick={() => apply(outcome)}>
              {v.apply}
            </Tool>
            <Tool onClick={() => setOutcome(null)}>{v.later}</Tool>
          </div>
        </div>
      )}

      {target && <VerseEditDialog {...target.dialog} onClose={() => setTarget(null)} onSaved={() => offer(target)} />}
    </Dialog>
  );
}
