// Old manuscripts end each line at the edge of the paper, in the middle of a sentence.
import { widthInLetters } from '../../deck';
import { contentOf, type WrittenLine, writtenLines } from './manuscriptLines';
import { hasWords, isListLine } from './slideText';

const ENDS_SENTENCE = /[.!?…。:：]["'”’」』)\]]*$/;
/** Not "III. Go where" */
const BEGINS_SENTENCE = /[\p{Ll}\p{Lo}]{2}[.!?]["'”’」』)]*\s+\S/u;
/** What the lines of one paper may differ in: its letters aren't all as wide as ours. */
const TOLERANCE = 0.9;
/** Lines of a poem, or spoken ones, are shorter. */
const LEAST_WIDTH = 16;
const LEAST_PROOFS = 3;

/** How wide a line would have become with the first word of the next one. */
const widthWith = (line: WrittenLine, next: WrittenLine) =>
  widthInLetters(`${line.text} ${next.text.split(/\s/, 1)[0]}`);

/**
 * The width of the paper. Only a paper's edge ends a line within a sentence that began in the middle of it, time and
 * again at the same place: poems, lists and spoken lines end where something ends. 0 where the lines are the preacher's.
 */
function widthOfPaper(lines: readonly WrittenLine[]): number {
  const broken = lines.flatMap((line, at) => {
    const next = lines[at + 1];
    const goesOn = line.isFollowed && next?.text && !isListLine(next.text) && !ENDS_SENTENCE.test(line.text);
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
/** "17 …" below "16 …" */
const isNextVerse = (line: string, before: string) =>
  Number(VERSE.exec(line)?.[1]) === Number(VERSE.exec(before)?.[1]) + 1;

/** A line goes on in the next one where the first word of that had no room left. */
function joinedLines(lines: readonly WrittenLine[]): readonly WrittenLine[] {
  const least = widthOfPaper(lines) * TOLERANCE;
  if (!least) return lines;
  // A row of signs underlines a title.
  const isFollowed = (at: number) => !!lines[at]?.isFollowed && hasWords(lines[at + 1]?.text ?? '');
  const isFull = (at: number) => isFollowed(at) && widthWith(lines[at]!, lines[at + 1]!) >= least;
  const ends = (at: number) => ENDS_SENTENCE.test(lines[at]!.text);
  const isText = (at: number) => !isListLine(lines[at]!.text) && (ends(at) || isFull(at));
  // A full line may also be the last of its paragraph, unless empty lines part these.
  const arePartedByGaps = lines.every((_, at) => !ends(at) || !isFollowed(at) || isFull(at) || !isText(at + 1));
  const whole: WrittenLine[] = [];
  for (const [at, line] of lines.entries()) {
    const before = whole.at(-1);
    const goesOn =
      before &&
      isFull(at - 1) &&
      !isListLine(line.text) &&
      !isNextVerse(line.text, before.text) &&
      (!ends(at - 1) || (arePartedByGaps && isText(at)));
    if (!goesOn) whole.push(line);
    else {
      const blank = /\p{L}-$/u.test(before.text) ? '' : ' ';
      const [text, html] = [before.text + blank + line.text, before.html.trimEnd() + blank + line.html.trimStart()];
      whole[whole.length - 1] = { ...line, text, html };
    }
  }
  return whole;
}

/** The manuscript with a line for each paragraph, heading or line of a poem, whatever paper it was typed for. */
export const withWholeLines = (content: string): string => contentOf(joinedLines(writtenLines(content)));
