import { canonicalBookName } from '../../../scripture/references';

const compact = (text: string) => text.replace(/[\s.,·]/g, '').toLowerCase();

/** Verses of one chapter. */
function readSimpleReference(text: string) {
  const [, name, chapter, from, endChapter = chapter, to = from] =
    /^(.+?)\s*(\d+)\s*[:：]\s*(\d+)(?:\s*[-~–]\s*(?:(\d+)\s*[:：]\s*)?(\d+))?$/.exec(text.trim()) ?? [];
  if (!name || Number(endChapter) !== Number(chapter)) return undefined;
  // An AI abbreviates where the sermon doesn't.
  const book = canonicalBookName(name, false) ?? canonicalBookName(compact(name), false) ?? compact(name);
  return { place: `${book} ${Number(chapter)}`, from: Number(from), to: Math.max(Number(from), Number(to)) };
}

/** The lines ("16 For God …") of the sermon's own passage that a reference inside it names. */
export function verseLinesInRange(
  verseRef: string,
  deckReference: string,
  bibleLines: readonly string[],
): string[] | null {
  if (!verseRef.trim() || !bibleLines.length) return null;
  const wanted = readSimpleReference(verseRef);
  if (!wanted) return compact(verseRef) === compact(deckReference) ? [...bibleLines] : null;
  if (readSimpleReference(deckReference)?.place !== wanted.place) return null;
  const lines = bibleLines.flatMap((line) => {
    const [, number, text] = /^0*(\d+)\s+(.+)$/s.exec(line.trim()) ?? [];
    return Number(number) >= wanted.from && Number(number) <= wanted.to ? `${number} ${text}` : [];
  });
  return lines.length ? lines : null;
}
