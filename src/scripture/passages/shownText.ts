import { countScripts, scriptShares, type TextScript } from '../readAloud/textScripts';

/** One line for each line that says something, with single blanks. */
export const normalizeReadableLines = (text: string): string =>
  text
    .split(/\r?\n/)
    .map((line) => line.replace(/[ \t\f\v]+/g, ' ').trim())
    .filter(Boolean)
    .join('\n');

const withoutSpaces = (text: string) => text.replace(/\s+/g, '');
const sameLetters = (a: string, b: string) => withoutSpaces(a) === withoutSpaces(b);
const characterCount = (text: string) => [...text].length;

export const looksLatin = (text: string): boolean => scriptShares(text, characterCount(text))('latin') >= 0.35;

export function looksNonLatin(text: string): boolean {
  const share = scriptShares(text, characterCount(text));
  return (
    ((countScripts(text).get('hangul') ?? 0) >= 6 && share('hangul') >= 0.05) ||
    share('hebrew') >= 0.1 ||
    share('greek') >= 0.1 ||
    share('cjk') >= 0.08 ||
    share('japanese') >= 0.02 ||
    share('cyrillic') >= 0.1
  );
}

/** The script with most letters; "other" when signs, digits and blanks are more. */
function dominantScript(text: string): TextScript | 'other' {
  const counts = [...countScripts(text)].sort(([, a], [, b]) => b - a);
  const letters = counts.reduce((sum, [, count]) => sum + count, 0);
  const [first] = counts;
  return first && first[1] >= characterCount(text) - letters && first[1] > 0 ? first[0] : 'other';
}
const scriptsDiffer = (a: string, b: string) => dominantScript(a) !== dominantScript(b);

/** How much of the longer text a stretch of the shorter one covers. */
function textOverlapShare(given: string, shown: string): number {
  const [shorter = '', longer = ''] = [given, shown].map(withoutSpaces).sort((a, b) => a.length - b.length);
  if (!shorter) return 0;
  if (longer.includes(shorter)) return shorter.length / longer.length;
  const size = Math.min(shorter.length, 80);
  const step = Math.max(1, Math.floor(size / 4));
  for (let start = 0; start + size <= shorter.length; start += step) {
    if (longer.includes(shorter.slice(start, start + size))) return size / longer.length;
  }
  return 0;
}

/** True for a collapsed body, which shows only the end or a small part of its text. */
function isTruncatedVersion(given: string, shown: string): boolean {
  const [whole, part] = [withoutSpaces(given), withoutSpaces(shown)];
  if (!part || part.length >= 0.72 * whole.length) return false;
  return whole.endsWith(part) || part.length < 0.45 * whole.length;
}

/** Whether the text on screen is a translation of the given one. */
export function looksTranslated(givenText: string, shownText: string): boolean {
  const [given, shown] = [normalizeReadableLines(givenText), normalizeReadableLines(shownText)];
  if (!given || !shown || sameLetters(given, shown)) return false;
  if (scriptsDiffer(given, shown) && shown.length >= 4) return true;
  if (looksLatin(given) && looksNonLatin(shown)) return true;
  return (
    shown.length >= Math.min(0.18 * given.length, 48) &&
    !isTruncatedVersion(given, shown) &&
    textOverlapShare(given, shown) < 0.62
  );
}

/** The text to read aloud: the shown one, unless it is only a part of the given. */
export function chooseReadAloudText(givenText: string, shownText?: string | null): string {
  const [given, shown] = [normalizeReadableLines(givenText), normalizeReadableLines(shownText ?? '')];
  if (!given || !shown) return given || shown;
  if (sameLetters(given, shown) || looksTranslated(given, shown)) return shown;
  return !isTruncatedVersion(given, shown) && shown.length >= 0.9 * given.length ? shown : given;
}

/** Whether the browser is translating this page. */
export const isPageMachineTranslated = (): boolean =>
  typeof document !== 'undefined' && /\btranslated-(ltr|rtl)\b/.test(document.documentElement.className);

/** The text to copy or save: on a translated page also a translation that is shown only in part. */
export function chooseReadAloudTextForExport(givenText: string, shownText?: string | null): string {
  const [given, shown] = [normalizeReadableLines(givenText), normalizeReadableLines(shownText ?? '')];
  const isTranslation =
    isPageMachineTranslated() &&
    given &&
    !sameLetters(given, shown) &&
    shown.length >= Math.max(1, Math.min(0.22 * given.length, 64)) &&
    (looksTranslated(given, shown) || scriptsDiffer(given, shown));
  return isTranslation ? shown : chooseReadAloudText(given, shown);
}
