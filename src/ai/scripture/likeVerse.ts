// Which verse a quotation means, wherever it stands in the Bible and however badly it is remembered.

import { containsHangul } from '../../platform';

export interface BibleText {
  book: string;
  /** A line for each verse: "3 16\tFor God so loved …". */
  lines: string;
}
export interface VersePlace {
  book: string;
  chapter: number;
  verse: number;
}

/**
 * Texts are compared by their runs of `run` letters: two Korean ones say as much as four Latin ones. A quotation with
 * fewer letters than `least` is like some verse by chance. A verse is surely meant when it has more than the share
 * `sure` of the quotation's runs.
 */
const HANGUL = { run: 2, least: 12, sure: 0.65 };
const LATIN = { run: 4, least: 28, sure: 0.5 };

export const lettersOf = (text: string): string => text.replace(/[^\p{L}]/gu, '').toLowerCase();

const measureOf = (text: string) => (containsHangul(text) ? HANGUL : LATIN);

export const mayBeVerse = (quotation: string): boolean => lettersOf(quotation).length >= measureOf(quotation).least;

/** In runs of 2, "word" has "wo", "or" and "rd". */
const runsOf = (letters: string, run: number): Set<string> =>
  new Set(Array.from({ length: Math.max(0, letters.length - run + 1) }, (_, at) => letters.slice(at, at + run)));

/** One answer for each quotation; null where no verse is surely meant. All are looked for in one pass. */
export async function findVersesLike({
  quotations,
  books,
}: {
  quotations: readonly string[];
  books: readonly BibleText[];
}) {
  const { run, sure } = measureOf(quotations.join());
  const quotesWith = new Map<string, number[]>();
  const best = quotations.map((quotation, at) => {
    const runs = runsOf(lettersOf(quotation), run);
    for (const part of runs) quotesWith.set(part, [...(quotesWith.get(part) ?? []), at]);
    return { shared: sure * runs.size, place: null as VersePlace | null };
  });
  for (const { book, lines } of books)
    for (const [, chapter, verse, text = ''] of lines.matchAll(/^(\d+) (\d+)\t(.*)/gm)) {
      const shared = new Map<number, number>();
      for (const part of runsOf(lettersOf(text), run))
        for (const at of quotesWith.get(part) ?? []) shared.set(at, (shared.get(at) ?? 0) + 1);
      for (const [at, count] of shared)
        if (count > best[at]!.shared)
          best[at] = { shared: count, place: { book, chapter: Number(chapter), verse: Number(verse) } };
    }
  return best.map(({ place }) => place);
}
