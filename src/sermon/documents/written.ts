// What of a manuscript the preacher wrote. The desk, the lists, the figures and home all count it here.
import { collapseSpaces, textOf } from '../../platform';
import { VERSE_LINE_CLASS } from '../../scripture';
import { withoutPassageBoxes } from '../text/manuscriptBlocks';
import { contentAsText } from '../text/plainText';
import { isScaffoldText } from './scaffolding';

/** Whoever lays something out for the preacher to go on with marks each block with the sum of its words. */
export const WORDS_SUM = 'data-halvenmoor-sum';

export function sumOfWords(text: string): string {
  let sum = 0;
  for (const letter of text.replace(/\s/g, '')) sum = (Math.imul(sum, 31) + (letter.codePointAt(0) ?? 0)) >>> 0;
  return sum.toString(36);
}

interface TextBlock {
  text: string;
  isHeading: boolean;
  /** As they stand in its tag. */
  classes?: string;
  sum?: string;
}

/** No verse, no heading of a template, and nothing that still stands there as it was laid out. */
export const isPreachersOwn = ({ text, isHeading, classes, sum }: TextBlock): boolean =>
  text !== '' &&
  !classes?.includes(VERSE_LINE_CLASS) &&
  !(isHeading && isScaffoldText(text)) &&
  !(sum && sum === sumOfWords(text));

const SUM = new RegExp(`\\b${WORDS_SUM}="(\\w+)"`);
/** The one that a block's tag names. */
export const sumIn = (tag: string): string | undefined => SUM.exec(tag)?.[1];
const BLOCK = /<(h[1-6]|p)\b([^<>]*)>([^<]*(?:<(?!\/?\1\b)[^<]*)*)<\/\1>/gi;

/** The characters of a stored manuscript that its preacher wrote. */
export function manuscriptTextLength(html: unknown): number {
  const own = withoutPassageBoxes(textOf(html)).replace(
    BLOCK,
    (block, tag: string, attributes: string, inner: string) =>
      // Most paragraphs are plain: an empty one has only blanks, which don't count, and reading each twice is slow.
      (tag === 'p' && attributes === '') ||
      isPreachersOwn({
        text: contentAsText(inner),
        isHeading: tag.toLowerCase() !== 'p',
        classes: attributes,
        sum: sumIn(attributes),
      })
        ? block
        : '',
  );
  return collapseSpaces(contentAsText(own)).length;
}
