// What the preacher made a heading by its look alone: with a typed "#", or in the program that the text was copied from.
import { widthInLetters } from '../../deck';
import { textOf } from '../../platform';
import { isOutlineScaffoldOnly, type LooseSermon, manuscriptBlocks } from '../../sermon';
import { isFrameTitle } from './slideText';

export interface Heading {
  text: string;
  /** As in HTML: 1 is the largest. */
  size: number;
}

export function formattedHeadings(sermon: LooseSermon): Heading[] {
  const content = textOf(sermon.content);
  return manuscriptBlocks(sermon).flatMap(({ kind, text, start }) => {
    const size = Number(/^<h([1-6])/i.exec(content.slice(start, start + 3))?.[1]);
    const isHeading = size && (kind === 'heading' || kind === 'item');
    return isHeading && !isFrameTitle(text) && !isOutlineScaffoldOnly(text) ? { text, size } : [];
  });
}

/** A longer one is a sentence. */
const MOST_LETTERS = 60;

/** The size of each line that is a heading. One that is also said as text can't be told from it. */
export function headingSizes(headings: readonly Heading[], lines: readonly string[]): ReadonlyMap<string, number> {
  const countOf = (texts: readonly string[], text: string) => texts.filter((each) => each.trim() === text).length;
  const titles = headings.map(({ text }) => text);
  return new Map(
    headings
      .filter(({ text }) => widthInLetters(text) <= MOST_LETTERS && countOf(lines, text) <= countOf(titles, text))
      .map(({ text, size }) => [text, size]),
  );
}
