// Old manuscripts end each line at the edge of the paper, in the middle of a sentence. Such lines are joined again.
import { widthInLetters } from '../../deck';
import { contentOf, type WrittenLine, writtenLines } from './manuscriptLines';
import { endsLine, hasWords, isListLine } from './slideText';

/** Another sentence begins within the line. A numeral ends none, nor does "(vv. 1-6)": "III. Go where". */
const BEGINS_SENTENCE = /[\p{Ll}\p{Lo}]{2}[.!?]["'”’」』)]*\s+[^\s\d]/u;
/** The lines of one paper differ in width by up to a tenth: its letters aren't all as wide as ours. */
const TOLERANCE = 0.9;
/** Shorter lines are those of a poem or spoken ones, not cut by the edge of a paper. */
const LEAST_WIDTH = 16;
const LEAST_PROOFS = 3;

/** An item of a list. "다. 눈이 어두워진 …" is one only below a "나.", else it is the rest of a sentence. */
const isItem = (lines: readonly WrittenLine[], at: number): boolean =>
  isListLine(lines[at]!.text) &&
  (!/^다\./.test(lines[at]!.text) || lines.slice(0, at).some(({ text }) => /^나\./.test(text)));

/** How wide a line would have become with the first word of the next one. */
const widthWith = (line: WrittenLine, next: WrittenLine) =>
  widthInLetters(`${line.text} ${next.text.split(/\s/, 1)[0]}`);

/**
 * The width of the paper, or 0 where the preacher broke the lines himself. The edge of a paper cuts sentences again and
 * again at the same width; poems, lists and spoken lines end where something ends.
 */
function widthOfPaper(lines: readonly WrittenLine[]): number {
  const broken = lines.flatMap((line, at) => {
    const next = lines[at + 1];
    const goesOn = line.isFollowed && next?.text && !isItem(lines, at + 1) && !endsLine(line.text);
    return goesOn && BEGINS_SENTENCE.test(line.text)
      ? { width: widthInLetters(line.text), withNext: widthWith(line, next) }
      : [];
  });
  const widths = broken.map(({ width }) => width).sort((a, b) => a - b);
  const usual = widths[Math.floor(widths.length / 2)] ?? 0;
  const alike = broken.filter(({ width, withNext }) => width * TOLERANCE <= usual && withNext >= usual * TOLERANCE);
  return usual >= LEAST_WIDTH && alike.length >= Math.max(LEAST_PROOFS, 0.8 * broken.length) ? usual : 0;
}

const VERSE = /^(\d{1,3})(?=\s*\D)/;
/** The next verse below the one before: "17 …" below "16 …". */
const isNextVerse = (line: string, before: string) =>
  Number(VERSE.exec(line)?.[1]) === Number(VERSE.exec(before)?.[1]) + 1;

/** Endings, which begin no word: the line above was cut within one. "하였습" above "니다", "명이" above "었습니다". */
const IS_ENDING = /^(?:[았었셨겠]|다(?=[.?!])|(?:습?니[다까]|[을를의는은])(?![가-힣]))/;

/**
 * Tells where the edge of the paper cut a word: "우" above "리가", "knock-" above "ing". Mostly the manuscript has the
 * whole word elsewhere. A hyphen may be the word's own.
 */
function wordsIn(lines: readonly WrittenLine[]) {
  const wordsOf = (text: string) => text.split(/[^\p{L}\p{N}]+/u);
  const words = new Set(lines.flatMap(({ text }) => wordsOf(text).slice(1, -1)));
  return {
    isCut(above: string, below: string): boolean {
      const [first = '', last = ''] = [wordsOf(above.replace(/-$/, '')).at(-1), wordsOf(below)[0]];
      const isInWord = /(?:[가-힣]|\p{L}-)$/u.test(above) && /^\p{L}/u.test(below);
      const isKnown = words.has(first + last) && !(words.has(first) && words.has(last));
      return isInWord && (isKnown || IS_ENDING.test(below));
    },
  };
}

export function joinedLine(above: WrittenLine, below: WrittenLine, isCut = false): WrittenLine {
  const blank = isCut || /\p{L}-$/u.test(above.text) ? '' : ' ';
  const join = (first: string, last: string) =>
    (isCut ? first.trimEnd().replace(/-(?=(?:<[^<>]*>)*$)/, '') : first.trimEnd()) + blank + last.trimStart();
  return { ...below, text: join(above.text, below.text), html: join(above.html, below.html) };
}

/** A quotation may be set in on both sides, so that its edge is nearer. Poems are narrower still. */
const LEAST_OF_PAPER = 0.7;

/** The lines of quotations that are set in and cut at an edge of their own. */
function linesSetIn(lines: readonly WrittenLine[], paper: number): ReadonlySet<WrittenLine> {
  const found = new Set<WrittenLine>();
  for (let start = 0, end: number; start < lines.length; start = end) {
    end = start + 1;
    while (lines[start]!.text && lines[end - 1]!.isFollowed && lines[end]?.text) end++;
    const block = lines.slice(start, end);
    const edge = Math.max(...block.map(({ text }) => widthInLetters(text)));
    const isCut = block.slice(0, -1).every((line, at) => widthWith(line, block[at + 1]!) > edge);
    const isQuotation = /^["“]/.test(block[0]!.text) || block.slice(1).some(({ text }) => /^\p{Ll}/u.test(text));
    if (block.length > 2 && isQuotation && isCut && edge >= LEAST_OF_PAPER * paper)
      for (const line of block) found.add(line);
  }
  return found;
}

/** Joins a line with the next one where the first word of that had no room left. */
function joinedLines(lines: readonly WrittenLine[]): readonly WrittenLine[] {
  const paper = widthOfPaper(lines);
  const least = paper * TOLERANCE;
  if (!least) return lines;
  const setIn = linesSetIn(lines, paper);
  // A row of signs underlines a title.
  const isFollowed = (at: number) => !!lines[at]?.isFollowed && hasWords(lines[at + 1]?.text ?? '');
  const isFull = (at: number) =>
    isFollowed(at) && (setIn.has(lines[at]!) || widthWith(lines[at]!, lines[at + 1]!) >= least);
  const ends = (at: number) => endsLine(lines[at]!.text);
  const isText = (at: number) => !isItem(lines, at) && (ends(at) || isFull(at));
  // A full line that ends a sentence may also end its paragraph, unless empty lines part the paragraphs.
  const arePartedByGaps = lines.every((_, at) => !ends(at) || !isFollowed(at) || isFull(at) || !isText(at + 1));
  const { isCut } = wordsIn(lines);
  const whole: WrittenLine[] = [];
  for (const [at, line] of lines.entries()) {
    const before = whole.at(-1);
    const goesOn =
      before &&
      isFull(at - 1) &&
      !isItem(lines, at) &&
      !isNextVerse(line.text, before.text) &&
      (!ends(at - 1) || (arePartedByGaps && isText(at)));
    if (goesOn) whole.splice(-1, 1, joinedLine(before, line, isCut(before.text, line.text)));
    else whole.push(line);
  }
  return whole;
}

/** The manuscript with a line for each paragraph, heading or line of a poem, whatever paper it was typed for. */
export const withWholeLines = (content: string): string => contentOf(joinedLines(writtenLines(content)));
