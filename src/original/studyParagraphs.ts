import { applyBaptismTerm } from '../platform';

export interface StudyParagraph {
  kind: 'heading' | 'item' | 'text';
  /** The text without its asterisks, cut where bold begins and ends. */
  runs: readonly { text: string; bold: boolean }[];
}

/** Either every line is a paragraph, or an empty line stands between them. */
export type ParagraphBreak = 'any-newline' | 'blank-line';

const REFERENCE_NOTE = /\*?\(참고:[^)\n]*\)\*?/g;
/** What may open a line: a bold heading, "(4)", "12. ", "3)", "• "; and dates and parentheses, in which nothing does. */
const MARK = /\*\*.+?\*\*|\d{4}\. ?\d{1,2}\. ?\d{1,2}\.?|\(\d+\)|\d+\.(?=\s)|\d+\)|[•-](?=\s)|[()]/g;
const SENTENCE_END = /(?<!\d)[.!?。…]["'”’)\]]*\s*$/;
/** "in A.D. 70. Then", "the title of Ps. 34. It": this stop ends no sentence. */
const ENDS_IN_ABBREVIATION = /\b(?:[A-Za-z]|[A-Z][a-z]{1,3})\.\s*$/;
const LONGEST_NUMBER = 2;
/** "Read Psalm 23. 2. Pray": a number without a text of its own belongs to what stands before it. */
const WITHOUT_TEXT = /^\s*(?:$|[•-]\s|\(?\d{1,2}(?:\)|\.(?:\s|$)))/;

function opensLine(mark: string, before: string, after: string): boolean {
  if (mark.startsWith('**')) return SENTENCE_END.test(before);
  if (/,\s*$/.test(before) || !(/\s$/.test(before) || SENTENCE_END.test(before))) return false;
  // "1:1 - 3" is a range.
  if (mark === '-') return !/\d\s*$/.test(before) || !/^\s*\d/.test(after);
  // "in 1995. Then" tells a year.
  return mark === '•' || (mark.replace(/\D/g, '').length <= LONGEST_NUMBER && !WITHOUT_TEXT.test(after));
}

/** Gives each item and heading of a run-on line a line of its own. */
function breakLine(line: string): string {
  let open = 0;
  let lastNumber = 0;
  return line.replace(MARK, (mark, at: number) => {
    if (mark === '(') open += 1;
    if (open > 0) {
      // "16)" ends "(요 3:16)".
      if (!mark.startsWith('(') && mark.endsWith(')')) open -= 1;
      return mark;
    }
    const end = at + mark.length;
    const isFirst = !line.slice(0, at).trim();
    const before = line.slice(Math.max(0, at - 8), at);
    const number = /^\d+\.$/.test(mark) ? Number.parseInt(mark, 10) : null;
    // "in John 3. He came" ends a sentence.
    const isItem =
      number === null || number === lastNumber + 1 || (SENTENCE_END.test(before) && !ENDS_IN_ABBREVIATION.test(before));
    const opens = mark !== ')' && !isFirst && isItem && opensLine(mark, before, line.slice(end, end + 8));
    if (number !== null && (isFirst || opens)) lastNumber = number;
    return opens ? `\n${mark}` : mark;
  });
}

const NUMBER = String.raw`(?:\d+\)|\d+\.(?!\d)|\(\d+\))`;
const MARKER_ALONE = new RegExp(`^(?:[•-]|${NUMBER})\\s*$`);
const ITEM = new RegExp(`^(?:${NUMBER}\\s*|[•-]\\s)\\S`);

function paragraphOf(text: string): StudyParagraph {
  const runs = text
    .split(/\*\*(?!\s)(.+?)(?<!\s)\*\*/)
    .map((run, index) => ({ text: run, bold: index % 2 === 1 }))
    .filter((run) => run.text);
  return { kind: text.startsWith('**') ? 'heading' : ITEM.test(text) ? 'item' : 'text', runs };
}

/** The paragraphs of a book or a dictionary, word for word. */
export const formatBookParagraphs = (text: string): StudyParagraph[] =>
  applyBaptismTerm(text)
    .split(/\n{2,}/)
    .filter(Boolean)
    .map(paragraphOf);

/** The readable paragraphs of a study text: modules and AI answers run headings and lists into one line. */
export function formatStudyParagraphs(text: string, paragraphBreak: ParagraphBreak): StudyParagraph[] {
  return applyBaptismTerm(text)
    .replace(REFERENCE_NOTE, '')
    .replaceAll('\\n', '\n')
    .split('\n')
    .map(breakLine)
    .join('\n')
    .split(paragraphBreak === 'blank-line' ? /\n{2,}/ : '\n')
    .map((paragraph) => paragraph.trim())
    .filter((paragraph) => paragraph && !MARKER_ALONE.test(paragraph))
    .map(paragraphOf)
    .map(({ kind, runs }) => ({ kind, runs: runs.map((run) => ({ ...run, text: run.text.replaceAll('**', '') })) }));
}
