// How preachers number their points where they don't use the outline's numerals.
import { splitSlideSentences, widthInLetters } from '../../deck';
import { headingKindOf, nonEmptyLines, toRomanNumeral } from '../../sermon';
import { type Heading, isPart, SMALLEST } from './headings';
import { looksOf } from './lineLooks';
import { isListLine, leadsToSong } from './slideText';

const ORDINALS = ['첫째', '둘째', '셋째', '넷째', '다섯째', '여섯째', '일곱째', '여덟째', '아홉째', '열째'];

/** The ways to number a title: "첫째, …", "둘째로 …", "Third: …", "4. …", "Point 4: …", "대지 4. …", "제4대지 …". */
const STYLES: readonly ((line: string) => { number: number; title: string } | null)[] = [
  // "둘째 아들은 …" may stand among them, so those with a comma also count by themselves.
  byWord(ORDINALS, String.raw`(?:로|는|\s*대지)?(?:\s*[,.:]|\s+[–—-])\s*`),
  byWord(ORDINALS, String.raw`(?:로|는|\s*대지)?(?:\s*[,.:]|\s+[–—-]|\s)\s*`),
  byWord(['하나', '둘', '셋', '넷', '다섯', '여섯', '일곱'], String.raw`\s*[,.:]\s*`),
  byWord(
    ['첫', '두', '세', '네', '다섯', '여섯', '일곱', '여덟', '아홉', '열'],
    String.raw`\s*번째(?:로|는|\s*대지)?(?:\s*[,.:]|\s+[–—-])\s*`,
  ),
  byWord(
    ['first', 'second', 'third', 'fourth', 'fifth', 'sixth', 'seventh', 'eighth', 'ninth', 'tenth'],
    String.raw`(?:ly)?(?:\s*[,.:]|\s+[–—-])\s*`,
  ),
  byWord(['point one', 'point two', 'point three', 'point four', 'point five'], String.raw`(?:\s*[,.:]|\s+[–—-])\s*`),
  byFigure('[.:]'),
  byFigure(String.raw`\s*대지(?:\s*[.:–—-])?`),
  // "1️⃣", as phones write it.
  byFigure(String.raw`\uFE0F?\u20E3`),
  // It counts apart from "1.", under which it often numbers a list.
  byFigure(String.raw`\)`),
  byFigure(String.raw`(?:st|nd|rd|th)?\s*[:–—-]`),
];
const MOST_LETTERS = 60;
/** The first clause of a long sentence is the title, and the whole sentence is text. */
const CLAUSE = /^.+?(?=\s*(?:[;:]|--|[—–]))/;

function byWord(words: readonly string[], end: string) {
  const start = new RegExp(`^(${words.join('|')})(${end})(.*)$`, 'i');
  return (line: string) => {
    const [, word = '', between = '', title = ''] = start.exec(line) ?? [];
    // Without its number a title begins with a capital: "First, the night."
    const named = title.replace(/^\p{Ll}/u, (letter) => letter.toUpperCase());
    // A number without a comma or the like belongs to the title: "첫째 날".
    return word ? { number: words.indexOf(word.toLowerCase()) + 1, title: between.trim() ? named : line } : null;
  };
}

function byFigure(end: string) {
  const start = new RegExp(String.raw`^(?:(?:point|대지|제|본론)\s*#?)?(\d|10)${end}\s+(\D.*)$`, 'i');
  return (line: string) => {
    const [, number, title = ''] = start.exec(line) ?? [];
    return number ? { number: Number(number), title } : null;
  };
}

interface PointStart {
  title: string;
  /** The text behind the title in the same line. */
  text: string;
}

/** The text goes on behind the title: "1. 나무의 길 - 시냇가에 심은 나무입니다. …" */
const RUN_IN = /^(.+?)(?:\s*[:：]|\s+[–—-])\s+(?=[\p{Lu}\p{Lo}])(.+)$/u;

function pointStart(line: string): PointStart | null {
  // "1. Home. It is the place you long for.": the first sentence is the title of the others.
  const [first = '', ...others] = splitSlideSentences(line);
  const [title, text] = others.length ? [first.replace(/\.$/, ''), others.join(' ')] : [line, ''];
  const fits = (words: string) => words !== '' && widthInLetters(words) <= MOST_LETTERS;
  const [, name = '', rest = ''] = (others.length && RUN_IN.exec(line)) || [];
  if (fits(name) && first.startsWith(name) && !IS_SPOKEN.test(name)) return { title: name, text: rest };
  const [clause = ''] = CLAUSE.exec(title) ?? [];
  return fits(title) ? { title, text } : fits(clause) ? { title: clause, text: line } : null;
}

const MOST_IN_A_SUNG_LINE = 30;
/** How spoken sentences end. A hymn has other endings: "새 사람이로다", "할렐루야!" */
const IS_SPOKEN = /[.?…:]["'”’」』)]*$|(?:(?<![도로])다|[요까자])$/;

/**
 * Whether the number is a stanza's: it stands below a call to sing or the stanza before, and sung lines follow.
 * "1. 내 주를 가까이 …" below "함께 찬송 부르겠습니다."
 */
function opensStanza(lines: readonly string[], at: number, isNext: boolean): boolean {
  const above = lines.slice(0, at).findLast((line) => line.trim()) ?? '';
  if (!/^\s*\d/.test(lines[at]!) || !(isNext || leadsToSong(above.trim()))) return false;
  const below = nonEmptyLines(lines.slice(at + 1).join('\n')).slice(0, 2);
  const isSung = (line: string) =>
    widthInLetters(line) <= MOST_IN_A_SUNG_LINE && !IS_SPOKEN.test(line) && !isListLine(line);
  return below.length > 1 && below.every(isSung);
}

function startsIn(lines: readonly string[], read: (typeof STYLES)[number]): Map<number, PointStart> {
  // Numbers that follow each other without any text between them.
  const runs: { at: number; number: number; start: PointStart; hasText: boolean }[][] = [];
  // Which stanza of a numbered song was the last; 0 outside one.
  let stanza = 0;
  for (const [at, line] of lines.entries()) {
    const last = runs.at(-1)?.at(-1);
    const known = read(line.trim());
    // From eight on a number counts only after the one before it, as in a sermon on the Ten Commandments. Elsewhere
    // "여덟째 날에" is a day.
    const found = known && (known.number < 8 || known.number === (last?.number ?? 0) + 1) ? known : null;
    if (found) stanza = opensStanza(lines, at, stanza > 0 && found.number > stanza) ? found.number : 0;
    const start = found && !stanza && pointStart(found.title);
    if (!start) {
      if (last) last.hasText ||= line.trim() !== '';
      continue;
    }
    const numbered = { at, number: found.number, start, hasText: start.text !== '' };
    if (last && !last.hasText && found.number === last.number + 1) runs.at(-1)!.push(numbered);
    else runs.push([numbered]);
  }
  // Numbers from 1 on without text between them are a list inside a point, or one that announces the points.
  const points = runs.filter(([first, ...others]) => first!.number > 1 || !others.length).flat();
  // "1." may have been the introduction.
  const hasFirst = lines.some((line) => read(line.trim())?.number === 1);
  const first = hasFirst || !/^\s*2/.test(lines[points[0]?.at ?? 0]!) ? 1 : 2;
  const isWhole = points.length > 1 && points.every(({ number, hasText }, i) => hasText && number === i + first);
  return new Map(isWhole ? points.map(({ at, start }) => [at, start]) : []);
}

/** Where most titles look alike, such as "The road (vv. 1-4)", those before and after them are no points. */
function mostAlike(titles: readonly string[]): readonly string[] {
  const names = titles.map((title) => looksOf(title).flatMap(({ name, kind }) => (kind === 'weak' ? [] : name)));
  const runs = names.flat().map((name) => {
    const has = names.map((each) => each.includes(name));
    const run = titles.slice(has.indexOf(true), has.lastIndexOf(true) + 1);
    return run.length === has.filter(Boolean).length ? run : [];
  });
  return runs.find(({ length }) => length > 1 && 2 * length > titles.length) ?? titles;
}

/** The points of a sermon without numbers: the largest headings of which there are several. */
function startsByFormat(lines: readonly string[], headings: readonly Heading[]): Map<number, PointStart> {
  const starts = [1, 2, 3, 4, 5, 6, SMALLEST].map((size) => {
    const mayBePoint = ({ text }: Heading) => !headingKindOf(text) && !isPart(text);
    const titles = headings.flatMap((each) => (each.size === size && mayBePoint(each) ? each.text : []));
    const points = mostAlike(lines.map((line) => line.trim()).filter((line) => titles.includes(line)));
    return new Map(
      lines.flatMap((line, at) => (points.includes(line.trim()) ? [[at, { title: line.trim(), text: '' }]] : [])),
    );
  });
  return starts.find(({ size }) => size > 1) ?? new Map();
}

const TEMPLATE_NAME = /^([ \t]*[IVXⅠ-Ⅻ]+\.)[ \t]*(?:대지|Point[ \t]*[:：])[ \t:：]+(?=\S)/gm;
/** Takes the template's own word out of the titles: "I. 대지 …". Where only one title has it, it may mean the earth. */
export const withoutTemplateNames = (manuscript: string): string =>
  (manuscript.match(TEMPLATE_NAME)?.length ?? 0) > 1 ? manuscript.replace(TEMPLATE_NAME, '$1 ') : manuscript;

/**
 * Whether the numbers are a list within one part of a sermon whose parts have other titles. Points that no title marks
 * but their numbers fill most of the sermon.
 */
function areOfOnePart(lines: readonly string[], starts: readonly number[], titles: ReadonlySet<string>): boolean {
  const places = lines.flatMap((line, at) => (titles.has(line.trim()) ? at : []));
  const [first = 0, last = 0] = [starts[0], starts.at(-1)];
  const end = places.find((at) => at > first) ?? lines.length;
  const isWithin = places.length > 1 && places[0]! < first && end > last && !places.includes(first);
  const widthOf = (text: readonly string[]) => widthInLetters(text.join(''));
  return isWithin && 2 * widthOf(lines.slice(first, end)) < widthOf(lines);
}

/** Gives the titles of a sermon's points the numerals of the outline, so that they are told from its text. */
export function withPointNumerals(
  manuscript: string,
  headings: readonly Heading[],
  typed: readonly Heading[] = [],
): string {
  const lines = manuscript.split('\n');
  // Where a sermon counts in two ways, its points are what begins first: it may end with "first", "second", "third".
  const titles = new Set([...headings, ...typed].map(({ text }) => text));
  const [numbered] = STYLES.map((read) => startsIn(lines, read))
    .filter(({ size }) => size)
    .toSorted((a, b) => Math.min(...a.keys()) - Math.min(...b.keys()) || b.size - a.size)
    .filter((starts) => !areOfOnePart(lines, [...starts.keys()], titles));
  // One heading before the numbers, such as "Opening words", is no point.
  const formatted = startsByFormat(lines, headings);
  const [, second = Infinity] = formatted.keys();
  const sizeAt = (at: number) => headings.find(({ text }) => text === lines[at]!.trim())?.size ?? SMALLEST;
  // Nor are several, such as a greeting and a game, where the numbered titles are headings of the same size or larger.
  const isFirst = (at: number) => at < second || sizeAt(at) <= sizeAt(second);
  const starts = numbered && isFirst(Math.min(...numbered.keys())) ? numbered : formatted;
  if (!starts.size) return manuscript;
  const places = [...starts.keys()];
  return lines
    .map((line, at) => {
      const start = starts.get(at);
      return start ? `${toRomanNumeral(places.indexOf(at) + 1)}. ${start.title}\n${start.text}`.trim() : line;
    })
    .join('\n');
}
