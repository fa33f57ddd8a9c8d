import { applyBaptismTerm, escapeHtml } from '../../platform';
import { padVerseNumber, readPassageLines } from './verseLines';

export const VERSE_LINE_CLASS = 'sermon-bible-verse-line';

/**
 * For documents, which don't have the app's own styles. The numbers must be found again in a PDF: many readers see no text
 * in tabular figures, and no blank in a narrow one.
 */
export const VERSE_LINE_STYLES = `
p.sermon-bible-verse-line { margin: 0 0 0.2em; color: #365F91; font-size: 11pt; font-style: italic; line-height: 1.6; text-align: left; }
.sermon-bible-verse__num { color: #365F91; font-style: normal; font-weight: 800; margin-right: 0.2em; white-space: pre; }
.sermon-bible-compare-marker { font-size: 0.7em; font-style: normal; }`;

export interface VerseLineOptions {
  lineClassName?: string;
  numClassName?: string;
  label?: string;
}

/** Raises the "1)" with which Bibles point to a note. The text is escaped already. */
export const markCompareNumbers = (html: string): string =>
  html.replace(/(?<!\d)\d{1,2}\)/g, '<sup class="sermon-bible-compare-marker">$&</sup>');

export function renderBibleVerseLineHtml(
  verseNum: number | string,
  text: string,
  { lineClassName = VERSE_LINE_CLASS, numClassName = 'sermon-bible-verse__num', label }: VerseLineOptions = {},
): string {
  if (!text.trim()) return '';
  const number = `<span class="${numClassName}">${escapeHtml(label || padVerseNumber(verseNum))} </span>`;
  const words = markCompareNumbers(escapeHtml(applyBaptismTerm(text.trim())));
  return `<p class="${lineClassName}">${number}<span class="sermon-bible-verse__text">${words}</span></p>`;
}

/** Empty for a text without verses. */
export function renderBibleVerseLinesHtml(passage: string, options: Omit<VerseLineOptions, 'label'> = {}): string {
  const { lead, entries } = readPassageLines(passage);
  if (!entries.length) return '';
  return [
    ...lead.map((line) => `<p>${escapeHtml(line)}</p>`),
    ...entries.map(({ verseNum, text, label }) => renderBibleVerseLineHtml(verseNum, text, { ...options, label })),
  ].join('');
}
