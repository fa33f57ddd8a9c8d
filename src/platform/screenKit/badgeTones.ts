import { badgeToneTexts } from '../../i18n';
import { type AppLocale, getAppLocale } from '../language/appLocale';

/** How something stands. */
export type BadgeTone = keyof ReturnType<typeof badgeToneTexts>;

/** A tone is never colour alone. */
export const BADGE_TONE_GLYPHS: Readonly<Record<BadgeTone, string>> = {
  ok: '✓',
  warn: '!',
  bad: '✕',
  info: 'i',
  idle: '–',
  wait: '●',
};

/** @public */
export const badgeToneLabel = (tone: BadgeTone, locale: AppLocale = getAppLocale()): string =>
  badgeToneTexts(locale)[tone];
