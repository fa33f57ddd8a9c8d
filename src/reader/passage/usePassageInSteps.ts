import { startTransition, useEffect, useMemo, useState } from 'react';
import type { VersionPassage } from '../../scripture';
import { loadReadingFaces } from '../../scripture/faces';

/** As many as a large screen shows. */
const FIRST_VERSES = 16;
/** Of all translations together: as many as are laid out in two frames. */
const VERSES_AT_ONCE = 48;

const textOf = (passages: readonly VersionPassage[]) =>
  passages.flatMap(({ verses }) => verses.map(({ text }) => text)).join('');

/**
 * The start of a passage, then ever more of it: laying out Psalm 119 in four translations takes a third of a second, and
 * nobody shall wait for the end of a psalm to read its beginning.
 */
export function usePassageInSteps(passages: readonly VersionPassage[], reference: string): readonly VersionPassage[] {
  const [step, setStep] = useState({ reference, verses: FIRST_VERSES });
  const verses = step.reference === reference ? step.verses : FIRST_VERSES;
  const isWhole = passages.every((passage) => passage.verses.length <= verses);

  useEffect(() => {
    if (isWhole) return;
    let isWanted = true;
    const next = { reference, verses: verses + Math.ceil(VERSES_AT_ONCE / passages.length) };
    // A timer lets the browser paint in between.
    const timer = setTimeout(async () => {
      // Each slice of a face that comes later has everything laid out again.
      if (verses === FIRST_VERSES) await loadReadingFaces(textOf(passages));
      if (isWanted) startTransition(() => setStep(next));
    });
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [isWhole, reference, verses, passages]);

  return useMemo(
    () => (isWhole ? passages : passages.map((passage) => ({ ...passage, verses: passage.verses.slice(0, verses) }))),
    [passages, isWhole, verses],
  );
}
