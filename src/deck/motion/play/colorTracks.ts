import { clamp, ownEntry } from '../../model/fields';
import { colorChannels } from '../../scene/colors';
import { DEGREE, numberOf, PERCENT, type TimingElement } from './timingXml';

type Triple = [number, number, number];

export interface ColorChange {
  target: 'text' | 'fill' | 'stroke';
  space: 'rgb' | 'hsl';
  from?: Triple;
  to?: Triple;
  byHsl?: Triple;
}

export interface ColorTrack extends ColorChange {
  startMs: number;
  durMs: number;
  hold: boolean;
  /** The progress at evenly spaced times. */
  samples: number[];
}

// biome-ignore format: reads as a table
const OFFICE_THEME_COLORS: Record<string, string> = {
  accent1: '4472C4', accent2: 'ED7D31', accent3: 'A5A5A5', accent4: 'FFC000', accent5: '5B9BD5', accent6: '70AD47',
  bg1: 'FFFFFF', lt1: 'FFFFFF', tx2: '44546A', dk2: '44546A', bg2: 'E7E6E6', lt2: 'E7E6E6', hlink: '0563C1', folHlink: '954F72',
};

function toHsl(rgb: Triple): Triple {
  const [r, g, b] = rgb.map((channel) => channel / 255) as Triple;
  const [most, least] = [Math.max(r, g, b), Math.min(r, g, b)];
  const [chroma, lightness] = [most - least, (most + least) / 2];
  if (!chroma) return [0, 0, lightness];
  const sixths = most === r ? (g - b) / chroma + 6 : most === g ? (b - r) / chroma + 2 : (r - g) / chroma + 4;
  return [(sixths % 6) * 60, chroma / (1 - Math.abs(2 * lightness - 1)), lightness];
}

function fromHsl([hue, saturation, lightness]: Triple): Triple {
  const l = clamp(lightness);
  const reach = clamp(saturation) * Math.min(l, 1 - l);
  return [0, 8, 4].map((offset) => {
    const k = (((offset + hue / 30) % 12) + 12) % 12;
    return 255 * (l - reach * clamp(Math.min(k - 3, 9 - k), -1, 1));
  }) as Triple;
}

export const readHsl = (color: TimingElement): Triple => [
  numberOf(color, 'hue', DEGREE) ?? numberOf(color, 'h', DEGREE) ?? 0,
  numberOf(color, 'sat', PERCENT) ?? numberOf(color, 's', PERCENT) ?? 0,
  numberOf(color, 'lum', PERCENT) ?? numberOf(color, 'l', PERCENT) ?? 0,
];

export function readAnimColor(holder: TimingElement | undefined): Triple | undefined {
  const color = holder?.children[0];
  const { val = '0' } = color?.attributes ?? {};
  if (color?.name === 'srgbClr') return colorChannels(val);
  if (color?.name === 'schemeClr') return colorChannels(ownEntry(OFFICE_THEME_COLORS, val) ?? '0');
  if (color?.name === 'rgb')
    return [...'rgb'].map((channel) => 255 * (numberOf(color, channel, PERCENT) ?? 0)) as Triple;
  return color?.name.startsWith('hsl') ? fromHsl(readHsl(color)) : undefined;
}

export function colorAt({ from, to, byHsl, space }: ColorChange, own: Triple, progress: number): string {
  const start = from ?? own;
  const moved = (color: Triple, by: Triple) => color.map((value, i) => value + by[i]! * progress) as Triple;
  const difference = (a: Triple, b: Triple) => a.map((value, i) => value - b[i]!) as Triple;
  let color = byHsl ? fromHsl(moved(toHsl(start), byHsl)) : start;
  if (to && space === 'rgb') color = moved(start, difference(to, start));
  else if (to) {
    const [turn, ...rest] = difference(toHsl(to), toHsl(start));
    // The shorter way round.
    color = fromHsl(moved(toHsl(start), [((turn + 540) % 360) - 180, ...rest]));
  }
  return `rgb(${color.map((channel) => Math.round(clamp(channel, 0, 255))).join(', ')})`;
}
