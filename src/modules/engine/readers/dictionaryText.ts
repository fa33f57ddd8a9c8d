import { Account, type LeftOut } from '../account';
import type { ParsedDictionaryEntry } from '../payload';
import { unwrappedText, wrappedLines } from './wrappedLines';

export interface DictionaryTextReading {
  entries: ParsedDictionaryEntry[];
  leftOut: LeftOut[];
  /** Whether the text is made of entries, and doesn't only hold a few lines that look like one. */
  isSure: boolean;
}

/** A line that may begin an entry. */
interface Start {
  at: number;
  headword: string;
  body: string;
  /** Marked as a heading: nothing else looks so. */
  isHeading?: true;
}

type StartOf = (line: string, standsApart: boolean, next: string) => Omit<Start, 'at'> | null;

/** The first separator with a blank after it divides, so "Beth-el" stays whole. */
const divided =
  (form: RegExp): StartOf =>
  (line) => {
    const [, headword = '', body = ''] = form.exec(line) ?? [];
    return headword ? { headword: headword.trim(), body: body.trim() } : null;
  };

const TABLE_ROW = divided(/^([^\t]{1,80})\t+(.+)/);
/** A row has no room for the lines of its text, so that dictionaries in this form write their ends as "\n". */
const TABLE_ROWS: StartOf = (...line) => {
  const row = TABLE_ROW(...line);
  return row && { ...row, body: row.body.replace(/(?:\\r)?\\n/g, '\n\n') };
};
const HEADING = divided(/^#{1,3}\s+(.+?)()$/);
const MARKED_HEADINGS: StartOf = (...line) => {
  const heading = HEADING(...line);
  return heading && { ...heading, isHeading: true };
};
/** A term on a line of its own. Any text has such headings, so only the alphabet makes it a dictionary. */
const LINES_ALONE: StartOf = (line, standsApart, next) =>
  standsApart && line.length <= 60 && next && !/^\d+:\d|[.!?,;:]$/.test(line) ? { headword: line, body: '' } : null;

const BESIDE_HEADINGS: readonly StartOf[] = [
  divided(/^([^:]{1,80}):(?:\s+(.+)|$)/),
  // "은혜:선물", but not "엡 2:8".
  divided(/^([^:]{0,79}[^\d:]):([^\s/].*)/),
  divided(/^([^|]{1,80})\|\s*(.+)/),
  divided(/^(.{1,80}?)\s*[—–-]\s+(.+)/),
  divided(/^([[【]\p{L}[^[\]【】]{0,79}[\]】])\s*(.*)/u),
];
/** The ways in which a text marks its headwords. */
const FORMS: readonly StartOf[] = [MARKED_HEADINGS, TABLE_ROWS, ...BESIDE_HEADINGS, LINES_ALONE];

/** "Aaron, a teacher": any sentence has a comma, so only a list in the order of the alphabet is read so. */
const WITH_COMMAS = divided(/^([^,]{1,60}),\s+(.+)/);

/** Most dictionaries are in the order of the alphabet, at least by their first letters. One may have an alphabet after another. */
function orderKeys(starts: readonly Start[]): string[] {
  const letters = starts.map(
    ({ headword }) => headword.normalize('NFD').toLowerCase().match(/\p{L}/gu)?.slice(0, 3).join('') ?? '',
  );
  const middleOf = (script: RegExp) => {
    const places = letters.flatMap((key, at) => (script.test(key) ? at : []));
    return places[places.length >> 1] ?? Infinity;
  };
  const latinComesLast = middleOf(/^\p{Script=Latin}/u) > middleOf(/^\P{Script=Latin}/u);
  return letters.map((key) => (latinComesLast && /^\p{Script=Latin}/u.test(key) ? `\uFFFF${key}` : key));
}

/** The longest run of starts that never goes back in the alphabet: a chance "He said:" isn't in it. */
function inAlphabet(starts: readonly Start[]): Start[] {
  const keys = orderKeys(starts);
  const ends: number[] = [];
  const before = keys.map((key, at) => {
    let [low, high] = [0, ends.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if ((keys[ends[middle] ?? 0] ?? '') <= key) low = middle + 1;
      else high = middle;
    }
    ends[low] = at;
    return ends[low - 1];
  });
  const run: Start[] = [];
  for (let at = ends.at(-1); at !== undefined; at = before[at]) run.push(starts[at] as Start);
  return run.reverse();
}

const LEAST_SORTED = 20;

const MOST_FALLS = 10;
const LEAST_PART = 10;
const isInOrder = (run: readonly Start[], of: readonly Start[]) => run.length >= of.length * 0.9;

/** One part may follow another, as places follow people, each with its own alphabet. */
function inAlphabets(starts: readonly Start[]): Start[] {
  const run = inAlphabet(starts);
  if (isInOrder(run, starts)) return run;
  const keys = orderKeys(starts);
  const falls = keys.flatMap((key, at) => (key.charAt(0) < (keys[at - 1] ?? '').charAt(0) ? at : []));
  // So many only come from lines that are no entries.
  for (const at of falls.length > MOST_FALLS ? [] : falls) {
    const [first, rest] = [starts.slice(0, at), starts.slice(at)];
    const before = first.length < LEAST_PART || rest.length < LEAST_PART ? [] : inAlphabet(first);
    const after = before.length && isInOrder(before, first) ? inAlphabets(rest) : [];
    if (after.length && isInOrder(after, rest)) return [...before, ...after];
  }
  return run;
}

interface TextLines {
  lines: readonly string[];
  filled: number;
  /** Nearly every line begins with a number, as verses do. */
  isNumbered: boolean;
  paragraphs: number;
  paragraphsApart: number;
  isWrapped(at: number): boolean;
  /** After an empty line, or further out than the line below it. */
  standsApart(at: number): boolean;
  /** Where wrapped lines are indented: not so. */
  standsOut(at: number): boolean;
}

function linesOf(source: string): TextLines {
  const written = source.split('\n').map((line) => line.trimEnd());
  const lines = written.map((line) => line.trim());
  const indent = (at: number) => (written[at]?.length ?? 0) - (lines[at]?.length ?? 0);
  const isBelowFull = wrappedLines(lines);
  const belowFull = lines.flatMap((_, at) => (isBelowFull(at) ? at : []));
  const hangs = belowFull.filter((at) => indent(at) > 0).length > belowFull.length * 0.7;
  const isWrapped = (at: number) => isBelowFull(at) && !(hangs && !indent(at));
  const standsApart = (at: number) => !lines[at - 1] || (Boolean(lines[at + 1]) && indent(at) < indent(at + 1));
  const paragraphs = lines.flatMap((line, at) => (line && !isWrapped(at) ? at : []));
  const filled = lines.filter(Boolean).length;
  return {
    lines,
    filled,
    isNumbered: lines.filter((line) => /^\d+(?::\d+)?[.)]?\s/.test(line)).length >= filled * 0.9,
    paragraphs: paragraphs.length,
    paragraphsApart: paragraphs.filter(standsApart).length,
    isWrapped,
    standsApart,
    standsOut: (at) => hangs && !indent(at),
  };
}

/** In a table the first column repeats; a dictionary has nearly all its headwords once. */
export const areHeadwords = (entries: readonly ParsedDictionaryEntry[]): boolean =>
  entries.length > 0 && new Set(entries.map(({ headword }) => headword)).size >= entries.length * 0.8;

const startsIn = ({ lines, standsApart }: TextLines, startOf: StartOf): Start[] =>
  lines.flatMap((line, at) => {
    const start = line ? startOf(line, standsApart(at), lines[at + 1] || lines[at + 2] || '') : null;
    return start ? { at, ...start } : [];
  });

/** A word that comes again and again, "참고: …", is no term. */
function withoutLabels(terms: readonly Start[], mostTimes: number, counted = terms): Start[] {
  const times = new Map<string, number>();
  for (const { headword } of counted) times.set(headword, (times.get(headword) ?? 0) + 1);
  return terms.filter(({ headword }) => (times.get(headword) ?? 0) <= mostTimes);
}

/** Several people have one name, but none of them is a tenth of a dictionary. */
const mostNamesakes = (terms: readonly Start[]) => Math.max(4, terms.length / 10);

/** Terms in one form beside headings, "아론: …" and "# Abel". The paragraph right below a heading is its text. */
function startsBesideHeadings(source: TextLines, termOf: StartOf): Start[] {
  let isBelowHeading = false;
  const headings = startsIn(source, MARKED_HEADINGS);
  const headingLines = new Set(headings.map(({ at }) => at));
  const isOpen = source.lines.map((line, at) => {
    isBelowHeading = headingLines.has(at) || (isBelowHeading && line !== '');
    return !isBelowHeading;
  });
  const single = withoutLabels(
    startsIn(source, termOf).filter(({ at }) => isOpen[at]),
    2,
  );
  return headings.length && single.length * 4 >= headings.length
    ? [...headings, ...single].sort((a, b) => a.at - b.at)
    : [];
}

/** "[Aaron]" and "■ Aaron" are found as Aaron. */
const IN_BRACKETS = /^[[【]([^[\]【】]+)[\]】]$/;
const BULLET = /^[■□◆◇●○▶▷★☆•]\s*(?=\S)/;

/**
 * Where nearly every paragraph has its term on a line of its own, the others have theirs too: those outside the alphabet,
 * and those that end like a sentence, "Ah!". A longer text has no room on its first line and goes on.
 */
function startsOfParagraphs({ lines, isWrapped }: TextLines, terms: readonly Start[]): Start[] {
  const first = lines.flatMap((line, at) => (line && !lines[at - 1] ? at : []));
  const starts = first.flatMap((at) => {
    const headword = lines[at] ?? '';
    return headword.length <= 60 && lines[at + 1] && !isWrapped(at + 1) ? { at, headword, body: '' } : [];
  });
  return Math.min(starts.length, terms.length) >= first.length * 0.99 ? starts : [];
}

/**
 * Below a full line without a mark at its end, a term in its place in the alphabet may as well be text that goes on.
 * Each is told with the entry in which it stands.
 */
function maybeTerms(terms: readonly Start[], starts: readonly Start[], isWrapped: TextLines['isWrapped']): string[] {
  const places = new Set(starts.map(({ at }) => at));
  let entry: Start | undefined;
  return terms.flatMap((term) => {
    if (places.has(term.at)) entry = term;
    if (entry === term || !entry || !isWrapped(term.at)) return [];
    const [key, keyAbove] = orderKeys([term, entry]);
    const isNext = key === keyAbove && term.headword.startsWith(entry.headword.charAt(0));
    return isNext && term.headword > entry.headword ? `${entry.headword} … ${term.headword}` : [];
  });
}

/** "ㄱ" or "- B -", below an empty line: the heading of the entries that follow. */
const LETTER_BELOW = /\n{4,}([^\p{L}\d\n]*\p{L}[^\p{L}\d\n]*)$/u;

/** Reads one form of headwords, with all lines up to the next as the text of their entry. */
function readForm(source: TextLines, possible: readonly Start[], isAnyText = false): DictionaryTextReading {
  const { lines, filled, isNumbered, paragraphs, paragraphsApart, isWrapped, standsApart, standsOut } = source;
  const headings = possible.filter(({ isHeading }) => isHeading);
  const terms = possible.filter(({ isHeading }) => !isHeading);
  const certain = terms.filter(({ at }) => !isWrapped(at));
  const isEachLine = certain.length + headings.length * 2 >= filled * 0.9;
  // The alphabet also tells an entry whose first word had no room on the line before by chance, where a sentence ends.
  // Where hardly anything else looks like a term, no sentence needs to end there.
  const areAllTerms = terms.length >= LEAST_SORTED && inAlphabet(terms).length >= terms.length * 0.98;
  const ended = areAllTerms
    ? terms
    : terms.filter(({ at }) => !isWrapped(at) || /[^\p{L},;:–—-]$/u.test(lines[at - 1] ?? ''));
  const sorted = ended.length >= LEAST_SORTED && !isEachLine ? inAlphabets(ended) : [];
  const isSorted = sorted.length >= LEAST_SORTED && sorted.length * 3 >= certain.length;
  const inParagraphs = isAnyText && isSorted ? startsOfParagraphs(source, sorted) : [];
  // Where each paragraph is an entry, or each that stands apart, those outside the alphabet are too.
  const firsts = certain.filter(({ at }) => standsApart(at));
  const areFirsts = firsts.length >= LEAST_SORTED && firsts.length >= paragraphsApart * 0.9;
  const inRun = new Set([...sorted, ...(certain.length >= paragraphs * 0.9 ? certain : areFirsts ? firsts : [])]);
  const likely = inParagraphs.length ? inParagraphs : isSorted ? terms.filter((term) => inRun.has(term)) : certain;
  const apart = likely.filter(({ at }) => standsApart(at) || standsOut(at));
  const areApart = apart.length >= likely.length * 0.9;
  const starts = [...headings, ...(areApart ? apart : likely)].sort((a, b) => a.at - b.at);

  const account = new Account();
  for (const line of lines.slice(0, starts[0]?.at ?? 0)) if (line) account.leaveOut('noEntry', line);
  for (const term of isSorted && !areApart ? maybeTerms(terms, starts, isWrapped) : [])
    account.leaveOut('maybeEntries', term);
  // Among many in the order of the alphabet a few others may be entries in a wrong place, or text that only looks so.
  const taken = new Set(starts.map(({ at }) => at));
  const mayBegin = ({ at }: Start) => !taken.has(at) && at > (starts[0]?.at ?? 0) && (!areApart || standsApart(at));
  const strays = isSorted ? certain.filter(mayBegin) : [];
  if (strays.length * 4 <= starts.length)
    for (const { at, headword } of strays) {
      const entry = starts.findLast((start) => start.at < at);
      if (entry) account.leaveOut('maybeEntries', `${entry.headword} … ${headword}`);
    }
  const entries = starts.flatMap(({ at, headword, body }, index) => {
    const next = starts[index + 1]?.at;
    let text = (body + unwrappedText(lines, isWrapped, at + 1, next)).trim();
    const letter = next === undefined ? null : LETTER_BELOW.exec(text);
    if (letter) {
      account.leaveOut('headings', letter[1]);
      text = text.slice(0, letter.index);
    }
    if (!text) account.leaveOut('noText', headword);
    return text ? { headword: headword.replace(BULLET, '').replace(IN_BRACKETS, '$1'), body: text } : [];
  });
  const isMarked = headings.length > 0 || (!isAnyText && entries.length * 2 >= paragraphs);
  // In a numbered list of terms each number has one: "12 And he said: …" is a verse among others.
  const areVerses = isNumbered && entries.length * 2 < filled;
  return { entries, leftOut: account.leftOut, isSure: areHeadwords(entries) && (isSorted || isMarked) && !areVerses };
}

/** Lines of "term: text", headings with text below them, or terms on lines of their own; the form that fits best. */
export function parseDictionaryText(source: string): DictionaryTextReading {
  const text = linesOf(source);
  const readings = [
    ...BESIDE_HEADINGS.map((form) => readForm(text, startsBesideHeadings(text, form))),
    ...FORMS.map((form) => {
      const starts = startsIn(text, form);
      const certain = starts.filter(({ at }) => !text.isWrapped(at));
      // The first column of a table repeats where it is none of a dictionary.
      const terms = form === TABLE_ROWS ? starts : withoutLabels(starts, mostNamesakes(certain), certain);
      return readForm(text, terms.length ? terms : starts, form === LINES_ALONE);
    }),
  ];
  const best = (among: DictionaryTextReading[]) =>
    among.reduce<DictionaryTextReading>((most, each) => (each.entries.length > most.entries.length ? each : most), {
      entries: [],
      leftOut: [],
      isSure: false,
    });
  const sure = best(readings.filter(({ isSure }) => isSure));
  const listed = sure.entries.length ? [] : startsIn(text, WITH_COMMAS);
  const isList = listed.length >= LEAST_SORTED && listed.length >= text.filled * 0.9;
  if (isList && isInOrder(inAlphabet(listed), listed)) return readForm(text, listed);
  return sure.entries.length ? sure : best(readings);
}
