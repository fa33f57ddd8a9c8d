// From the printed lines of a manuscript to its paragraphs. What stands apart on the page stays apart: items, headings,
// verses, the lines of a hymn. Only prose that ran on into the next line is one paragraph again.
import { visitWithPauses } from '../../../platform';
import { endsWithSentencePunctuation, joinWrappedLines, medianOfPositive } from '../../restore';
import { type Break, koreanWordBreaks } from './koreanWordBreaks';
import type { PdfTextLine } from './textLines';

interface PrintedPage {
  lines: readonly PdfTextLine[];
  pageWidth?: number;
}

interface Line extends PdfTextLine {
  page: number;
  /** Counted through the document. */
  column: number;
  /** What the column has left before and behind it. */
  indent: number;
  room: number;
}

interface Column {
  page: number;
  lines: readonly PdfTextLine[];
  left: number;
  right: number;
}

const rightOf = ({ x, width }: Pick<PdfTextLine, 'x' | 'width'>) => x + width;
const least = (numbers: readonly number[]) => numbers.reduce((low, number) => Math.min(low, number), Infinity);
const most = (numbers: readonly number[]) => -least(numbers.map((number) => -number));

/** Of the widest text between equal margins. A narrower one, such as a hymn, has only short lines. */
const LEAST_TEXT_WIDTH = 0.7;

function columnsOfPage({ lines, pageWidth = 0 }: PrintedPage, page: number): Column[] {
  const columns: PdfTextLine[][] = [];
  for (const line of lines) {
    const above = columns.at(-1);
    if (above && line.y <= (above.at(-1)?.y ?? 0)) above.push(line);
    else columns.push([line]);
  }
  const lefts = columns.map((column) => least(column.map(({ x }) => x)));
  return columns.map((column, index) => {
    const left = lefts[index] ?? 0;
    const next = least(lefts.filter((other) => other > left + pageWidth / 5));
    // A head over both columns is wider than its own.
    const right = most(column.map(rightOf).filter((end) => end < next));
    const widest = pageWidth - 2 * left;
    const isNarrow = next === Infinity && right - left < LEAST_TEXT_WIDTH * widest;
    return { page, lines: column, left, right: isNarrow ? left + widest : right };
  });
}

const SAME_LEFT = 24;

/** A column with short lines is as wide as the same one on other pages. */
function linesWithRoom(pages: readonly PrintedPage[]): Line[] {
  const columns = pages.flatMap(columnsOfPage);
  return columns.flatMap(({ page, lines, left }, column) => {
    const right = most(columns.filter((other) => Math.abs(other.left - left) < SAME_LEFT).map((other) => other.right));
    return lines.map((line) => ({
      ...line,
      // A sign of a symbol font.
      text: line.text.replace(/^[\uE000-\uF8FF](?=\s)/, '•'),
      page,
      column,
      indent: line.x - left,
      room: right - rightOf(line),
    }));
  });
}

/** Korean letters are twice as wide as others. */
const breadthOf = (text: string) => text.length + (text.match(/[\u1100-\uFFDC]/g)?.length ?? 0);

/** With the blank before it. */
function widthOfFirstWord({ text, width }: PdfTextLine): number {
  const [word = ''] = text.split(' ', 1);
  return (width * (breadthOf(word) + 1)) / breadthOf(text);
}

const ITEM = /^(?:[•·∙●○◦■□▪◆◇▶►✓※*-]\s|[①-⑳]|\(?\d{1,2}[.)]\s|[가나다라마바사아자차카타파하][.)]\s)/;
const LETTERS = '가나다라마바사아자차카타파하';
/** "믿습니⏎다. 그러나": a word that ends in the next line looks like an item, unless the one before it is there. */
const endsWord = (first: string, last: string, next: string) =>
  /[가-힣]$/.test(last) &&
  /^[가-힣]\.\s/.test(next) &&
  !(ITEM.test(first) && LETTERS.indexOf(next.charAt(0)) === LETTERS.indexOf(first.charAt(0)) + 1);
const numberOf = (text: string) => Number(/^[([]?(\d{1,3})(?!\d)/.exec(text)?.[1]);

const hasOtherSize = (a: Line, b: Line) => Math.abs(a.height - b.height) > 0.1 * Math.max(a.height, b.height);
const gapBetween = (a: Line, b: Line) => (a.y - b.y) / b.height;
/** The cells of a row stand far apart. */
const isRow = ({ items, height }: Line) =>
  items.some((item, at) => item.x - rightOf(items[at - 1] ?? { x: item.x, width: 0 }) > 2 * height);

const WIDER = 1.25;
const LETTER = 1.3;
const SIGN = 0.5;
/** No line begins with a sign: "다." goes over whole. */
const widthOfFirstLetter = ({ text, height }: PdfTextLine) =>
  (LETTER + SIGN * (/^.([^\p{L}\p{N}\s]*)/u.exec(text)?.[1]?.length ?? 0)) * height;

/** How the paragraphs of a document are set. */
function settingOf(lines: readonly Line[]) {
  const pairs = lines.flatMap((line, at) => {
    const next = lines[at + 1];
    return next?.column === line.column && !hasOtherSize(line, next) ? [[line, next] as const] : [];
  });
  const full = pairs.filter(([line, next]) => line.room < widthOfFirstWord(next));
  const gap = medianOfPositive(
    full.map((pair) => gapBetween(...pair)),
    least(pairs.map((pair) => gapBetween(...pair))),
  );
  const reaching = full.filter(([{ room, height }]) => room < LETTER * height);
  return {
    /** Whether an empty space lies between two lines of a column. */
    areApart: (line: Line, next: Line) => gapBetween(line, next) > WIDER * gap,
    /** Justified, or broken inside words: only the last line of a paragraph leaves room for a letter. */
    isFlush: full.length > 5 && reaching.length > 0.85 * full.length,
  };
}

/** A quotation may be indented on both sides. The lines of a hymn end anywhere. */
function roomWithin(last: Line, next: Line): number {
  const rest = last.room - last.indent;
  const isQuotation = last.indent > last.height && Math.abs(next.x - last.x) < SIGN * last.height;
  return isQuotation && Math.abs(rest) < LETTER * last.height ? Math.max(0, rest) : last.room;
}

const WIDE_LETTERS = 1.3;
/** In letters. What begins further in is a line set at the right, such as a date. */
const MOST_INDENT = 8;

function goesOn(paragraph: readonly Line[], next: Line, { areApart, isFlush }: ReturnType<typeof settingOf>): boolean {
  const [first, last] = [paragraph[0], paragraph.at(-1)];
  if (!first || !last || hasOtherSize(last, next) || isRow(last) || isRow(next)) return false;
  // Where a sentence may go on, its next word may have wide letters.
  const needed = widthOfFirstWord(next) * (/^\p{Ll}/u.test(next.text) ? WIDE_LETTERS : 1);
  if (roomWithin(last, next) >= (isFlush ? Math.min(needed, widthOfFirstLetter(next)) : needed)) return false;
  // "2024. 5.⏎12. 주일" is no list.
  const isItem = ITEM.test(next.text) && !/\d\.$/.test(last.text);
  if (
    numberOf(next.text) === numberOf(first.text) + 1 ||
    (isItem && !(isFlush && endsWord(first.text, last.text, next.text)))
  )
    return false;
  if (last.column !== next.column) return last.column === next.column - 1 && !endsWithSentencePunctuation(last.text);
  const indent = (next.x - last.x) / next.height;
  // The mark of an item hangs before its lines, and the first line of a paragraph may be indented.
  const isSecond = paragraph.length === 1 && (ITEM.test(first.text) ? indent > 0 : indent < 0 && indent > -MOST_INDENT);
  return !areApart(last, next) && (Math.abs(indent) < 0.5 || isSecond);
}

/** Where hardly a line ends in a hyphen, it belongs to its word: "self-⏎control". */
function withOwnHyphens(breaks: readonly Break[]): (paragraph: string) => string {
  const count = breaks.filter(([line, next]) => /\p{L}-$/u.test(line) && /^\p{Ll}/u.test(next)).length;
  const areWordsDivided = count > 2 && count > 0.05 * breaks.length;
  return (text) => (areWordsDivided ? text : text.replace(/(?<=\p{L}-)\n(?=\p{L})/gu, ''));
}

type Paragraph = [Line, ...Line[]];

function paragraphsOf(lines: readonly Line[], setting: ReturnType<typeof settingOf>): Paragraph[] {
  const paragraphs: Paragraph[] = [];
  for (const line of lines) {
    const last = paragraphs.at(-1)?.at(-1);
    // Footnotes stand between the end of a page and the next.
    const open =
      last?.column === line.column
        ? paragraphs.at(-1)
        : paragraphs.findLast((each) => (each.at(-1)?.height ?? 0) > 0.9 * line.height);
    if (open && goesOn(open, line, setting)) open.push(line);
    else paragraphs.push([line]);
  }
  return paragraphs;
}

const breaksIn = (paragraphs: readonly Paragraph[]): Break[] =>
  paragraphs.flatMap((each) => each.slice(1).map((line, at): Break => [each[at]?.text ?? '', line.text]));

/** The Korean words that begin at the end of one line and go on in the next. */
export async function wordsOverLineEnds(pages: readonly PrintedPage[]): Promise<string[]> {
  const breaks: Break[] = [];
  await visitWithPauses(pages, (page) => {
    const lines = linesWithRoom([page]);
    breaks.push(...breaksIn(paragraphsOf(lines, settingOf(lines))));
  });
  const breaksWord = await koreanWordBreaks(
    pages.flatMap(({ lines }) => lines.map(({ text }) => text)),
    breaks,
  );
  const broken: Break[] = [];
  await visitWithPauses(breaks, (lines) => breaksWord(...lines) && broken.push(lines));
  return broken.map(([line, next]) => `${/[가-힣]*$/.exec(line.slice(-40))}${/^[가-힣]*/.exec(next)}`);
}

/** The text of each page. A paragraph that goes on over the end of its page is whole on the first. */
export async function printedParagraphs(pages: readonly PrintedPage[]): Promise<string[]> {
  const lines = linesWithRoom(pages);
  const setting = settingOf(lines);
  const paragraphs = paragraphsOf(lines, setting);
  const breaks = breaksIn(paragraphs);
  const keepHyphens = withOwnHyphens(breaks);
  const breaksWord = await koreanWordBreaks(
    lines.map(({ text }) => text),
    breaks,
  );
  const texts = pages.map(() => '');
  await visitWithPauses(paragraphs.entries(), ([at, paragraph]) => {
    const [first] = paragraph;
    const above = paragraphs[at - 1]?.at(-1);
    const isClose = above?.column === first.column && !hasOtherSize(above, first) && !setting.areApart(above, first);
    const text = joinWrappedLines(keepHyphens(paragraph.map(({ text }) => text).join('\n')), breaksWord);
    texts[first.page] += (isClose ? '\n' : '\n\n') + text;
  });
  return texts.map((text) => text.trim());
}
