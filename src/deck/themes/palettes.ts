import { BLACK, contrastRatio, ensureContrast, mixHex, WHITE } from '../scene/colors';

export type ThemeVariant = 'light' | 'dark';

/** The colours of one sermon point: a fill, and the strong colour or the text on it. */
export interface PointColors {
  soft: string;
  deep: string;
}

interface SharedColors {
  body: string;
  accent: string;
  accentSoft: string;
  hairline: string;
  panel: string;
  /** The ground of covers and closing slides, with its three inks. */
  deep: string;
  onDeep: string;
  onDeepMuted: string;
  deepAccent: string;
  points: PointColors[];
  /** Confetti, flames and glows. */
  pop?: string[];
}

export interface PaletteSeed extends SharedColors {
  bg: string;
  ink: string;
  muted: string;
  /** The points are solid blocks, the same in light and dark. */
  poster?: boolean;
}

export interface TemplateColors extends SharedColors {
  background: string;
  heading: string;
  footer: string;
  /** The veil over photos. */
  overlay: string;
  paper?: string;
  onPrimary?: string;
  onOverlay?: string;
}

/** Both variants, or the only one. */
export type Palette = Record<ThemeVariant, TemplateColors> & { fixed?: ThemeVariant };

/** Point colours written short: "soft/deep". */
export const pairs = (...written: `${string}/${string}`[]): PointColors[] =>
  written.map((pair) => ({ soft: pair.slice(0, 6), deep: pair.slice(7) }));

export function seedToColors({ bg, ink, muted, poster: _, ...shared }: PaletteSeed, overlay: string): TemplateColors {
  return { background: bg, heading: ink, footer: ensureContrast(muted, bg, 4.5), overlay, ...shared };
}

export function deriveDarkSeed(light: PaletteSeed): PaletteSeed {
  const { onDeep, onDeepMuted } = light;
  let bg = light.deep;
  for (let round = 0; round < 6 && contrastRatio(onDeepMuted, bg) < 7; round++) bg = mixHex(bg, BLACK, 0.12);
  const accent = ensureContrast(light.deepAccent, bg, 4.5);
  const body = ensureContrast(onDeepMuted, bg, 4.5);
  const tints = [0.18, 0.14, 0.1, 0.07, 0.04].map((share) => mixHex(bg, accent, share));
  return {
    ...light,
    bg,
    ink: onDeep,
    body,
    muted: ensureContrast(mixHex(bg, onDeepMuted, 0.72), bg, 4.5),
    accent,
    accentSoft: tints.find((tint) => [accent, body, onDeep].every((ink) => contrastRatio(ink, tint) >= 4.5)) ?? bg,
    hairline: mixHex(bg, onDeep, 0.2),
    panel: mixHex(bg, onDeep, 0.07),
    deep: mixHex(bg, BLACK, 0.3),
    points: light.poster ? light.points : light.points.map(({ deep }) => ({ soft: mixHex(bg, deep, 0.28), deep })),
  };
}

export function deriveLightSeed({ pop: _pop, poster: _poster, ...dark }: PaletteSeed): PaletteSeed {
  const bg = mixHex(dark.bg, WHITE, 0.94);
  const accent = ensureContrast(dark.accent, bg, 4.5);
  return {
    ...dark,
    bg,
    ink: dark.bg,
    body: ensureContrast(mixHex(dark.bg, WHITE, 0.2), bg, 4.5),
    muted: ensureContrast(mixHex(dark.bg, WHITE, 0.42), bg, 4.5),
    accent,
    accentSoft: mixHex(bg, accent, 0.14),
    hairline: mixHex(bg, dark.bg, 0.14),
    panel: WHITE,
    points: dark.points.map(() => ({ soft: mixHex(bg, accent, 0.16), deep: accent })),
  };
}

const overlayOf = (seed: PaletteSeed, variant: ThemeVariant): string =>
  variant === 'dark' ? mixHex(seed.bg, BLACK, 0.5) : mixHex(seed.deep, BLACK, 0.35);

/** One variant is chosen by eye, the other follows by rule. */
export function buildPalettePair(written: ThemeVariant, seed: PaletteSeed, lightOverlay?: string): Palette {
  const light = written === 'light' ? seed : deriveLightSeed(seed);
  const dark = written === 'dark' ? seed : deriveDarkSeed(seed);
  return {
    light: seedToColors(light, lightOverlay ?? overlayOf(light, 'light')),
    dark: seedToColors(dark, overlayOf(dark, 'dark')),
  };
}

export function fixedPalette(fixed: ThemeVariant, seed: PaletteSeed, own: Partial<TemplateColors> = {}): Palette {
  const colors = { ...seedToColors(seed, overlayOf(seed, fixed)), ...own };
  return { light: colors, dark: colors, fixed };
}
