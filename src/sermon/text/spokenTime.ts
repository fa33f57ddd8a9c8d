import { coerceJsonObject } from '../../platform';

/** How many characters a preacher says in a minute. English needs twice as many for the same. */
export const CHARS_PER_MINUTE = { ko: 800 / 3, en: 1600 / 3 } as const;

/** A syllable of Hangul says as much as three Latin letters. */
export function spokenLanguage(text: string): keyof typeof CHARS_PER_MINUTE {
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  return count(/\p{Script=Latin}/gu) > 3 * count(/\p{Script=Hangul}/gu) ? 'en' : 'ko';
}

const MOST_MINUTES = 60;

/** How long the preacher wants to speak; undefined for a sermon that nobody asked an AI for. */
export function sermonMinutes({ events }: { events?: unknown }): number | undefined {
  const told = coerceJsonObject(events);
  const minutes = Number(told?.sermon_target_minutes ?? coerceJsonObject(told?.sermon_grounding)?.targetMinutes);
  return minutes >= 1 && minutes <= MOST_MINUTES ? Math.round(minutes) : undefined;
}
