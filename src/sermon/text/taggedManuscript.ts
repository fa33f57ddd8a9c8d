import { endsSentence } from '../../platform';
// Gives an AI's answer its lines, once. Only white space changes: no word is dropped, and no two lines are joined.
import { headingKindOf, OUTLINE_TITLE, ownLineOf, ROMAN_NUMERAL, startsManuscriptBlock, WORD_END } from './headings';
import { splitHymnTextLines } from './hymns';
import {
  breakNumberedParagraphs,
  DEFAULT_PARAGRAPH_RULES,
  joinParagraphs,
  limitsOf,
  normalizeLineBreaks,
  type ParagraphRules,
  packSentencesIntoParagraphs,
  splitSermonSentences,
} from './paragraphs';
import { ILLUSTRATION_MARKER, STORED_TAG, splitAtTags, withoutIllustrationMarker } from './tags';

const TAG = new RegExp(String.raw`\s*(${STORED_TAG})\s*`, 'g');
const FRAME_WORD = /[ \t]*(?<!\S)((?:서론|본론|결론)(?:[ \t]*\([^()\n]*\))?)(?:\s+|$)/g;
const POINT = new RegExp(String.raw`(?<!제)\s+((?:(?:제 ?)?${ROMAN_NUMERAL} ?|\d+)대지${WORD_END})`, 'gu');
const OUTLINE_MARK = new RegExp(String.raw`(^|\s+)(?=(${ROMAN_NUMERAL}|[A-Z])\.)`, 'g');
const AT_OUTLINE_TITLE = new RegExp(`^${OUTLINE_TITLE}`, 'iu');
const TITLE_WITH_TEXT = new RegExp(
  String.raw`^(${OUTLINE_TITLE}(?:[ \t]*\([^()\n]*\))?)[ \t]+(?=[^\sa-z(:–—-])`,
  'gmu',
);

/**
 * "이 설교의 결론 부분" is a sentence, and so is "결론 부분에서 …" where the heading has a line of its own. A line that has
 * both 서론 and 결론 is a whole sermon run together, unless one of them is a heading elsewhere.
 */
function breakFrameWords(line: string, _: number, text: string): string {
  const hasHeading = (words: string) => new RegExp(ownLineOf(words), 'm').test(text);
  const isWholeSermon = /(?<!\S)서론\s.*\s결론(?!\S)/.test(line) && !hasHeading('(?:서론|결론)');
  return line.replace(FRAME_WORD, (found, heading: string, at: number) => {
    const isHeading =
      isWholeSermon ||
      /\([IC]/.test(heading) ||
      heading === line.trim() ||
      ((at === 0 || endsSentence(line.slice(0, at))) && !hasHeading(heading.slice(0, 2)));
    return isHeading ? `\n\n${heading}\n\n` : found;
  });
}

const MARK_BEFORE: Readonly<Record<string, string>> = { V: 'IV', X: 'IX' };

/**
 * Inside a line a lone letter must count on from the one before: the "F." of "존 F. 케네디" does not. Where the letters
 * have lines of their own, the "C." of "존 C. 맥스웰" is none of them either, and an "A." without a "B." begins no list.
 */
function breakOutlineMarks(text: string): string {
  const seen = new Set<string>();
  const areApart = new Set(text.match(/^[A-H]\.(?!\s*[A-Z]\.)/gm)).size > 1;
  function countsOn(mark: string): boolean {
    if (mark.length > 1 || mark === 'I') return true;
    if (areApart && /[A-HJ-UWYZ]/.test(mark)) return false;
    if (mark === 'A') return /\sB\./.test(text);
    return seen.has(MARK_BEFORE[mark] ?? String.fromCharCode(mark.charCodeAt(0) - 1));
  }
  return text.replace(OUTLINE_MARK, (_, gap: string, mark: string, at: number) => {
    const ahead = text.slice(at + gap.length, at + gap.length + 40);
    if (!headingKindOf(ahead) || /^\w+\.\s+\d/.test(ahead)) return gap;
    if (at > 0 && !gap.includes('\n')) {
      const before = text.slice(Math.max(0, at - 8), at);
      if (!/[가-힣]\)?$/.test(before) && !endsSentence(before)) return gap;
      if (!countsOn(mark) && !AT_OUTLINE_TITLE.test(ahead)) return gap;
    }
    seen.add(mark);
    return '\n\n';
  });
}

/** Puts tags, headings and numbered items on lines of their own. */
export function breakManuscriptStructure(value: unknown): string {
  const framed = normalizeLineBreaks(value)
    .replace(TAG, '\n\n$1\n\n')
    .replace(/^.*(?:서론|본론|결론).*$/gm, breakFrameWords)
    .replace(POINT, '\n\n$1');
  return breakNumberedParagraphs(breakOutlineMarks(framed).replace(TITLE_WITH_TEXT, '$1\n\n'));
}

const looksLikeStructure = (text: string) => /^\s*(?:•|\(?\d{1,3}(?!\d))/.test(text) || startsManuscriptBlock(text);

function splitLongLine(line: string, maxSentences: number, maxCharacters: number): string[] {
  if (looksLikeStructure(line)) return [line];
  const sentences: string[] = [];
  for (const sentence of splitSermonSentences(line)) {
    // At the start of a paragraph, "12 제자가 …" would pass for a verse and "적용 …" for a heading.
    sentences.push(sentences.length && looksLikeStructure(sentence) ? `${sentences.pop()} ${sentence}` : sentence);
  }
  const paragraphs = packSentencesIntoParagraphs(sentences, maxSentences, maxCharacters);
  if (paragraphs.length < 2) return [line];
  return paragraphs.flatMap((paragraph) => splitLongLine(paragraph, maxSentences, maxCharacters));
}

/** Divides each line that is too long into paragraphs, and leaves all others as they are. */
export const splitLongLines = (value: unknown, rules: ParagraphRules = DEFAULT_PARAGRAPH_RULES): string =>
  breakNumberedParagraphs(value).replace(/^.+$/gm, (line) => splitLongLine(line, ...limitsOf(rules)).join('\n\n'));

/** For an AI's answer. The reference and the title with the Bible text are never reflowed. */
export const paragraphizeTaggedManuscript = (value: unknown, rules?: ParagraphRules): string =>
  joinParagraphs(
    splitAtTags(breakManuscriptStructure(value), STORED_TAG).flatMap(({ name, text }) => [
      name && `[${name}]`,
      name === '찬송가' && splitHymnTextLines(text).join('\n'),
      name === '본문' || name === '제목' ? text : name !== '찬송가' && splitLongLines(text, rules),
    ]),
  );

export interface ManuscriptParts {
  reference?: string;
  title?: string;
  bible?: string;
  openingPrayer?: string;
  sermonMain?: string;
  closingPrayer?: string;
  hymns?: string;
}

export const underHeading = (heading: string, text = ''): string => text.trim() && `${heading}\n\n${text.trim()}`;

export const underIllustrationMarker = (illustration: string): string =>
  underHeading(ILLUSTRATION_MARKER, withoutIllustrationMarker(illustration));

/** The Bible text has no tag: it follows the title. */
export function buildTaggedManuscript(parts: ManuscriptParts): string {
  return joinParagraphs([
    underHeading('[본문]', parts.reference),
    underHeading('[제목]', parts.title),
    parts.bible?.trim(),
    underHeading('[시작기도]', parts.openingPrayer),
    underHeading('[설교전문]', parts.sermonMain?.replace(/^\s*\[설교전문\]/, '')),
    underHeading('[마침기도]', parts.closingPrayer),
    underHeading('[찬송가]', parts.hymns),
  ]);
}
