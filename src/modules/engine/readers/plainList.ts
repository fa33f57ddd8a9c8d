// The plain form of a dictionary: "term: text" on each line, or each term above its text.
import { Account } from '../account';
import { ENDS_SENTENCE, type ListLine, ListText } from './listLines';
import { areInOrder, isPlace, isTerm, withoutSurroundings } from './listTerms';
import type { PlainReading, PlainRequest } from './plainForms';

const TWO_BLANKS = /^(\S.*?) {2,}(\S.*)$/;
/** Two columns of a text have a gap between them too. */
const LONGEST_ON_AVERAGE = 20;

/** What parts a term from its text: the first sign with a blank behind it, so "Beth-el" stays whole. */
const SEPARATORS = [
  /^([^\t]+)\t+\s*(.+)$/,
  /^(.+?)\s*(?::\s+|(?<!\d):(?!\/\/))(.+)$/,
  /^(.+?)\s*\|\s*(.+)$/,
  /^(.+?)\s*(?:[–—-]{1,2}\s+|—)(.+)$/,
  /^(.+?)\s*(?:=>?|→|⇒)\s*(.+)$/,
  TWO_BLANKS,
  /^((?:\d+\.\s*|[-*]\s+)?(?:[[【<《「]|\*\*).+?(?:[\]】>》」]|\*\*))\s*(.+)$/,
];
/** Any sentence has these, so only the alphabet tells that they part terms from texts: "AARON. The brother of Moses". */
const COMMON_SEPARATORS = [/^([^\s.]+(?: [^\s.]+){0,3})\.\s+(.+)$/, /^([^\s,]+(?: [^\s,]+){0,3}),\s+(.+)$/];

/** A line that begins an entry. */
interface Start {
  line: ListLine;
  term: string;
  text: string;
}

interface ListReading {
  starts: readonly Start[];
  /** The terms of the starts, without what stands around them all. */
  terms: readonly string[];
  /** How many lines stand like a start and are none. */
  odd: number;
  /** Lines in the middle of an entry that look like the start of another. */
  doubtful?: readonly Start[];
}

const termsOf = (starts: readonly Start[]) => withoutSurroundings(starts.map(({ term }) => term));

const MOST_NAMESAKES = 4;

/** A word that stands at the beginning of many lines, as "Meaning: …" does, is no term. */
function withoutLabels(starts: readonly Start[]): readonly Start[] {
  const times = new Map<string, number>();
  for (const { term } of starts) times.set(term, (times.get(term) ?? 0) + 1);
  const most = Math.max(MOST_NAMESAKES, starts.length / 10);
  return starts.filter(({ term }) => (times.get(term) ?? 0) <= most);
}

/** "term: text", each on its line; or each below an empty line, where those stand between the entries. */
function readParted({ lines }: ListText, separator: RegExp): ListReading | null {
  const found = withoutLabels(
    lines.flatMap((line): Start[] => {
      const [, term = '', rest = ''] = (!line.isInside && separator.exec(line.text)) || [];
      // A row has no room for the lines of its text, so that tables write their ends as "\n".
      const text = separator === SEPARATORS[0] ? rest.replace(/(?:\\r)?\\n/g, '\n\n') : rest;
      return isTerm(term) ? [{ line, term: term.trim(), text }] : [];
    }),
  );
  const isText =
    separator === TWO_BLANKS && found.map(({ term }) => term).join('').length > found.length * LONGEST_ON_AVERAGE;
  if (isText || found.filter(({ term }) => isPlace(term)).length * 10 > found.length) return null;
  const telling = found.filter(({ line }) => !line.isBelowLetter);
  const areApart = telling.filter(({ line }) => line.isApart).length * 4 >= telling.length * 3;
  const starts = found.filter(({ line }) => line.isApart || !areApart);
  // "Glossary: words of the Bible", above an empty line that the entries don't have.
  const isTitle =
    !areApart && lines[1]?.isApart && starts[0]?.line === lines[0] && !areInOrder(termsOf(starts.slice(0, 2)));
  if (isTitle) starts.shift();
  const from = starts[0]?.line.index ?? 0;
  const standing = lines.filter(({ index, isInside, isApart }) => index >= from && !isInside && (isApart || !areApart));
  return {
    starts,
    terms: termsOf(starts),
    odd: standing.length - starts.length,
    doubtful: areApart ? found.filter(({ line }) => !line.isApart) : [],
  };
}

const isAbove = ({ text }: ListLine) => isTerm(text) && !/[.!?,;:]$/.test(text) && !isPlace(text);
const IN_BRACKETS = /^[[【].+[\]】]$/;

/** How a term may stand out above its text: in brackets, by its indent, below an empty line, or between sentences. */
const STANDS_OUT: readonly ((line: ListLine, above?: ListLine, below?: ListLine) => boolean)[] = [
  ({ text }) => IN_BRACKETS.test(text),
  ({ isInside }) => !isInside,
  ({ isApart }) => isApart,
  (line, above, below) =>
    isAbove(line) &&
    (!above || line.isApart || ENDS_SENTENCE.test(above.text)) &&
    line.text.length < (below?.text.length ?? 0),
];

function readAbove({ lines }: ListText, standsOut: (typeof STANDS_OUT)[number]): ListReading | null {
  const standing = lines.filter((line, at) => standsOut(line, lines[at - 1], lines[at + 1]));
  const isStanding = new Set(standing);
  const found = standing.filter(({ index }) => lines[index + 1] && !isStanding.has(lines[index + 1] as ListLine));
  // Where nearly all of them are terms, "Ah!" is one too.
  if (found.filter(isAbove).length < found.length * 0.9) return null;
  const starts = found.map((line) => ({ line, term: line.text, text: '' }));
  return { starts, terms: termsOf(starts), odd: standing.length - starts.length };
}

const MOST_TITLES = 3;
const [FEWEST_CHOSEN, FEWEST_IN_ORDER, FEWEST] = [3, 5, 10];

/** Whether the rule explains the text: nearly each line that stands like an entry begins one. */
function isExplained({ starts, terms, odd }: ListReading): boolean {
  const areDistinct = new Set(terms).size >= terms.length * 0.8;
  const titles = starts[0]?.line.index ?? 0;
  return areDistinct && starts.length > 0 && titles <= MOST_TITLES && odd <= Math.max(1, starts.length * 0.4);
}

const isInOrder = ({ terms }: ListReading) => terms.length >= FEWEST_IN_ORDER && areInOrder(terms);

/** "구원: 요 3:16 하나님이 …" is a verse to learn by heart. */
const BEGINS_WITH_VERSE = /^[[(]?(?:[1-3] ?)?\p{L}+\.? ?\d+\s*[:장]\s*\d+\S*\s+\S+\s+\S/u;
const areVerses = ({ starts }: ListReading) =>
  starts.filter(({ text }) => BEGINS_WITH_VERSE.test(text)).length * 2 > starts.length;

function entriesOf(text: ListText, { starts, terms, doubtful = [] }: ListReading): PlainReading {
  const { lines, letters } = text;
  const account = new Account();
  const titles = lines.slice(0, starts[0]?.line.index).map((line) => line.text);
  for (const title of [...titles, ...letters]) account.leaveOut('headings', title);
  for (const { line, term } of doubtful) {
    const entry = starts.findLastIndex((start) => start.line.index < line.index);
    account.leaveOut('maybeEntries', `${terms[entry] ?? ''} … ${term}`);
  }
  const dictionaryEntries = starts.map(({ line, text: first }, at) => ({
    headword: terms[at] ?? '',
    body: text.join(first, lines.slice(line.index + 1, starts[at + 1]?.line.index)),
  }));
  return { category: 'dictionary', dictionaryEntries, leftOut: account.leftOut };
}

/** The rule that finds most entries; of two, the one whose sign comes first on the lines. */
function best(readings: readonly ListReading[]): ListReading | undefined {
  const lengthOf = ({ terms }: ListReading) => terms.join('').length;
  return readings.toSorted((a, b) => b.starts.length - a.starts.length || lengthOf(a) - lengthOf(b))[0];
}

export function readList(written: readonly string[], { chosen, likely }: PlainRequest): PlainReading | null {
  // Headings of Markdown may stand among terms of another form.
  if (written.some((line) => /^#{1,3}\s/.test(line))) return null;
  const text = new ListText(written);
  const partedBy = (separators: readonly RegExp[]) =>
    separators.flatMap((separator) => readParted(text, separator) ?? []).filter(isExplained);
  const fewest = chosen ? 1 : likely === 'dictionary' ? 2 : FEWEST;
  const parted = best(partedBy(SEPARATORS).filter((each) => each.starts.length >= fewest || isInOrder(each)));
  // Any text has headings and sentences: only the alphabet tells that they are terms, or the user.
  const above = STANDS_OUT.flatMap((standsOut) => readAbove(text, standsOut) ?? []).filter(isExplained);
  const reading =
    parted ??
    best([...above, ...partedBy(COMMON_SEPARATORS)].filter(isInOrder)) ??
    best(above.filter(({ starts, odd }) => chosen && starts.length >= FEWEST_CHOSEN && !odd));
  return reading && !areVerses(reading) ? entriesOf(text, reading) : null;
}
