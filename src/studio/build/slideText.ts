// From the plain text of a manuscript to the words of a slide. A text is cleaned once: twice would eat into it.
import { collapseSpaces, escapeRegExp } from '../../platform';
import { isOutlineScaffoldOnly, nonEmptyLines, spokenPart, wordsPattern } from '../../sermon';

/** Not "C. S. 루이스". */
const NUMERAL = String.raw`[IVX]+\.(?!\s*[A-Z]\.)`;
/** Not "3.1 운동", "2024. 3. 1." or "-10도". */
const BULLET = String.raw`\d{1,3}(?:\.(?!\d|\s*\d{1,2}\.)|\))|[•*]|-(?!\d)`;
const NAME =
  'Hook|Big Idea|Text|Theology|Demand|Application|Christiform(?:ity)?(?: Transformation)?|Conclusion|Passage|본문|신학|요구|적용|그리스도(?:를 닮아감)?';
/** "A. Text (본문):", but neither "그리스도: 생명의 떡" nor "D. Bonhoeffer". */
const SECTION = String.raw`[A-F]\.\s*(?:${NAME})\s*(?:\([^)]*\)\s*)?(?:[:：]|-\s|$)`;
const MARKERS = new RegExp(String.raw`^(?:${SECTION}\s*(?:(?:${BULLET})\s*)?|(?:${NUMERAL}|${BULLET})\s*)?`, 'i');

/** What the lines say, without the outline's markers and without the template's own headings. */
export const slideLines = (text: string): string[] =>
  nonEmptyLines(text)
    .filter((line) => !isOutlineScaffoldOnly(line))
    .map((line) => collapseSpaces(spokenPart(line.trim()).replace(MARKERS, '')))
    .filter(Boolean);

export const cleanSlideText = (text: string): string => slideLines(text).join('\n');
export const dedupeLines = (text: string): string => [...new Set(text.split('\n').filter(Boolean))].join('\n');

/** "제2대지: 믿음" is "믿음". */
export function stripPointLabel(title: string, word: string): string {
  const label = escapeRegExp(word.trim());
  return title.replace(new RegExp(String.raw`^(?:제\s*)?(?:\d+\s*${label}|${label}\s*\d+)[.:：)\-–—\s]*`), '') || title;
}

/** It may go on behind a colon or brackets: "[결론] 오늘의 결단". "결론적으로" is a sentence. */
const CONCLUSION_LINE =
  /^[ \t]*(?:\[(?:결론|Conclusion)\]|(?:결론(?:[ \t]*(?:과|및|·)[ \t]*적용)?|Conclusion)[ \t]*(?:\([^()\n]*\))?[ \t]*(?:[:：]|$))[ \t]*/im;

/** What follows the word 결론 is the conclusion; without any, the stored one is, which the text may end with. */
export function cutAtConclusion(main: string, stored: string): { body: string; conclusion: string } {
  const line = CONCLUSION_LINE.exec(main);
  const body = main.slice(0, line?.index).trim();
  const conclusion = (line && main.slice(line.index + line[0].length).trim()) || stored;
  return { body: body.replace(new RegExp(`${wordsPattern(conclusion)}$`), '').trim(), conclusion };
}

const PRAYER_LINE = /^[ \t]*(?:(?:마침|마치는|결단의?)?[ \t]*기도|(?:Closing[ \t]+)?Prayer)[ \t]*:?[ \t]*$/im;

/** Below the conclusion the line 기도 is a heading too. */
export function cutAtPrayer(conclusion: string): { text: string; prayer: string } {
  const line = PRAYER_LINE.exec(conclusion);
  const prayer = line ? conclusion.slice(line.index + line[0].length).trim() : '';
  return prayer ? { text: conclusion.slice(0, line!.index).trim(), prayer } : { text: conclusion, prayer };
}

/** The first two sentences of a cleaned text, cut to fit. */
export function shortenForSlide(text: string, most = 72): string {
  const sentences = text.split(/(?<=[.!?。…])\s+|\n/).filter((sentence) => sentence.trim().length >= 8);
  const start = collapseSpaces(sentences.slice(0, 2).join(' ') || text);
  if (start.length <= most) return start;
  const blank = start.slice(0, Math.max(12, most - 1)).lastIndexOf(' ');
  return `${start.slice(0, blank >= 0.62 * most ? blank : most - 1).trimEnd()}…`;
}
