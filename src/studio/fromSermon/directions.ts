// What a preacher writes for himself alone, in a line of its own in brackets or behind the sign of a remark: "(웃음을
// 기다린다)", "[SLIDE: loaves]", "※ 마이크 2번".
import { joinedLine } from './brokenLines';
import { type Heading, titlesInBrackets } from './headings';
import type { WrittenLine } from './manuscriptLines';
import { cleanSlideLine } from './slideText';
import { isInBrackets, namesSourceInBrackets } from './sources';

export interface Direction {
  text: string;
  /** The lines of the manuscript that follow it. */
  below: readonly string[];
}

/** What the whole church says stays in the text: "(아멘)", "(회중: 주여, 도우소서.)". */
const IS_SAID_BY_ALL =
  /(?:아멘|할렐루야|amen|hallelujah|alleluia)[.!]*$|^(?:회중|교인들?|성도들?|다 ?같이|다 ?함께|people|congregation|all)\s*[:：]/i;

const MOST_LINES = 4;

/** Joins a direction that was written in several lines: "(겨자씨를 꺼낸다." above "아이에게 준다.)". */
function withBracketsClosed(lines: readonly WrittenLine[]): WrittenLine[] {
  const whole: WrittenLine[] = [];
  for (let at = 0; at < lines.length; at++) {
    const [first, ...others] = lines.slice(at, at + MOST_LINES) as [WrittenLine, ...WrittenLine[]];
    let [line, count] = [first, 0];
    while (/^[([（]/.test(first.text) && !isInBrackets(line.text) && line.isFollowed && others[count]?.text)
      line = joinedLine(line, others[count++]!);
    const isOne = count > 0 && isInBrackets(line.text) && !/[)\]）]/.test(first.text);
    whole.push(isOne ? line : first);
    if (isOne) at += count;
  }
  return whole;
}

/** Takes the directions out of the lines, and says where each stood. */
export function withoutDirections(
  written: readonly WrittenLine[],
  marked: readonly Heading[] = [],
): { lines: WrittenLine[]; directions: Direction[] } {
  const lines = withBracketsClosed(written);
  const titles = titlesInBrackets(lines.map(({ text }) => text).join('\n'), marked);
  const isDirection = ({ text }: WrittenLine, at: number) => {
    // "※ 광고 때 다시 알릴 것"
    if (/^※/.test(text)) return !titles.has(text);
    const words = text.replace(/^[([（]\s*|\s*[)\]）]\.?$/g, '');
    return (
      isInBrackets(text) &&
      !titles.has(text) &&
      !IS_SAID_BY_ALL.test(words) &&
      !namesSourceInBrackets(
        words,
        lines.slice(0, at).flatMap((line) => line.text || []),
      )
    );
  };
  const left: WrittenLine[] = [];
  const directions: Direction[] = [];
  for (const [at, line] of lines.entries()) {
    const before = left.at(-1);
    if (!isDirection(line, at)) left.push(line);
    else {
      directions.push({ text: line.text, below: lines.slice(at + 1).flatMap(({ text }) => text || []) });
      // A line break goes with the direction. Markup that closes or opens a block stays.
      if (line.isFollowed) continue;
      if (before?.isFollowed) left[left.length - 1] = { ...before, gap: line.gap, isFollowed: false };
      else left.push({ ...line, text: '', html: '' });
    }
  }
  return { lines: left, directions };
}

const lettersOf = (text: string) => text.replace(/[^\p{L}\p{N}]/gu, '');
/** A line with fewer letters can't be told from others around it. */
const ENOUGH_LETTERS = 8;

/** Puts a direction right above the line `next`, or at the top where the notes have only a part of that line. */
function above(notes: string, { text }: Direction, next: string): string {
  const lines = notes.split('\n');
  const at = Math.max(
    0,
    lines.findIndex((line) => line.trim() === next),
  );
  return lines.toSpliced(at, 0, text).join('\n');
}

interface Noted {
  text: string;
  notes: string;
}

/** The notes of the slides. Each direction goes to the slide with the text that stood below it, or else to the last. */
export function notesWithDirections(slides: readonly Noted[], directions: readonly Direction[]): string[] {
  const notes = slides.map((slide) => slide.notes);
  const texts = slides.map(({ text }) => lettersOf(text));
  const all = texts.join('');
  let from = 0;
  for (const direction of slides.length ? directions : []) {
    const next = direction.below.find((line) => {
      const said = lettersOf(cleanSlideLine(line)).slice(0, 3 * ENOUGH_LETTERS);
      const at = said.length < ENOUGH_LETTERS ? -1 : all.indexOf(said, from);
      from = Math.max(from, at);
      return at >= 0;
    });
    if (next === undefined) notes.push(`${notes.pop()}\n${direction.text}`);
    else {
      const at = texts.findIndex((_, i) => texts.slice(0, i + 1).join('').length > from);
      notes[at] = above(notes[at]!, direction, next);
    }
  }
  return notes;
}

/** The text with its directions, as the preacher wrote it. */
export const withDirectionsIn = (text: string, directions: readonly Direction[]): string =>
  directions.reduce((whole, direction) => {
    const next = direction.below.find((line) => whole.split('\n').some((each) => each.trim() === line));
    return next === undefined ? `${whole}\n${direction.text}` : above(whole, direction, next);
  }, text);
