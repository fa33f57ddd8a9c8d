/**
 * What binds a user's edit to the verse it was made for. Stored and synchronised records depend on the exact form of
 * keys, fingerprints and patches: it never changes.
 */

/** The spacing of one verse, for one base text. */
export interface SpacingPatch {
  /** Of the base text, with its own spaces. */
  fingerprint: string;
  /** How many letters it has. */
  length: number;
  /** Every gap between letters that isn't empty, in order; gap 0 stands before the first letter. */
  edits: { at: number; ws: string }[];
}

export type VerseTextCheck = { ok: true } | { ok: false; reason: 'empty' | 'too-long' | 'bad-char' };

export const MAX_TEXT_EDIT_LEN = 2000;

export const normalizeVersionCode = (code: unknown): string =>
  String(code ?? '')
    .trim()
    .toLowerCase();

export const verseKey = (versionCode: unknown, book: string, chapter: number, verse: number): string =>
  [normalizeVersionCode(versionCode), book, chapter, verse].join('|');

const utf8 = new TextEncoder();
// Kept between calls: a Bible has 31,102 verses, and making room for each takes longer than hashing it.
let bytes = new Uint8Array(4096);

/** FNV-1a over 64 bits, in four parts of 16: BigInt takes several times as long. */
export function fnv1a64Hex(text: string): string {
  if (text.length * 3 > bytes.length) bytes = new Uint8Array(text.length * 3);
  const { written } = utf8.encodeInto(text, bytes);
  let [a, b, c, d] = [0x2325, 0x8422, 0x9ce4, 0xcbf2];
  for (let index = 0; index < written; index++) {
    // Times the prime, 2^40 + 0x1b3, from the lowest part up.
    const low = a ^ (bytes[index] ?? 0);
    const first = low * 0x1b3;
    const second = b * 0x1b3 + (first >>> 16);
    const third = c * 0x1b3 + low * 0x100 + (second >>> 16);
    d = (d * 0x1b3 + b * 0x100 + (third >>> 16)) & 0xffff;
    a = first & 0xffff;
    b = second & 0xffff;
    c = third & 0xffff;
  }
  return [d, c, b, a].map((part) => part.toString(16).padStart(4, '0')).join('');
}

export const stripAllWhitespace = (text: string): string => text.replace(/\s+/g, '');
export const letterFingerprint = (text: string): string => fnv1a64Hex(stripAllWhitespace(text));
export const sameLettersIgnoringWhitespace = (a: string, b: string): boolean =>
  stripAllWhitespace(a) === stripAllWhitespace(b);

export interface LettersAndGaps {
  letters: string[];
  /** The white space before each letter and after the last: one more than there are letters. */
  gaps: string[];
}

export function splitLettersAndGaps(text: string): LettersAndGaps {
  const letters: string[] = [];
  const gaps: string[] = [];
  let gap = '';
  for (const character of text) {
    if (/\s/.test(character)) {
      gap += character;
    } else {
      letters.push(character);
      gaps.push(gap);
      gap = '';
    }
  }
  return { letters, gaps: [...gaps, gap] };
}

/** True where a space would tear a mark from its letter, such as a Hebrew vowel point. */
export const isJoinedGap = (letters: readonly string[], index: number): boolean =>
  letters[index - 1] === '\u200D' || /^(?:\p{M}|\u200D)/u.test(letters[index] ?? '');

/** Null when more than the spacing differs, or a space tears a letter apart. */
export function buildSpacingPatch(baseText: string, respaced: string): SpacingPatch | null {
  if (!sameLettersIgnoringWhitespace(baseText, respaced)) return null;
  const { letters, gaps } = splitLettersAndGaps(respaced);
  const edits = gaps.map((ws, at) => ({ at, ws })).filter(({ ws }) => ws);
  if (edits.some(({ at }) => isJoinedGap(letters, at))) return null;
  return { fingerprint: fnv1a64Hex(baseText), length: letters.length, edits };
}

/** The respaced text; null when the patch was made for another text or isn't sound. */
export function applySpacingPatch(baseText: string, patch: SpacingPatch | null | undefined): string | null {
  if (!patch || !Array.isArray(patch.edits) || fnv1a64Hex(baseText) !== patch.fingerprint) return null;
  const { letters } = splitLettersAndGaps(baseText);
  if (letters.length !== patch.length) return null;
  const gaps = new Map<number, string>();
  let last = -1;
  for (const edit of patch.edits) {
    const { at, ws } = edit ?? {};
    const isSound = Number.isInteger(at) && at > last && at <= letters.length && /^\s+$/.test(ws);
    if (!isSound || isJoinedGap(letters, at)) return null;
    gaps.set(at, ws);
    last = at;
  }
  return [...letters, ''].map((letter, index) => (gaps.get(index) ?? '') + letter).join('');
}

// Control characters, marks that can't be seen, and white space that breaks the line.
const BAD_CHARACTER =
  /[\p{Cc}\p{Cs}\u061C\u200B\u200E\u200F\u202A-\u202E\u2060\u2066-\u2069\uFDD0-\uFDEF\uFFFE\uFFFF]|(?![ \u00A0\u3000])\s/u;

/** Checks what the user wrote in place of a verse. */
export function validateVerseTextEdit(value: unknown): VerseTextCheck {
  if (typeof value !== 'string' || !value.trim()) return { ok: false, reason: 'empty' };
  if (value.length > MAX_TEXT_EDIT_LEN) return { ok: false, reason: 'too-long' };
  return BAD_CHARACTER.test(value) ? { ok: false, reason: 'bad-char' } : { ok: true };
}
