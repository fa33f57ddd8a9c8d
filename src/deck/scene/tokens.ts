import type { Box } from './sceneNode';

export const SLIDE_WIDTH = 13.333;
export const SLIDE_HEIGHT = 7.5;
export const HEADING_BAND_HEIGHT = 0.95;

export type TypeStep = 'display' | 'title' | 'h1' | 'h2' | 'body' | 'label' | 'caption';
export type SizeRange = readonly [smallest: number, largest: number];

export interface DesignTokens {
  grid: { cols: number; marginX: number; marginTop: number; marginBottom: number; gutter: number; safe: number };
  space: Record<'xs' | 'sm' | 'md' | 'lg' | 'xl', number>;
  type: Record<TypeStep, SizeRange>;
  lineSpacing: { heading: number; body: number };
  radius: { card: number; pill: number };
}

export const DESIGN_TOKENS: DesignTokens = {
  grid: { cols: 12, marginX: 0.6, marginTop: 0.5, marginBottom: 0.45, gutter: 0.25, safe: 0.4 },
  space: { xs: 0.08, sm: 0.16, md: 0.28, lg: 0.45, xl: 0.7 },
  type: {
    display: [36, 60],
    title: [28, 44],
    h1: [24, 36],
    h2: [20, 28],
    body: [21.5, 28],
    label: [14, 18],
    caption: [12, 14],
  },
  lineSpacing: { heading: 1.2, body: 1.35 },
  radius: { card: 0.12, pill: 0.3 },
};

export const FONT_SCALE_FACTORS = { small: 0.85, normal: 1, large: 1.18 };
export type FontScale = keyof typeof FONT_SCALE_FACTORS;

/** The share of a box's width that lines may fill: the face that draws them may be wider than the one that measured. */
export const DEFAULT_FIT_SAFETY = 0.94;
export const SERIF_FIT_DIVISOR = 1.08;
export const SERIF_FACE = 'Batang';
export const VERSE_NUMBER_SIZE_FACTOR = 0.62;

export const SANS_FONT_STACK =
  '"Pretendard", "Malgun Gothic", "Apple SD Gothic Neo", "Noto Sans KR", "Noto Sans CJK KR", sans-serif';
export const SERIF_FONT_STACK =
  '"Batang", "바탕", "Noto Serif KR Variable", "AppleMyungjo", "Noto Serif KR", "Noto Serif CJK KR", serif';
export const sansStackWithFace = (face: string): string => `"${face}", ${SANS_FONT_STACK}`;

export function typeStepRange(tokens: DesignTokens, step: TypeStep, fontScale: FontScale, compact: boolean): SizeRange {
  const [smallest, largest] = tokens.type[step];
  const low = compact ? Math.max(step === 'body' ? 16 : 10, smallest - 2) : smallest;
  return [low, Math.max(low, Math.round(largest * FONT_SCALE_FACTORS[fontScale]))];
}

export const gridColumnWidth = ({ grid }: DesignTokens): number =>
  (SLIDE_WIDTH - 2 * grid.marginX - (grid.cols - 1) * grid.gutter) / grid.cols;

/** Columns count from 1. */
export function gridBox(
  tokens: DesignTokens,
  { column, span, y, h }: { column: number; span: number; y: number; h: number },
): Box {
  const { marginX, gutter } = tokens.grid;
  const pitch = gridColumnWidth(tokens) + gutter;
  return { x: marginX + (column - 1) * pitch, y, w: span * pitch - gutter, h };
}
