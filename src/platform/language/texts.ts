import { chooseParticles } from './particles';

/** With the particle that follows it, perhaps behind a closing quotation mark. */
const PLACEHOLDER =
  /\{(\w+)(?: ([^|}]+)\|([^}]+))?\}([」’”"')]*(?:이\(가\)|을\(를\)|은\(는\)|과\(와\)|\(으\)로|\(이\)나))?/g;
const LAST_LETTER = /[\p{L}\p{N}][^\p{L}\p{N}]*$/u;

/**
 * Fills `{name}` placeholders; one without a value stays, so that a slip can be seen.
 * `{count sermon|sermons}` gives "1 sermon" and "2 sermons".
 */
export const fillTextPlaceholders = (text: string, values: Readonly<Record<string, unknown>>): string =>
  text.replace(PLACEHOLDER, (placeholder, name: string, one?: string, many?: string, particle = '') => {
    const value = Object.hasOwn(values, name) ? values[name] : null;
    if (value == null) return placeholder;
    const filled = one ? `${value} ${Number(value) === 1 ? one : many}` : String(value);
    if (!particle) return filled;
    // The value itself may be the user's own words, which stay.
    const end = LAST_LETTER.exec(filled)?.[0] ?? '';
    return filled + chooseParticles(end + particle).slice(end.length);
  });

/** Whole books pass through here: matching the single blanks as well would take most of the time. */
export const collapseSpaces = (text: string): string => text.replace(/\s{2,}|[^\S ]/g, ' ').trim();

/** Counts whole characters, so that none is cut in half. */
export function truncateWithEllipsis(text: string, most: number): string {
  const characters = Array.from(text);
  return characters.length <= most ? text : `${characters.slice(0, Math.max(0, most - 1)).join('')}…`;
}

const RIGHT_TO_LEFT_LETTER =
  /(?=\p{L})[\p{Script=Arabic}\p{Script=Hebrew}\p{Script=Syriac}\p{Script=Thaana}\p{Script=Nko}\p{Script=Adlam}]/gu;

/** The way most of the letters run: an English entry reads from the left although its first word is Hebrew. */
export function textDirection(text: string): 'ltr' | 'rtl' {
  const sample = text.slice(0, 2000);
  const count = (letter: RegExp) => sample.match(letter)?.length ?? 0;
  return count(RIGHT_TO_LEFT_LETTER) * 2 > count(/\p{L}/gu) ? 'rtl' : 'ltr';
}

/** The choices of a text table, in its order. */
export const textChoices = <Value extends string>(labels: Readonly<Record<Value, string>>) =>
  (Object.keys(labels) as Value[]).map((value) => ({ value, label: labels[value] }));

/** With commas in its thousands, in both languages. */
export const formatCount = (count: number, locale = 'en'): string =>
  count.toLocaleString(locale === 'en' ? 'en-US' : 'ko-KR');

/** "Widow" for "Widows", and the other way round; "Jesus" is no plural. */
export const otherNumber = (name: string): string[] =>
  /^[a-z]{4,20}$/.test(name)
    ? [/(?:[cs]h|x)es$/.test(name) ? name.slice(0, -2) : /[^sui]s$/.test(name) ? name.slice(0, -1) : `${name}s`]
    : [];
