import { ABBREVIATION, isUnspacedScript } from '../cleanup';
import { acceptOcrCorrection, type OcrLine, type OcrRestoreState, type OcrStage } from './restoreState';
import { breaksKoreanWord, endsWithSentencePunctuation, isFrontMatterHeading } from './words';

const PARAGRAPH_BREAK = '\n\n';
const ENDS_IN_ABBREVIATION = new RegExp(`${ABBREVIATION}$`);

/** The paragraph so far with the next line: in it, or after a break. Logs quote only the two lines that meet. */
function addLine(state: OcrRestoreState, paragraph: string, previous: OcrLine, line: OcrLine): string {
  const { text } = line;
  const original = `${previous.text}\n${text}`;
  const close = (reason?: string, confidence = 1) => {
    const modified = previous.text + PARAGRAPH_BREAK + text;
    if (reason) state.logs.push({ original, modified, type: 'paragraph_break', reason, confidence, applied: true });
    return paragraph + PARAGRAPH_BREAK + text;
  };
  const merges = (reason: string, confidence: number, start = previous.text) =>
    acceptOcrCorrection(state, { original, modified: start + text, type: 'line_merge', reason, confidence });

  if (isFrontMatterHeading(paragraph)) return close('section_heading_boundary', 0.97);
  // "Dr.⏎Packer" and "at 5 p.m.⏎on Sunday" go on; "a." and "ii)" are items.
  const goesOn = /^\p{Ll}+(?![\p{L}.)])/u.test(text) || ENDS_IN_ABBREVIATION.test(previous.text.slice(-12));
  if (endsWithSentencePunctuation(paragraph) && !goesOn) {
    const { medianLineGap, medianLineHeight } = state.geometry;
    const isFar = Math.abs(previous.y - line.y) > Math.max(1.65 * medianLineGap, 2.2 * medianLineHeight);
    return isFar ? close('large_vertical_gap', 0.93) : close();
  }
  // The sign of a range stays: 3:16-⏎18.
  if (/\d[-–]$/.test(previous.text) && /^\d/.test(text)) return paragraph + text;
  if (
    /\p{L}-$/u.test(previous.text) &&
    /^\p{Ll}/u.test(text) &&
    merges('hyphenated_word_wrap', 0.97, previous.text.slice(0, -1))
  )
    return paragraph.slice(0, -1) + text;
  if (breaksKoreanWord(previous.text, text, state.words) && merges('korean_word_wrap', 0.94)) return paragraph + text;
  if (!isUnspacedScript(state.languageFamily)) return `${paragraph} ${text}`;
  merges('no_space_script_line_wrap', 0.9);
  return paragraph + text;
}

export const OcrLineRestoreStage: OcrStage = {
  name: 'Line Restore',
  run(state) {
    const paragraphs: string[] = [];
    let previous: OcrLine | undefined;
    for (const line of state.lines.filter(({ text }) => text)) {
      const text = previous ? addLine(state, paragraphs.pop() ?? '', previous, line) : line.text;
      paragraphs.push(...text.split(PARAGRAPH_BREAK));
      previous = line;
    }
    return { ...state, text: paragraphs.join(PARAGRAPH_BREAK) };
  },
};
