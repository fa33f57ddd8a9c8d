export const isPlainObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The JSON that a text holds; anything else comes back as it is. */
export function parseJsonLoose(value: unknown): unknown {
  if (typeof value !== 'string' || !/^\s*[[{]/.test(value)) return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

export function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** Makes typed words comparable: case and extra spaces don't count. */
export const normalizeLookupKey = (text: string): string => text.trim().toLowerCase().replace(/\s+/g, ' ');

/** For putting a text into a pattern. */
export const escapeRegExp = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

export const toNfc = (value: unknown): string => String(value ?? '').normalize('NFC');

/** How a text and what is typed to find it are compared: files of a Mac spell Hangul in single letters, and print has "God’s". */
export const searchForm = (text: unknown): string => toNfc(text).toLowerCase().replace(/[‘’]/g, "'");

/** Hebrew with its vowels, but without the signs for chanting. */
export const withoutCantillation = (text: string): string => text.replace(/[\u0591-\u05af\u05bd]/g, '');

/** Also true for Hangul written in single letters, as some systems store it. */
export const containsHangul = (text: string): boolean => /[\uAC00-\uD7A3\u1100-\u11FF\uA960-\uA97F]/.test(text);
