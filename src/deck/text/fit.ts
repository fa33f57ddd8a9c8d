import type { Box, FontRole } from '../scene/sceneNode';
import { isInsidePhrase } from './phrases';
import type { TextMeasurer } from './textMeasurer';
import { parseVerseParagraph } from './verseNumbers';
import { type BreakMode, missesPause, settleLines, wrapTextLines } from './wrap';

export interface FitOptions {
  minPt: number;
  maxPt: number;
  lineSpacing: number;
  bold: boolean;
  role: FontRole;
  /** The share of the box's width that lines may fill. */
  safety: number;
  maxLines?: number;
  balance?: boolean;
  /** Its lines rather end where it pauses. */
  isTitle?: boolean;
  /** The width of the column of verse numbers at a size. */
  hangFor?: (pt: number) => number;
  /** How far the further lines of a paragraph stand in at a size. */
  indentFor?: (paragraph: string, pt: number) => number;
  keepWords?: boolean;
  /** Never smaller than what fits, so that texts beside each other look alike. */
  keepsSize?: boolean;
}

export interface FitResult {
  fontSize: number;
  lines: string[];
  overflow: boolean;
  /** The index of each paragraph's first line. */
  starts: number[];
  wordBreak: boolean;
}

type Room = Pick<Box, 'w' | 'h'>;

interface Attempt {
  pt: number;
  mode: BreakMode;
  /** A word may break before a particle only. */
  strict?: boolean;
  /** Only asks whether the size fits: evening out the lines never changes their number. */
  draft?: boolean;
}

export function layoutParagraphsAtSize(
  paragraphs: readonly string[],
  box: Room,
  options: FitOptions,
  measurer: TextMeasurer,
  { pt, mode, strict, draft }: Attempt,
) {
  const font = { measurer, pt, bold: options.bold, face: options.role };
  const usable = box.w * options.safety;
  const hang = options.hangFor?.(pt) ?? 0;
  const result = { lines: [] as string[], starts: [] as number[], ok: true, wordBreak: false };
  for (const paragraph of paragraphs) {
    const verse = hang > 0 ? parseVerseParagraph(paragraph) : null;
    const text = verse?.body ?? paragraph;
    const width = verse ? Math.max(usable - hang, 0.3 * usable) : usable;
    const indent = verse ? 0 : (options.indentFor?.(paragraph, pt) ?? 0);
    const laterWidth = Math.max(width - indent, 0.3 * usable);
    let { lines, tooWide, split, rough } = wrapTextLines(text, width, font, { mode, laterWidth });
    if (!draft && lines.length > 1 && !split && !text.includes('\n'))
      lines = settleLines(lines, width, font, { laterWidth, even: options.balance, isTitle: options.isTitle });
    if (verse) lines[0] = `${verse.num} ${lines[0]}`;
    result.starts.push(result.lines.length);
    result.lines.push(...lines);
    result.wordBreak ||= split;
    if (tooWide || (strict && rough)) result.ok = false;
  }
  const count = result.lines.length;
  if ((count * pt * options.lineSpacing) / 72 > box.h + 1e-9 || count > (options.maxLines ?? count)) result.ok = false;
  return result;
}

const MOST_LARGE_LINES = 4;
const LEAST_FOR_PHRASES = { few: 0.8, many: 0.9 };
/** 24 pt on a slide ten inches wide: no text that may be as large shrinks below it for a phrase. */
export const READABLE_PT = 32;

const breaksPhrase = ({ lines, starts }: FitResult): boolean =>
  lines.some(
    (line, i) => i > 0 && !starts.includes(i) && isInsidePhrase(lines[i - 1]!.split(' ').at(-1)!, line.split(' ')[0]!),
  );

type Pass = Omit<Attempt, 'pt'>;
const WORDS_FIRST: Pass[] = [{ mode: 'keepAll' }, { mode: 'particle', strict: true }, { mode: 'particle' }];

/** The largest whole size that fits. A smaller size goes before a broken word; what fits at none is flagged, never cut. */
export function fitTextToBox(
  paragraphs: readonly string[],
  box: Room,
  options: FitOptions,
  measurer: TextMeasurer,
): FitResult {
  const min = Math.floor(options.minPt);
  const max = Math.max(min, Math.floor(options.maxPt));
  const passes: Pass[] = options.keepWords === false ? [{ mode: 'anywhere' }] : WORDS_FIRST;
  const finish = (pt: number, mode: BreakMode, overflow: boolean): FitResult => {
    const { lines, starts, wordBreak } = layoutParagraphsAtSize(paragraphs, box, options, measurer, { pt, mode });
    return { fontSize: pt, lines, overflow, starts, wordBreak };
  };
  for (const { mode, strict } of passes) {
    let best = 0;
    // Most texts of a slide fit at their largest size, so the search begins there.
    for (let low = min, high = max, pt = max; low <= high; pt = Math.floor((low + high) / 2)) {
      if (layoutParagraphsAtSize(paragraphs, box, options, measurer, { pt, mode, strict, draft: true }).ok)
        [best, low] = [pt, pt + 1];
      else high = pt - 1;
    }
    if (!best) continue;
    const fitted = finish(best, mode, false);
    // Lines may shrink a little to end between phrases, a few in large type somewhat more.
    const share = LEAST_FOR_PHRASES[fitted.lines.length > MOST_LARGE_LINES ? 'many' : 'few'];
    const readable = max >= READABLE_PT ? Math.min(best, READABLE_PT) : min;
    const least = options.keepsSize ? best : Math.max(readable, share * best);
    for (let pt = best, tried = fitted; pt >= least; tried = finish(--pt, mode, false))
      if (!breaksPhrase(tried) && !(options.isTitle && missesPause(tried.lines))) return tried;
    return fitted;
  }
  return finish(min, passes.at(-1)!.mode, true);
}
