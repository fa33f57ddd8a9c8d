// Finds verses in a text by their numbers. Prose has numbers too, so each rule asks for more than one sign.
import { isPlainObject, textOf, trimmedTextOf } from '../../platform';
import { canonicalBookName, MOST_VERSES, resolveEnglishBookName } from '../references';

export interface VerseLineEntry {
  verseNum: number;
  text: string;
  /** "3:16", where the line names its chapter. */
  label?: string;
}

const NUMBER = String.raw`(?:\((\d{1,3})\)|(\d{1,3}))\.?`;
const NUMBERED_LINE = new RegExp(String.raw`^${NUMBER}\s+(?:\.\s+)?(\S.*)$`, 's');
const BARE_NUMBER = new RegExp(`^${NUMBER}$`);
const GLUED_LINE = new RegExp(String.raw`^${NUMBER}([\p{L}"'“‘「『].+)$`, 'su');
const LABELLED_LINE = /^(\d{1,3}:(\d{1,3}))\.?\s+(\S.*)$/s;
/** What makes a number a count: "1대지", "3절에", "2nd". */
const COUNTER = /^(?:대지|(?:절[에을은의과]?|st|nd|rd|th)(?!\p{L}))/u;
const OUTLINE_WORD = /^(?:(?:첫|둘|셋|넷|다섯|여섯|일곱|여덟|아홉|열)째|적용|서론|본론|결론)(?!\p{L})/u;

export const isVerseNumber = (number: number): boolean => number >= 1 && number <= MOST_VERSES;

function entryOf(pattern: RegExp, line: string): VerseLineEntry | null {
  const [found, inParentheses, plain, text = ''] = pattern.exec(line) ?? [];
  return found ? { verseNum: Number(inParentheses ?? plain), text } : null;
}

/** "3 태초에", "(3) 태초에" or "3. 태초에". */
export const readNumberedLine = (line: string): VerseLineEntry | null => entryOf(NUMBERED_LINE, line);
export const readBareNumber = (line: string): number | null => entryOf(BARE_NUMBER, line)?.verseNum ?? null;

function readVerseLine(line = ''): VerseLineEntry | null {
  const [, label, verse, text] = LABELLED_LINE.exec(line) ?? [];
  return label && text ? { verseNum: Number(verse), label, text } : readNumberedLine(line);
}

export const standsBetweenVerses = (lines: readonly string[], at: number, { verseNum }: VerseLineEntry): boolean =>
  [-1, 1].some((step) => readVerseLine(lines[at + step])?.verseNum === verseNum + step);

/** The verse that a line is. "1 Samuel …" names a book, unless it counts on with its neighbours: "1 Peter, an apostle". */
export function verseLineAt(lines: readonly string[], at: number): VerseLineEntry | null {
  const line = lines[at] ?? '';
  const entry = readVerseLine(line);
  const [, name, chapter] = /^([1-3] [A-Za-z]+)(\.? \d)?/.exec(line) ?? [];
  if (!entry || !name || !canonicalBookName(resolveEnglishBookName(name) ?? name, false)) return entry;
  return !chapter && standsBetweenVerses(lines, at, entry) ? entry : null;
}

/** For each line its verse, where numbers glued to their text rise over several lines: "1태초에", "2땅이". */
export function gluedVerses(lines: readonly string[]): (VerseLineEntry | null)[] {
  const runs: (VerseLineEntry | null)[][] = [];
  for (const line of lines) {
    const glued = entryOf(GLUED_LINE, line);
    const entry = glued && isVerseNumber(glued.verseNum) && !COUNTER.test(glued.text) ? glued : null;
    const previous = runs.at(-1)?.at(-1);
    if (entry && previous && entry.verseNum > previous.verseNum) runs.at(-1)?.push(entry);
    else runs.push([entry]);
  }
  // "1차 전도여행" and "2차 전도여행" go on with the same letter.
  return runs.flatMap((run) => (new Set(run.map((entry) => entry?.text[0])).size > 1 ? run : run.map(() => null)));
}

/** One line for each verse, its number first. A lone number is not joined to a line that `standsAlone`. */
export function normalizeVerseLineBreaks(text: string, standsAlone = (_line: string) => false): string {
  const given = text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);
  const glued = gluedVerses(given);
  const lines: string[] = [];
  for (const [at, written] of given.entries()) {
    const verse = glued[at];
    const line = verse ? `${verse.verseNum} ${verse.text}` : written;
    const number = readBareNumber(lines.at(-1) ?? '');
    if (number === null || readNumberedLine(line) || BARE_NUMBER.test(line) || standsAlone(line)) lines.push(line);
    else lines[lines.length - 1] = `${number} ${line}`;
  }
  return lines.join('\n');
}

/** Verses that run together: the text begins with the first number, and each is one more than the last. */
export function splitInlineVerses(text: string): VerseLineEntry[] {
  const numbers = [...text.matchAll(/(?<!\S)(\d{1,3})\.?\s+/g)].filter(([, digits]) => isVerseNumber(Number(digits)));
  const [first] = numbers;
  if (!first || numbers.length < 2 || text.slice(0, first.index).trim()) return [];
  const entries = numbers.map((found, at) => ({
    verseNum: Number(found[1]),
    text: text.slice(found.index + found[0].length, numbers[at + 1]?.index).trim(),
  }));
  return entries.every((entry, at) => entry.text && entry.verseNum === Number(first[1]) + at) ? entries : [];
}

const isOutline = (text: string, entries: readonly VerseLineEntry[]): boolean =>
  (text.match(/(?<!\S)\d+\.\s/g)?.length ?? 0) >= 2 &&
  entries.filter((entry) => OUTLINE_WORD.test(entry.text)).length >= entries.length / 2;

/** The verses of a passage, and the lines before the first, such as the title of a psalm. */
export function readPassageLines(text: string): { lead: string[]; entries: VerseLineEntry[] } {
  const normalized = normalizeVerseLineBreaks(text);
  const lines = normalized ? normalized.split('\n') : [];
  const lead: string[] = [];
  const byLine: VerseLineEntry[] = [];
  for (const [at, line] of lines.entries()) {
    const entry = verseLineAt(lines, at);
    const previous = byLine.at(-1);
    if (entry) byLine.push(entry);
    else if (previous) previous.text += ` ${line}`;
    else lead.push(line);
  }
  const inline = byLine.length === 1 ? splitInlineVerses(normalized) : [];
  const entries = inline.length ? inline : byLine;
  return isOutline(normalized, entries) ? { lead: lines, entries: [] } : { lead, entries };
}

export const parseVerseLines = (text: string): VerseLineEntry[] => readPassageLines(text).entries;
/** @public */
export const isVerseBlock = (text: string): boolean => parseVerseLines(text).length >= 2;

export function padVerseNumber(value: number | string): string {
  const number = Number.parseInt(String(value), 10);
  return number >= 0 ? String(number).padStart(2, '0') : String(value);
}

/** The passage as plain lines: "03 하나님이 이르시되". */
export function formatPassageVerseLines(passage: string): string {
  const { lead, entries } = readPassageLines(passage);
  return [...lead, ...entries.map(({ verseNum, text }) => `${padVerseNumber(verseNum)} ${text}`)].join('\n');
}

/** "(03) 태초에" becomes "3 태초에". */
export const numberVerseLines = (text: unknown): string =>
  textOf(text)
    .split('\n')
    .map((line) => line.trim().replace(/^(?:\((\d{1,3})\)\s*|(\d{1,3})\s+)(?=\S)/, (_, a, b) => `${Number(a ?? b)} `))
    .filter(Boolean)
    .join('\n');

/** The same lines from records such as { ref: '창세기 1:3', text }. */
export const versesToNumberedLines = (records: unknown): string =>
  (Array.isArray(records) ? records.filter(isPlainObject) : [])
    .filter(({ text }) => trimmedTextOf(text))
    .map(({ ref, text }) => `${/:(\d+)$/.exec(trimmedTextOf(ref))?.[1] ?? ''} ${trimmedTextOf(text)}`.trim())
    .join('\n');

/** @public */
export const digitsToInt = (value: unknown): number => Number(textOf(value).replace(/\D/g, ''));
