export type OriginalLanguage = 'hebrew' | 'greek';

export interface StrongsEntry {
  /** Always as `parseStrongNumber` writes it. */
  readonly strong: string;
  readonly lang?: OriginalLanguage;
  /** May hold several forms; the first is the lemma. */
  readonly word?: string;
  readonly transliteration?: string;
  readonly morph?: string;
  readonly gloss?: string;
  readonly definition?: string;
  readonly refs?: readonly string[];
}

const FORMS = [
  /^<\s*W?(?<letter>[GH])\s*(?<digits>\d{1,5})\s*>$/i,
  /^W?(?<letter>[GH])\s*(?<digits>\d{1,5})$/i,
  /^(?<digits>\d{1,5})\s*(?<letter>[GH])$/i,
];

/** "G0026" for "g26", "<WG26>" or "26 G": the form of every key and stored row. */
export function parseStrongNumber(text: string | null | undefined): string | null {
  for (const form of FORMS) {
    const { letter, digits } = form.exec(text?.trim() ?? '')?.groups ?? {};
    if (letter && digits) return letter.toUpperCase() + String(Number(digits)).padStart(4, '0');
  }
  return null;
}

/** "G26" for "G0026". */
export const shortStrongNumber = (strong: string): string =>
  strong
    .trim()
    .toUpperCase()
    .replace(/^([GH])0+(?=\d)/, '$1');

/** @public */
export const normalizeTransliterationKey = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[^a-z0-9]/g, '');

export const pickPrimaryLemma = (word = ''): string => word.split(/[,·]/)[0]?.trim() || word.trim();
