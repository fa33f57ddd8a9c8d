// How preachers number their points where they don't use the outline's numerals.
import { widthInLetters } from '../../deck';
import { toRomanNumeral } from '../../sermon';

/** What stands before a title, with its number: "첫째, …" or "둘째로 …", "Third: …", "4. …" or "Point 4: …". */
const STYLES: readonly ((line: string) => { number: number; title: string } | null)[] = [
  byWord(['첫째', '둘째', '셋째', '넷째', '다섯째', '여섯째', '일곱째'], String.raw`(?:로|는)?(?:\s*[,.:]\s*|\s+)`),
  byWord(['first', 'second', 'third', 'fourth', 'fifth', 'sixth', 'seventh'], String.raw`(?:ly)?\s*[,.:]\s*`),
  (line) => {
    const [, number, title = ''] = /^(?:point\s*)?(\d)[.:)]\s+(\D.*)$/i.exec(line) ?? [];
    return number ? { number: Number(number), title } : null;
  },
];
const MOST_LETTERS = 60;
const SEVERAL_SENTENCES = /[.!?]\s+\S/;

function byWord(words: readonly string[], end: string) {
  const start = new RegExp(`^(${words.join('|')})${end}(.*)$`, 'i');
  return (line: string) => {
    const [, word, title = ''] = start.exec(line) ?? [];
    return word ? { number: words.indexOf(word.toLowerCase()) + 1, title } : null;
  };
}

function titlesIn(lines: readonly string[], read: (typeof STYLES)[number]): Map<number, string> {
  const titles = new Map<number, string>();
  let hasText = true;
  for (const [at, line] of lines.entries()) {
    const found = read(line.trim());
    if (!found?.title || widthInLetters(found.title) > MOST_LETTERS || SEVERAL_SENTENCES.test(found.title)) {
      hasText ||= line.trim() !== '';
      continue;
    }
    // The lines of a list have no text of their own.
    if (found.number !== titles.size + 1 || !hasText) return new Map();
    titles.set(at, found.title);
    hasText = false;
  }
  return hasText && titles.size > 1 ? titles : new Map();
}

/** Gives the titles of a manuscript's points the numerals of the outline, so that they are told from its text. */
export function withPointNumerals(manuscript: string): string {
  const lines = manuscript.split('\n');
  const titles = STYLES.map((read) => titlesIn(lines, read)).find(({ size }) => size);
  if (!titles) return manuscript;
  const places = [...titles.keys()];
  return lines
    .map((line, at) => (titles.has(at) ? `${toRomanNumeral(places.indexOf(at) + 1)}. ${titles.get(at)}` : line))
    .join('\n');
}
