import { collapseSpaces, endsSentence, escapeRegExp, splitSentences, textOf } from '../../platform';
import { OPENING_MARK } from './tags';

export interface ParagraphRules {
  maxSentencesPerParagraph?: number | null;
  maxCharsPerParagraph?: number | null;
}

export const DEFAULT_PARAGRAPH_RULES = { maxSentencesPerParagraph: 3, maxCharsPerParagraph: 280 } as const;
export const SERMON_PARAGRAPH_RULES = { maxSentencesPerParagraph: 3, maxCharsPerParagraph: 380 } as const;

export const limitsOf = (rules: ParagraphRules): [sentences: number, characters: number] => [
  rules.maxSentencesPerParagraph ?? DEFAULT_PARAGRAPH_RULES.maxSentencesPerParagraph,
  rules.maxCharsPerParagraph ?? DEFAULT_PARAGRAPH_RULES.maxCharsPerParagraph,
];

export const normalizeLineBreaks = (value: unknown): string =>
  textOf(value || '')
    .replaceAll('\r\n', '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

const trimmedParts = (text: string, separator: RegExp | string): string[] =>
  text
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean);

export const nonEmptyLines = (text: string): string[] => trimmedParts(text, '\n');
export const paragraphsOf = (text: string): string[] => trimmedParts(text, /\n{2,}/);
export const joinParagraphs = (parts: readonly (string | false | null | undefined)[]): string =>
  parts.filter(Boolean).join('\n\n');

/** "(아멘)", "아멘~", "A-men!": only the letters tell. */
export const endsInAmen = (text: string): boolean => /(?:아멘|amen)$/i.test(text.replace(/\P{L}/gu, ''));

/** "Try this: 1. Name the worry. 2. Hand it over." */
const opensList = (before: string, after: string): boolean => /:$/.test(before) && /^\s+1\.\s.*\s2\.\s/.test(after);

function breakItemsOfLine(line: string): string {
  let lastItem = Number(/^\s*(\d{1,2})\.\s+\D/.exec(line)?.[1]);
  return line.replace(/(?<=\S)\s+(?=(\d{1,2})\.\s+[^\d\s])/g, (gap, digits: string, at: number) => {
    // "in AD 33. The church" and "2024. 5. 12. 주일" only look like items.
    const before = line.slice(0, at);
    if (Number(digits) !== lastItem + 1 && !endsSentence(before) && !opensList(before, line.slice(at))) return gap;
    lastItem = Number(digits);
    return '\n';
  });
}

/** Moves numbered items that run into the prose onto lines of their own. */
export const breakNumberedParagraphs = (value: unknown): string =>
  normalizeLineBreaks(value)
    .replace(/([다요니])[.!?]?(?=\d{1,2}\.(?!\d))/g, '$1.\n')
    .split('\n')
    .map(breakItemsOfLine)
    .join('\n')
    .replace(/(?<=\S)[^\S\n]*\n\s*(?=\d{1,2}\.\s+[^\d\s])/g, '\n');

const CONNECTIVES =
  '그러나|하지만|그런데|따라서|그러므로|이제|오늘|먼저|또한|한편|결국|사실|예를 들어|이 말씀|이 본문|여기서|이때|그때|' +
  '우리는|여러분|사랑하는|그리고|이제는|마지막으로|첫째|둘째|셋째';
const CONNECTIVE_GAP = new RegExp(String.raw`\s+(?=(?:${CONNECTIVES})(?![\p{L}\p{N}]))`, 'u');

const isQuoting = (text: string): boolean => {
  const count = (mark: string) => text.split(mark).length - 1;
  return count('“') > count('”') || count('「') > count('」') || count('"') % 2 === 1;
};

/** What somebody says in several sentences is one. */
function withWholeQuotations(sentences: readonly string[]): string[] {
  const whole: string[] = [];
  for (const sentence of sentences) {
    const last = whole.at(-1);
    if (last && isQuoting(last)) whole[whole.length - 1] = `${last} ${sentence}`;
    else whole.push(sentence);
  }
  return whole;
}

/** A long line without punctuation is divided before its connectives. */
export function splitSermonSentences(line: string): string[] {
  const parts = splitSentences(line).map((part) => part.trim());
  const sentences = isQuoting(line) ? parts : withWholeQuotations(parts);
  const [only = ''] = sentences;
  const isUnpunctuated = parts.length === 1 && !endsSentence(only);
  return isUnpunctuated && only.length > 120 ? trimmedParts(only, CONNECTIVE_GAP) : sentences;
}

const STRUCTURAL_LINE = new RegExp(
  String.raw`^(?:${OPENING_MARK}|(?:[IVXLCDM]+|[a-z]|\d+)\.\s|제\s*[IVXLCDM]+\s*대지|\d+대지(?![\p{L}\p{N}]))`,
  'iu',
);

export const isStructuralLine = (text: string): boolean => STRUCTURAL_LINE.test(text.trim());

/** Headings, lists and verse lists are never reflowed. */
export function isPreformattedBlock(text: string): boolean {
  const block = text.trim();
  if (!block || /^(?:\d{1,2}\.|•)\s/.test(block) || (block.length < 240 && isStructuralLine(block))) return true;
  return nonEmptyLines(block).filter((line) => /^\d{1,3}\.?\s+\S/.test(line)).length >= 3;
}

const OPENS_QUOTATION = /^["“「]/;

/**
 * A sentence longer than the limit stands alone and is never cut. A quotation takes the sentence before it along, which
 * mostly tells who speaks: at the head of a paragraph it would pass for somebody else's answer.
 */
export function packSentencesIntoParagraphs(
  sentences: readonly string[],
  maxSentences: number,
  maxCharacters: number,
): string[] {
  const groups: string[][] = [];
  for (const sentence of sentences) {
    const group = groups.at(-1);
    const fits = (part: readonly string[]) =>
      part.length < maxSentences && [...part, sentence].join(' ').length <= maxCharacters;
    if (group && fits(group)) group.push(sentence);
    else if (group && group.length > 1 && OPENS_QUOTATION.test(sentence) && fits(group.slice(-1)))
      groups.push([...group.splice(-1), sentence]);
    else groups.push([sentence]);
  }
  return groups.map((group) => collapseSpaces(group.join(' ')));
}

export function packLinesIntoParagraphs(
  lines: readonly string[],
  maxSentences: number,
  maxCharacters: number,
): string[] {
  const paragraphs: string[] = [];
  const sentences: string[] = [];
  const close = () => paragraphs.push(...packSentencesIntoParagraphs(sentences.splice(0), maxSentences, maxCharacters));
  for (const line of lines.map((each) => each.trim()).filter(Boolean)) {
    if (isPreformattedBlock(line)) {
      close();
      paragraphs.push(line);
    } else {
      sentences.push(...splitSermonSentences(line));
    }
  }
  close();
  return paragraphs;
}

/** For texts of an AI: short paragraphs are joined. A preacher's own lines go through `splitLongLines`. */
export function paragraphizeText(value: unknown, rules: ParagraphRules = DEFAULT_PARAGRAPH_RULES): string {
  const text = breakNumberedParagraphs(value);
  if (isPreformattedBlock(text)) return text;
  const limits = limitsOf(rules);
  const pieces = nonEmptyLines(text).flatMap((line) => packLinesIntoParagraphs([line], ...limits));
  return joinParagraphs(packLinesIntoParagraphs(pieces, ...limits));
}

/** Drops a paragraph that lies in one before it. One that quotes an earlier one has something new, and stays. */
export function dedupeParagraphs(text: string): string {
  const kept: string[] = [];
  return joinParagraphs(
    paragraphsOf(text).filter((paragraph) => {
      const words = collapseSpaces(paragraph);
      if (kept.some((earlier) => earlier === words || (words.length >= 48 && earlier.includes(words)))) return false;
      return kept.push(words);
    }),
  );
}

export const paragraphizeSermonText = (value: unknown, rules: ParagraphRules = SERMON_PARAGRAPH_RULES): string =>
  dedupeParagraphs(paragraphizeText(value, rules));

/** Without those that repeat an earlier one but for their spaces. */
export function distinctTexts(texts: readonly string[]): string[] {
  const seen = new Set(['']);
  return texts.filter((text) => !seen.has(collapseSpaces(text)) && seen.add(collapseSpaces(text)));
}

export const splitDistinctParagraphs = (text: string): string[] => distinctTexts(paragraphsOf(text));

/** Trimmed; the first among equals. */
export const longestText = (...values: unknown[]): string =>
  values
    .map((value) => textOf(value).trim())
    .reduce((longest, text) => (text.length > longest.length ? text : longest), '');

/** The words of a text as a pattern, whatever the white space between them. */
export const wordsPattern = (text: string): string => text.trim().split(/\s+/).map(escapeRegExp).join(String.raw`\s+`);
