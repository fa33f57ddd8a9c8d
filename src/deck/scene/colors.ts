export const WHITE = 'FFFFFF';
export const BLACK = '000000';
/** The dark ink for grounds on which neither white nor the theme's own reads. */
export const SLATE = '0F172A';

export const LIGHT_BACKGROUND_MIN_LUMINANCE = 0.6;
export const DARK_BACKGROUND_MAX_LUMINANCE = 0.1;

export function normalizeHexColor(value: unknown): string | null {
  const digits = typeof value === 'string' ? /^#?([0-9a-f]{3}|[0-9a-f]{6})$/i.exec(value.trim())?.[1] : undefined;
  if (!digits) return null;
  return (digits.length === 3 ? digits.replace(/./g, '$&$&') : digits).toUpperCase();
}

export function colorChannels(color: string): [red: number, green: number, blue: number] {
  const value = Number.parseInt(color.replace('#', ''), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

/** `a` moved toward `b` by the share `t`. */
export function mixHex(a: string, b: string, t: number): string {
  const to = colorChannels(b);
  const mixed = colorChannels(a).map((from, i) => Math.max(0, Math.min(255, Math.round(from * (1 - t) + to[i]! * t))));
  return mixed
    .reduce((value, channel) => value * 256 + channel)
    .toString(16)
    .padStart(6, '0')
    .toUpperCase();
}

/** What is seen when `top` is painted over `bottom`. */
export const compositeColor = (top: string, bottom: string, opacity: number): string =>
  opacity === 1 ? top.toUpperCase() : mixHex(bottom, top, opacity);

export const opacityFromTransparency = (transparency = 0): number => 1 - Math.max(0, Math.min(100, transparency)) / 100;

const LINEAR = Array.from({ length: 256 }, (_, value) =>
  value / 255 <= 0.03928 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
);

export const channelsLuminance = (red: number, green: number, blue: number): number =>
  0.2126 * LINEAR[red]! + 0.7152 * LINEAR[green]! + 0.0722 * LINEAR[blue]!;

export const relativeLuminance = (color: string): number => channelsLuminance(...colorChannels(color));

export function contrastRatio(a: string, b: string): number {
  const [first, second] = [relativeLuminance(a), relativeLuminance(b)];
  return (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05);
}

export const isDarkColor = (color: string): boolean => contrastRatio(WHITE, color) > contrastRatio(BLACK, color);

/** The first of 25 steps from a colour to a target that passes a test; step 0 is the colour itself. */
export function firstStepToward(
  color: string,
  target: string,
  passes: (candidate: string) => boolean,
): { color: string; step: number } | undefined {
  for (let step = 0; step <= 25; step++) {
    const candidate = step ? mixHex(color, target, Math.min(1, 0.04 * step)) : color;
    if (passes(candidate)) return { color: candidate, step };
  }
  return undefined;
}

/** Keeps as much of the colour's own hue as the ratio allows. */
export function ensureContrast(color: string, background: string, minimum: number): string {
  const target = isDarkColor(background) ? WHITE : BLACK;
  return (
    firstStepToward(color, target, (candidate) => contrastRatio(candidate, background) >= minimum)?.color ?? target
  );
}

/** The earlier one on a tie. */
export const strongestInk = (background: string, candidates: readonly string[]): string =>
  candidates.reduce((best, ink) => (contrastRatio(ink, background) > contrastRatio(best, background) ? ink : best));

/** The strongest candidate; where even that stays below 3:1, slate if it does better. */
export function bestContrastInk(background: string, candidates: readonly string[]): string {
  const best = strongestInk(background, candidates);
  return contrastRatio(best, background) < 3 ? strongestInk(background, [best, SLATE]) : best;
}
