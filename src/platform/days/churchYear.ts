import { holidayTexts } from '../../i18n';
import { fillTextPlaceholders } from '../language/texts';
import { pickTexts } from '../language/useI18n';
import { isoDay, shiftDay, sundayOnOrAfter } from './isoDays';

/** The anonymous Gregorian computus, with the letters under which it is published. */
export function easterDate(year: number): { month: number; day: number } {
  const [a, b, c] = [year % 19, Math.floor(year / 100), year % 100];
  const g = Math.floor((b - Math.floor((b + 8) / 25) + 1) / 3);
  const h = (19 * a + b - Math.floor(b / 4) - g + 15) % 30;
  const l = (32 + 2 * (b % 4) + 2 * Math.floor(c / 4) - h - (c % 4)) % 7;
  const days = h + l - 7 * Math.floor((a + 11 * h + 22 * l) / 451) + 114;
  return { month: Math.floor(days / 31), day: (days % 31) + 1 };
}

export function churchDays(year: number): Map<string, string> {
  const { church } = pickTexts(holidayTexts);
  const { month, day } = easterDate(year);
  const fromEaster = (days: number) => isoDay(year, month, day + days);
  const advent = sundayOnOrAfter(isoDay(year, 11, 27));
  return new Map<string, string>([
    [isoDay(year, 1, 6), church.epiphany],
    [fromEaster(-46), church.ashWednesday],
    [fromEaster(-7), church.palmSunday],
    [fromEaster(-2), church.goodFriday],
    [fromEaster(0), church.easter],
    [fromEaster(49), church.pentecost],
    [fromEaster(56), church.trinity],
    [sundayOnOrAfter(isoDay(year, 10, 28)), church.reformation],
    ...[1, 2, 3, 4].map((n) => [shiftDay(advent, (n - 1) * 7), fillTextPlaceholders(church.advent, { n })] as const),
  ]);
}

export const churchDayLabel = (date: Date): string | null =>
  churchDays(date.getFullYear()).get(isoDay(date.getFullYear(), date.getMonth() + 1, date.getDate())) ?? null;
