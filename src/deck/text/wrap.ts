import { type MeasuredFont, textWidth } from './textMeasurer';

// biome-ignore format: reads as a list
export const KOREAN_BREAK_PARTICLES = [
  '하시는', '하시고', '하신', '하심', '하게', '하는', '하고', '하여', '시는', '시고', '으로', '에서', '에게', '까지', '부터', '이다',
  '입니다', '는', '은', '을', '를', '의', '에', '도', '로', '와', '과', '이', '가', '만', '께',
];

/** What becomes of a word that is wider than the line: nothing, a break before a particle if there is one, or any break. */
export type BreakMode = 'keepAll' | 'particle' | 'anywhere';

export interface WrappedText {
  lines: string[];
  /** A word that was kept whole is wider than its line. */
  tooWide: boolean;
  split: boolean;
  /** A word was broken where no particle begins. */
  rough: boolean;
}

export interface WrapOptions {
  mode?: BreakMode;
  /** The width of a paragraph's lines after its first. */
  laterWidth?: number;
}

const wordsOf = (text: string): string[] => text.match(/\S+/g) ?? [];

let segmenter: Intl.Segmenter | undefined;
function graphemesOf(word: string): string[] {
  if (!Intl.Segmenter) return [...word];
  segmenter ??= new Intl.Segmenter();
  return Array.from(segmenter.segment(word), ({ segment }) => segment);
}

export function splitLongWord(
  word: string,
  limit: number,
  font: MeasuredFont,
  mode: BreakMode,
): { parts: string[]; rough: boolean } {
  const graphemes = graphemesOf(word);
  const beginsParticle = (at: number) =>
    KOREAN_BREAK_PARTICLES.some((particle) => graphemes.slice(at, at + particle.length).join('') === particle);
  const parts: string[] = [];
  let rough = false;
  for (let start = 0; start < graphemes.length; ) {
    let end = start + 1;
    for (let used = textWidth(graphemes[start]!, font); end < graphemes.length; end++) {
      used += textWidth(graphemes[end]!, font);
      if (used > limit) break;
    }
    if (mode === 'particle' && end < graphemes.length) {
      let cut = end;
      while (cut >= start + 2 && !beginsParticle(cut)) cut--;
      if (cut >= start + 2) end = cut;
      else rough = true;
    }
    parts.push(graphemes.slice(start, end).join(''));
    start = end;
  }
  return { parts, rough };
}

/** Breaks between words, as Korean is set on slides. Only words are measured, so that each is measured once. */
export function wrapTextLines(
  text: string,
  width: number,
  font: MeasuredFont,
  { mode = 'anywhere', laterWidth = width }: WrapOptions = {},
): WrappedText {
  const result: WrappedText = { lines: [], tooWide: false, split: false, rough: false };
  const space = textWidth(' ', font);
  for (const paragraph of text.split('\n')) {
    let [line, used, limit] = ['', 0, width];
    for (const word of wordsOf(paragraph)) {
      const wordWidth = textWidth(word, font);
      if (line && used + space + wordWidth <= limit) {
        line += ` ${word}`;
        used += space + wordWidth;
        continue;
      }
      if (line) {
        result.lines.push(line);
        limit = laterWidth;
      }
      line = word;
      used = wordWidth;
      if (wordWidth <= limit) continue;
      if (mode === 'keepAll') {
        result.tooWide = true;
        continue;
      }
      const { parts, rough } = splitLongWord(word, Math.min(limit, laterWidth), font, mode);
      result.split = true;
      result.rough ||= rough;
      line = parts.pop()!;
      used = textWidth(line, font);
      result.lines.push(...parts);
      if (parts.length) limit = laterWidth;
    }
    result.lines.push(line);
  }
  return result;
}

const wordsWidth = (words: string[], font: MeasuredFont): number =>
  words.reduce((sum, word) => sum + textWidth(word, font), (words.length - 1) * textWidth(' ', font));

/** A last line of one word takes a word from the line above, if that leaves both in good shape. */
export function avoidLoneLastWord(lines: string[], width: number, font: MeasuredFont, lastLineWidth = width): string[] {
  const [above, last] = [wordsOf(lines.at(-2) ?? ''), wordsOf(lines.at(-1) ?? '')];
  if (last.length !== 1 || above.length < 2) return lines;
  last.unshift(above.pop()!);
  if (wordsWidth(last, font) > lastLineWidth || wordsWidth(above, font) < 0.4 * width) return lines;
  return [...lines.slice(0, -2), above.join(' '), last.join(' ')];
}

/** As many lines as wrapping gives, as even as they can be. */
export function balanceLines(text: string, width: number, font: MeasuredFont, mode: BreakMode = 'anywhere'): string[] {
  let { lines, split } = wrapTextLines(text, width, font, { mode });
  if (lines.length < 2 || text.includes('\n') || (split && mode !== 'anywhere')) return lines;
  const widestWord = wordsOf(text).reduce((widest, word) => Math.max(widest, textWidth(word, font)), 0);
  let [low, high] = [Math.min(widestWord, width), width];
  for (let round = 0; round < 14 && high - low > 0.01; round++) {
    const middle = (low + high) / 2;
    const tried = wrapTextLines(text, middle, font, { mode }).lines;
    if (tried.length === lines.length) [lines, high] = [tried, middle];
    else low = middle;
  }
  return avoidLoneLastWord(lines, width, font);
}
