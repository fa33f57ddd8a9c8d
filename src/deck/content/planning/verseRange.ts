import { readPassages } from '../../../scripture/references';

const compact = (text: string) => text.replace(/[\s.,·]/g, '').toLowerCase();

/** The one passage that a text names, if it lies in one chapter. */
function passageInChapter(text: string) {
  const { passages, unread } = readPassages(text);
  const [passage] = passages;
  return passages.length === 1 && !unread && !passage?.endChapter ? passage : undefined;
}

/** The lines ("16 For God …") of the sermon's own passage that a reference inside it names. */
export function verseLinesInRange(
  verseRef: string,
  deckReference: string,
  bibleLines: readonly string[],
): string[] | null {
  if (!verseRef.trim() || !bibleLines.length) return null;
  const wanted = passageInChapter(verseRef);
  if (!wanted) return compact(verseRef) === compact(deckReference) ? [...bibleLines] : null;
  const own = passageInChapter(deckReference);
  if (own?.book !== wanted.book || own.chapter !== wanted.chapter) return null;
  const ranges = wanted.verseRanges ?? [wanted];
  const lines = bibleLines.flatMap((line) => {
    const [, number, text] = /^0*(\d+)\s+(.+)$/s.exec(line.trim()) ?? [];
    const isNamed = ranges.some(
      ({ startVerse, endVerse }) => Number(number) >= startVerse && Number(number) <= endVerse,
    );
    return isNamed ? `${number} ${text}` : [];
  });
  return lines.length ? lines : null;
}
