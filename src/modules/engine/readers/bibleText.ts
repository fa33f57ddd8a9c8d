import { KOREAN_BOOK_SET, normalizeBookValue } from '../../../scripture/references';
import { Account, type LeftOut, type LeftOutReason } from '../account';
import { type ParsedVerse, pushImportVerse } from '../payload';
import { aggressiveNormalizeBibleTxt, preprocessBibleTxtSource } from '../textRepairs';
import { isReferenceAlone, type LineReading, readingsOf } from './lineReadings';
import { splitRunningVerses } from './runningVerses';
import { bestChain, UNKNOWN_BOOK } from './verseChain';
import { wrappedLines } from './wrappedLines';

export interface BibleTextOptions {
  defaultBook?: string | null;
  defaultChapter?: number | null;
}

export interface BibleTextReading {
  verses: ParsedVerse[];
  leftOut: LeftOut[];
}

/** "[창 1:1] 태초에", as some programs copy their verses. */
const BRACKETED_REFERENCE = /^[[(]([^\][:()]{1,20}\d+\s*:\s*\d+(?:[-–—~]\d+)?)[\])]\s*(?=\S)/;
const TITLE_OF_PSALM = /^\D*\d+\s*:\s*(?:0|title)\b/i;

/** Where loose lines hold less of the text than this, they are headings and notes between the verses. */
const SHARE_OF_TITLES = 0.08;
const LONGEST_TITLE = 60;

const lettersOf = (texts: readonly string[]) => texts.reduce((sum, text) => sum + text.length, 0);

/** Korean letters are twice as wide as others, and some programs wrap by that. */
const WIDE = /[\u1100-\uffdc]/;
const columnsOf = (text: string) => text.length + (text.match(/[\u1100-\uffdc]/g)?.length ?? 0);

function wrappedInAnyWay(lines: readonly string[]): (at: number) => boolean {
  const byLetters = wrappedLines(lines);
  if (!lines.some((line) => WIDE.test(line))) return byLetters;
  const byColumns = wrappedLines(lines, columnsOf);
  return (at) => byLetters(at) || byColumns(at);
}

const REFERENCE_AFTER = /^(.+?)\s*[([【]([^()[\]]{1,30}\d+\s*:\s*\d+[^()[\]]{0,5})[)\]】]\.?$/;

const AFTER_REFERENCE = /(:\s*\d+[^()[\]\n]{0,5}[)\]】]\.?) (?=\S)/g;

/** Where each verse is followed by its reference, it is put before it: "태초에 … (창 1:1)". */
function withReferencesFirst(lines: readonly string[]): readonly string[] {
  const filled = lines.filter(Boolean);
  if (filled.filter((line) => REFERENCE_AFTER.test(line)).length * 4 > filled.length) {
    const isWrapped = wrappedInAnyWay(lines);
    const whole = lines.map((line, at) => (isWrapped(at) ? ` ${line}` : `\n${line}`)).join('');
    const apart = whole.replace(AFTER_REFERENCE, '$1\n').split('\n');
    const without = apart.filter((line) => !REFERENCE_AFTER.test(line));
    // A few lines without one are headings; else a verse has several lines, and the last names it.
    const verses =
      lettersOf(without) < lettersOf(apart) * SHARE_OF_TITLES
        ? apart
        : apart.join('\n').replace(/\n+/g, ' ').replace(AFTER_REFERENCE, '$1\n').split('\n');
    return verses.map((line) => line.trim().replace(REFERENCE_AFTER, '$2 $1'));
  }
  const isAfter =
    isReferenceAlone(filled.at(-1)) &&
    !isReferenceAlone(filled[0]) &&
    filled.filter(isReferenceAlone).length * 4 > filled.length;
  if (!isAfter) return lines;
  const turned: string[] = [];
  let text: string[] = [];
  for (const line of lines) {
    if (!isReferenceAlone(line)) text.push(line);
    else {
      turned.push(line, ...text);
      text = [];
    }
  }
  return [...turned, ...text];
}

/** A line that has no place in the chain, with the verse before it. */
interface LooseLine {
  at: number;
  line: string;
  verse?: ParsedVerse;
  reason: LeftOutReason;
}

/** Gives each line outside the chain to the verse that it goes on with, or names it. */
function settleLooseLines(
  loose: readonly LooseLine[],
  lines: readonly string[],
  verses: readonly ParsedVerse[],
  isWrapped: (at: number) => boolean,
  account: Account,
): void {
  const own = loose.filter(({ at, verse, reason }) => verse && reason === 'headings' && !isWrapped(at));
  const letters = lettersOf(verses.map(({ text }) => text));
  const isLong = verses.length >= 20 || letters > 5000;
  const hasTitles = isLong && lettersOf(own.map(({ line }) => line)) < letters * SHARE_OF_TITLES;
  const standsApart = ({ at }: LooseLine) => !lines[at - 1];
  const areTitlesApart = isLong && own.filter(standsApart).length < own.length / 2;
  const isTitle = (each: LooseLine) =>
    each.line.length <= LONGEST_TITLE && (hasTitles || (areTitlesApart && standsApart(each)));
  let outside = -1;
  for (const each of loose) {
    const { at, line, verse, reason } = each;
    // What was wrapped belongs to the same as the line before it.
    const goesOn = isWrapped(at) ? outside !== at - 1 : reason === 'headings' && !isTitle(each);
    if (verse && goesOn) verse.text += ` ${line}`;
    else {
      outside = at;
      account.leaveOut(verse || TITLE_OF_PSALM.test(line) ? reason : 'noPlace', line);
    }
  }
}

const isNote = (line: string, couldBe: readonly LineReading[] | null | undefined): boolean =>
  /^[*†‡※]/.test(line) || Boolean(couldBe?.some(({ verse, form }) => verse && /[:)] ?$/.test(form)));

export function parseBibleTextLines(text: string, options: BibleTextOptions = {}): BibleTextReading {
  const written = withReferencesFirst(text.split('\n').map((line) => line.trim()));
  const isWrapped = wrappedInAnyWay(written);
  const lines = written.map((line) => line.replace(BRACKETED_REFERENCE, '$1 '));
  const { defaultBook, defaultChapter } = options;
  const readings = lines.map((line) => {
    if (!line) return null;
    const all = readingsOf(line);
    return defaultChapter ? all.filter(({ form, chapter }) => form !== 'chapter 4' || chapter === defaultChapter) : all;
  });
  const start = { book: normalizeBookValue(defaultBook ?? ''), chapter: defaultChapter ?? 0, verse: 0 };
  const chain = new Map(bestChain(lines, readings, start, isWrapped).map((link) => [link.at, link]));

  const verses: ParsedVerse[] = [];
  const loose: LooseLine[] = [];
  let place: Omit<ParsedVerse, 'text'> = start;
  for (const [at, line] of lines.entries()) {
    const link = chain.get(at);
    if (link) {
      place = link.place;
      const { lastVerse, ...first } = place;
      if (link.reading.text)
        pushImportVerse(verses, { ...first, ...(lastVerse && { lastVerse }), text: link.reading.text });
    } else if (line) {
      let next = at + 1;
      while (next < lines.length && !lines[next]) next++;
      // The name of a book that we don't know.
      const isUnknownBook = place.book !== UNKNOWN_BOOK && chain.get(next)?.place.book === UNKNOWN_BOOK;
      const last = verses.at(-1);
      const goesOn = last?.book === place.book && last.chapter === place.chapter && !isUnknownBook;
      loose.push({
        at,
        line,
        verse: goesOn ? last : undefined,
        reason: isNote(line, readings[at]) ? 'notes' : 'headings',
      });
    }
  }
  const account = new Account();
  settleLooseLines(loose, lines, verses, isWrapped, account);
  return { verses: splitRunningVerses(verses), leftOut: account.leftOut };
}

/** Reads the text as it is, and then with more and more repairs, until verses come out. */
export function parseBibleTextWithAutoRepair(
  source: string,
  options: BibleTextOptions = {},
): BibleTextReading & { repairs: string[] } {
  let text = source;
  let reading = parseBibleTextLines(text, options);
  const repairs: string[] = [];
  for (const repair of [preprocessBibleTxtSource, aggressiveNormalizeBibleTxt]) {
    if (reading.verses.length) break;
    const repaired = repair(text);
    text = repaired.text;
    repairs.push(...repaired.repairs);
    if (repaired.repairs.length) reading = parseBibleTextLines(text, options);
  }
  return { ...reading, repairs };
}

export const versesOfTheBible = (verses: readonly ParsedVerse[]): number =>
  verses.filter(({ book }) => KOREAN_BOOK_SET.has(book)).length;
