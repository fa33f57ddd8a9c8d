import { collapseSpaces, toNfc } from '../../../platform';
import type { OcrLine, PlacedText } from '../../restore';
import { withLettersForRadicals } from '../radicals';

interface Run extends PlacedText {
  /** The library delivered a blank of its own before it. */
  followsBlank?: boolean;
}

export type PdfTextLine = OcrLine;

export function boxAround(items: readonly PlacedText[]): Omit<PlacedText, 'text'> {
  const least = (of: (item: PlacedText) => number) => items.reduce((low, item) => Math.min(low, of(item)), Infinity);
  const [x, y] = [least((item) => item.x), least((item) => item.y)];
  return {
    x,
    y,
    width: -least((item) => -item.x - item.width) - x,
    height: -least((item) => -item.y - item.height) - y,
  };
}

/** A Korean blank is narrower than any gap that is safe to take for one, so delivered blanks come first. */
function hasBlankBetween(left: Run, right: Run): boolean {
  if (right.followsBlank || /\s$/.test(left.text) || /^\s/.test(right.text)) return true;
  const height = Math.max(1, (left.height + right.height) / 2);
  const letter = Math.max(1, (left.width / left.text.length + right.width / right.text.length) / 2);
  return right.x - left.x - left.width > Math.max(0.22 * height, 0.55 * letter);
}

const isRaised = (run: Run, left?: Run) =>
  left !== undefined && run.height < 0.9 * left.height && run.y - left.y > 0.2 * left.height;

/** What a note can be about: not "m²", "sin²", "NA²⁸", "(a + b)²" and "9.⁹⁹". */
const NOTED_WORD =
  /(?:\p{Lo}[)\]]?|\p{L}{2}[’']s|(?:\p{L}{2}|\p{Lu})\p{Ll}{2}|(?:\p{Lo}|\p{L}{2}|[)\]])[.,;:!?…"'”’」』〉》]+)$/u;
/** Behind a number that is no mark: its verse, the rest of a formula, or the bracket of "57)" that was drawn apart from it. */
const GOES_ON =
  /^(?![은는가을를의에와과도로](?![가-힣])|이?라[고는며]|이다(?![가-힣])|이었|입니다|으로|에게|에는|에도|께서|까지|부터|처럼)[\p{L}\p{N}\p{S})]/u;

/** Whether a raised text is the mark of a note: "57" behind a word, or "57)". */
const isNoteMark = (before: string, raised: string, after = ''): boolean =>
  /^\d{1,3}\)\s*$/.test(raised)
    ? /[\p{L}\p{P}]$/u.test(before)
    : /^\d{1,3}\s*$/.test(raised) && NOTED_WORD.test(before) && !GOES_ON.test(after);

/** The texts of the runs of one line, each with the blank before it. */
const piecesOf = (runs: readonly Run[]): string[] =>
  runs.map((run, index) => {
    const left = runs[index - 1];
    return left && hasBlankBetween(left, run) ? ` ${run.text}` : run.text;
  });

/** Some files part "ώ" into a letter and its accent, and no search finds it so. */
const cleaned = (line: string): string => toNfc(collapseSpaces(withLettersForRadicals(line)));

/** The runs of one line, from left to right. */
export const joinLineTextByGeometry = (items: readonly Run[]): string =>
  cleaned(piecesOf(items.filter(({ text }) => text)).join(''));

/** The line as it is read, without the marks of notes: "word57" is no word. */
export function withoutNoteMarks(line: PdfTextLine): PdfTextLine {
  const runs = line.items.filter(({ text }) => text);
  if (!runs.some((run, at) => isRaised(run, runs[at - 1]))) return line;
  const pieces = piecesOf(runs);
  let text = '';
  for (const [at, run] of runs.entries()) {
    const [piece = '', next] = pieces.slice(at, at + 2);
    if (!isRaised(run, runs[at - 1]) || !isNoteMark(text, piece, next)) text += piece;
  }
  return { ...line, text: cleaned(text) };
}

/** Of the letters' height. The library takes what is wider for a blank. */
export const LEAST_BLANK = 0.102;

const sharesLine = (a: Run, b: Run) => Math.abs(a.y - b.y) < 0.4 * Math.max(a.height, b.height);

const COLUMN_JUMP_LINES = 5;

/** A column begins where the text, in the order of the file, jumps far up and well to the right. */
function cutIntoColumns(items: readonly Run[]): Run[][] {
  const columns: Run[][] = [];
  const heights = lineHeights(items);
  let lineStart: Run | undefined;
  for (const item of items) {
    const jump = COLUMN_JUMP_LINES * item.height;
    if (!lineStart || (item.y - lineStart.y > jump && item.x - lineStart.x > jump)) columns.push([]);
    const onLine = { ...item, y: heights.get(item) ?? item.y };
    if (!lineStart || !sharesLine(lineStart, onLine)) lineStart = onLine;
    columns.at(-1)?.push(item);
  }
  return columns;
}

const rightOf = ({ x, width }: Run) => x + width;
/** In letters of a Korean word. */
const breadthOf = (text: string) => text.length - 0.65 * (text.split(' ').length - 1);

/** The words before and after a sign that stands among them, where the library left a blank for it. */
function cutAround(run: Run, sign: Run): [Run, Run] | null {
  const cuts = Array.from(run.text.matchAll(/\S(?= \S)/g), ({ index }) => {
    const [before, after] = [run.text.slice(0, index + 1), run.text.slice(index + 2)];
    const letter = (sign.x - run.x) / breadthOf(before);
    const width = letter * breadthOf(after);
    return { before, after, width, error: Math.abs(rightOf(run) - width - rightOf(sign)) };
  });
  const [best] = cuts.sort((a, b) => a.error - b.error);
  if (!best || best.error > run.height) return null;
  return [
    { ...run, text: best.before, width: sign.x - run.x },
    { ...run, text: best.after, x: rightOf(run) - best.width, width: best.width },
  ];
}

/** LibreOffice draws signs that the font of the words lacks, such as “ and ”, apart from these. */
function putSignsAmongWords(runs: readonly Run[]): Run[] {
  const placed = [...runs];
  for (const sign of runs) {
    const at = placed.findIndex((run) => run.x < sign.x && rightOf(run) > rightOf(sign));
    const cut = placed[at] && cutAround(placed[at], sign);
    if (cut) placed.splice(at, 1, ...cut);
  }
  return placed.sort((a, b) => a.x - b.x);
}

const NEAR = 3;
/** Of the larger letters' height. Browsers raise their marks a little more than word processors do, and libraries by half of it. */
const HIGHEST_RAISED = 0.55;

/** The height at which a run's line stands: that of the larger letters beside a raised number or mark. */
function lineHeights(items: readonly Run[]): Map<Run, number> {
  return new Map(
    items.map((item, at) => {
      const larger = items
        .slice(Math.max(0, at - NEAR), at + NEAR + 1)
        .filter(({ height, y }) => height > 1.1 * item.height && Math.abs(y - item.y) < HIGHEST_RAISED * height);
      return [item, larger.sort((a, b) => b.height - a.height)[0]?.y ?? item.y];
    }),
  );
}

function linesOfColumn(items: Run[]): PdfTextLine[] {
  const places = new Map(items.map((item, place) => [item, place]));
  const heights = lineHeights(items);
  const onLine = (run: Run) => ({ ...run, y: heights.get(run) ?? run.y });
  /** A blank that was delivered lies between neighbours of the file. */
  function seeBlank(run: Run, at: number, runs: readonly Run[]): Run {
    const left = runs[at - 1];
    if (!left || places.get(run) === (places.get(left) ?? -2) + 1) return run;
    return { ...run, followsBlank: run.x - rightOf(left) > LEAST_BLANK * run.height };
  }
  const lines: [Run, ...Run[]][] = [];
  for (const item of items.sort((a, b) => onLine(b).y - onLine(a).y)) {
    const line = lines.find(([first]) => sharesLine(onLine(first), onLine(item)));
    if (line) line.push(item);
    else lines.push([item]);
  }
  return lines.map((line) => {
    const runs = putSignsAmongWords(line).map(seeBlank);
    return {
      ...boxAround(runs),
      height: runs.reduce((tallest, { height }) => Math.max(tallest, height), 0),
      items: runs,
      text: joinLineTextByGeometry(runs),
    };
  });
}

/** The lines of a page in reading order: column by column, each from the top. */
export const groupItemsIntoLines = (items: readonly Run[]): PdfTextLine[] =>
  cutIntoColumns(items).flatMap(linesOfColumn);
