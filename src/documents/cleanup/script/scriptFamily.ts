export type ScriptFamily =
  'korean' | 'japanese' | 'cjk' | 'thai' | 'arabic' | 'hebrew' | 'cyrillic' | 'latin' | 'mixed';

/** Among equal shares the first wins. */
const LETTERS: readonly (readonly [ScriptFamily, RegExp])[] = [
  ['korean', /\p{Script=Hangul}+/gu],
  ['japanese', /[\p{Script=Hiragana}\p{Script=Katakana}]+/gu],
  ['cjk', /\p{Script=Han}+/gu],
  ['thai', /\p{Script=Thai}+/gu],
  ['arabic', /\p{Script=Arabic}+/gu],
  ['hebrew', /\p{Script=Hebrew}+/gu],
  ['cyrillic', /\p{Script=Cyrillic}+/gu],
  ['latin', /\p{Script=Latin}+/gu],
];
const LEAST_SHARE = 0.28;

// A list of every letter would be larger than the text itself.
const lengthOf = (text: string, pattern: RegExp): number => text.length - text.replace(pattern, '').length;

/** The script that dominates a text; "mixed" when none does. */
export function detectScriptFamily(text: string): ScriptFamily {
  const counts = LETTERS.map(([family, letters]) => ({ family, count: lengthOf(text, letters) }));
  const most = counts.reduce((best, one) => (one.count > best.count ? one : best));
  return most.count / text.replace(/\s+/g, '').length >= LEAST_SHARE ? most.family : 'mixed';
}

export const isUnspacedScript = (family: ScriptFamily): boolean =>
  family === 'cjk' || family === 'japanese' || family === 'thai';

/** @public */
export const isSpacedAlphabeticScript = (family: ScriptFamily): boolean =>
  family === 'latin' || family === 'cyrillic' || family === 'arabic' || family === 'hebrew';
