import { collapseSpaces, splitSentences } from '../../platform';
import { CIRCLED_NUMBER } from './listItems';

export const READABLE_PARAGRAPH_RULES = { maxSentencesPerParagraph: 3 } as const;

/** Each with the blank that follows it, so that together they are the text again. */
export const splitReadableSentences = (text: string): string[] => splitSentences(collapseSpaces(text));

const MEANING_UNIT = new RegExp(
  `^(?:${[
    CIRCLED_NUMBER,
    '\\[\\s*\\d{1,3}\\s*[\\].]|【\\s*\\d{1,3}\\s*】|〔\\s*\\d{1,3}\\s*〕|[□■▢▣]\\s*\\d{1,3}',
    '\\(\\d+\\.?\\)|\\d{1,3}\\)',
    '\\([A-Za-z]\\)\\s',
    '(?:[IVXLC]{1,6}|\\d{1,3}|[A-Za-z])\\.\\s',
    '(?:\\d{1,3}\\s*)?[:：]\\s*\\d{1,3}',
    '\\*\\*[^*]+\\*\\*',
    '#{1,3}\\s+\\S',
    "[A-Z][A-Z\\d .,'–—-]{2,55}$",
    '\\((?:[Cc]omp\\.|[Ss]ee |[Cc]f\\.|[Cc]ompare )|[Cc]f\\.|(?:[Ss]ee also|[Cc]ompare)\\b',
  ].join('|')})`,
);

/** Whether a sentence opens a new item, section or cross-reference. */
export const startsReadableMeaningUnit = (sentence: string): boolean => MEANING_UNIT.test(sentence.trim());

export function groupSentencesIntoParagraphs(
  sentences: readonly string[],
  { maxSentencesPerParagraph }: { maxSentencesPerParagraph: number } = READABLE_PARAGRAPH_RULES,
): string[] {
  const paragraphs: string[][] = [];
  for (const sentence of sentences) {
    const current = paragraphs.at(-1);
    if (!current || current.length >= maxSentencesPerParagraph || startsReadableMeaningUnit(sentence))
      paragraphs.push([sentence]);
    else current.push(sentence);
  }
  return paragraphs.map((paragraph) => paragraph.join('').trim());
}

/** @public */
export const collapseParagraphLineBreaks = (text: string): string =>
  text
    .split(/(?:\r\n|[\r\n]){2,}/)
    .map(collapseSpaces)
    .filter(Boolean)
    .join('\n\n');
