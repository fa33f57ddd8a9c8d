import { startTransition, useEffect, useMemo, useState } from 'react';
import type { VersionPassage } from '../../scripture';

/** As many as a large screen shows. */
const FIRST_VERSES = 16;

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
    // A timer lets the browser paint in between.
    const timer = setTimeout(() => startTransition(() => setStep({ reference, verses: verses * 2 })));
    return () => clearTimeout(timer);
  }, [isWhole, reference, verses]);

  return useMemo(
    () => (isWhole ? passages : passages.map((passage) => ({ ...passage, verses: passage.verses.slice(0, verses) }))),
    [passages, isWhole, verses],
  );
}
