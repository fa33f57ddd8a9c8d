import { getAppLocale } from '../../../platform';
import { CHARS_PER_MINUTE } from '../../text/spokenTime';

export function clampSermonMinutes(value: unknown): number {
  const minutes = Number(value ?? Number.NaN);
  return Number.isFinite(minutes) ? Math.min(60, Math.max(1, Math.round(minutes))) : 30;
}

export const charsForMinutes = (minutes: number): number => Math.round(minutes * CHARS_PER_MINUTE[getAppLocale()]);

export const maxTokensForMinutes = (minutes: number): number =>
  Math.min(65_536, Math.max(24_576, Math.round((32_768 * minutes) / 30)));

/** Introduction and conclusion take 12 % each; the six sections of one point, or five of each, share the rest. */
export function sectionTargetChars(
  minutes: number,
  part: 'intro' | 'conclusion' | 'one' | 'multi',
  points = 3,
): number {
  const chars = charsForMinutes(minutes);
  if (part === 'one') return Math.max(400, Math.round((chars * 0.76) / 6));
  return Math.max(220, Math.round(part === 'multi' ? (chars * 0.76) / (5 * points) : chars * 0.12));
}
