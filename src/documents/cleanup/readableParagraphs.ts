import { collapseSpaces } from '../../platform';
import { CIRCLED_NUMBER } from './listItems';
import { tidyPunctuation } from './punctuation';

export const READABLE_PARAGRAPH_RULES = { maxSentencesPerParagraph: 3 } as const;

const END = '.!?。！？';
const CLOSER = '\'")\\]}」』’”';

const BLANK_BEFORE_CLOSER = new RegExp(`(?<=[${END}])\\s+([${CLOSER}]+)(?=\\s|$)`, 'g');

// A stop that ends no sentence: "2. The", "B.C. 588", "marg. of", "Isa. 40", "Rev. C. Smith".
const ITEM_NUMBER = `(?:^|[${END}]\\s)\\(?\\d{1,3}\\.\\)?`;
const ABBREVIATION = '(?<![A-Za-z])(?:[A-Za-z]|[Cc]f|[Cc]omp|[Vv]s|[Vv]er|[Cc]h|pp|St|Mrs?|Dr)\\.';
// The blank is asked for first, so that a long run of quotation marks isn't read again from each of them.
const SENTENCE_GAP = new RegExp(
  `(?=\\s)(?<=[。！？][${CLOSER}]*)\\s+|` +
    `(?=\\s)(?<=[${END}][${CLOSER}]*)(?<!${ITEM_NUMBER}|${ABBREVIATION})\\s+(?![a-z])` +
    '(?!(?<=\\b[A-Z][a-z]{1,4}\\.\\s+)\\d)(?!(?<=\\b[A-Z][a-z]{2,}\\.\\s+)(?:[A-Z]\\. )+[A-Z][a-z])',
);

const AFTER_WIDE_STOP = new RegExp(`[。！？][${CLOSER}]*(?=[^\\s${END}${CLOSER}])`, 'g');

export const splitReadableSentences = (text: string): string[] =>
  collapseSpaces(tidyPunctuation(text).replace(BLANK_BEFORE_CLOSER, '$1').replace(AFTER_WIDE_STOP, '$& '))
    .split(SENTENCE_GAP)
    .filter(Boolean);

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
  for (const sentence of sentences.map((text) => text.trim()).filter(Boolean)) {
    const current = paragraphs.at(-1);
    if (!current || current.length >= maxSentencesPerParagraph || startsReadableMeaningUnit(sentence))
      paragraphs.push([sentence]);
    else current.push(sentence);
  }
  return paragraphs.map((paragraph) => paragraph.join(' '));
}

export const collapseParagraphLineBreaks = (text: string): string =>
  text
    .split(/(?:\r\n|[\r\n]){2,}/)
    .map(collapseSpaces)
    .filter(Boolean)
    .join('\n\n');
