import { breakCost } from './phrases';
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

/** A bullet never stands alone above a long word, nor the number of a book above its name: "(1 Kings 17:16)". */
const wordsOf = (text: string): string[] => text.match(/(?:^• )?(?:\(?[1-3] (?=\p{Lu}\p{Ll}))?\S+/gu) ?? [];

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
  if (word.startsWith('• ')) graphemes.splice(0, 3, graphemes.slice(0, 3).join(''));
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

const PAUSE = /[,:;，：—–]["'”’」』)]*$/;
const pausesIn = (words: readonly string[]) => words.slice(0, -1).some((word) => PAUSE.test(word));

/** A title such as "이삭 줍는 여인, 날개 아래로 오다" that is on several lines, none of which ends where it pauses. */
export const missesPause = (lines: readonly string[]): boolean =>
  lines.length > 1 && pausesIn(lines.flatMap(wordsOf)) && !lines.slice(0, -1).some((line) => PAUSE.test(line));

/** Of the room. Two small words alone under a paragraph look forgotten. */
const SHORT_LAST_LINE = 0.25;

/** As many lines as the text has now, with its breaks between phrases. `even`: of one length, as centred text is set. */
export function settleLines(
  lines: readonly string[],
  width: number,
  font: MeasuredFont,
  { laterWidth = width, even = false, isTitle = false } = {},
): string[] {
  if (lines.length < 2) return [...lines];
  const words = lines.flatMap(wordsOf);
  const space = textWidth(' ', font);
  const ends = [0];
  for (const word of words) ends.push(ends.at(-1)! + textWidth(word, font) + space);
  const mean = ends.at(-1)! / lines.length;
  const hasPause = isTitle && pausesIn(words);
  const costOf = (from: number, to: number, row: number): number => {
    const used = ends[to]! - ends[from]! - space;
    const room = row ? laterWidth : width;
    const isLast = to === words.length;
    if (used > room + 1e-9) return Infinity;
    const cost = even ? (used / mean - 1) ** 2 : isLast ? 0 : (1 - used / room) ** 2;
    if (!isLast)
      return cost + breakCost(words[to - 1]!, words[to]!) + (hasPause && !PAUSE.test(words[to - 1]!) ? 0.5 : 0);
    return cost + (to - from === 1 ? 0.3 : used < SHORT_LAST_LINE * room ? 0.2 : 0);
  };
  // For each row, the cheapest way to end it before each word.
  let best = new Map([[0, { cost: 0, starts: [] as number[] }]]);
  for (let row = 0; row < lines.length; row++) {
    const next: typeof best = new Map();
    for (const [from, { cost, starts }] of best)
      for (let to = from + 1; to <= words.length; to++) {
        const added = costOf(from, to, row);
        if (added === Infinity) break;
        if (cost + added < (next.get(to)?.cost ?? Infinity))
          next.set(to, { cost: cost + added, starts: [...starts, from] });
      }
    best = next;
  }
  const starts = best.get(words.length)?.starts;
  return starts ? starts.map((from, row) => words.slice(from, starts[row + 1]).join(' ')) : [...lines];
}
