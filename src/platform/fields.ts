// Reading records whose fields come in any shape: answers of an AI, files of earlier releases.
import { collapseSpaces } from './language/texts';
import { isPlainObject, parseJsonLoose, toNfc } from './values';

/** The fields of a record of any release: each may be missing, or of another kind. */
export type Fields = Readonly<Record<string, unknown>>;

/** A text, number or boolean as text; empty for anything else. */
export const textOf = (value: unknown): string =>
  ['string', 'number', 'boolean'].includes(typeof value) ? String(value) : '';

export const trimmedTextOf = (value: unknown): string => textOf(value).trim();

/** An object; one without fields for anything else. */
export const fieldsOf = (value: unknown): Record<string, unknown> => (isPlainObject(value) ? value : {});

/** A list, or the list that a JSON text holds; empty for anything else. */
export function listOf(value: unknown): unknown[] {
  const parsed = parseJsonLoose(value);
  return Array.isArray(parsed) ? parsed : [];
}

/** Undefined for what is neither a list nor a text. */
export function toStringList(value: unknown): string[] | undefined {
  const items = typeof value === 'string' ? [value] : value;
  return Array.isArray(items) ? items.map(trimmedTextOf).filter(Boolean) : undefined;
}

/** Empty for what JSON can't hold. */
export function safeJsonStringify(value: unknown): string {
  try {
    return JSON.stringify(value) ?? '';
  } catch {
    return '';
  }
}

/** Spaces and the way in which Unicode composes a letter don't count. */
export function containsNormalizedText(text: string, part: unknown): boolean {
  const wanted = typeof part === 'string' ? collapseSpaces(toNfc(part)) : '';
  return wanted !== '' && collapseSpaces(toNfc(text)).includes(wanted);
}

type Changing = Record<string, unknown>;

/** Mends one field in place, or removes it when it can't be read. An absent field stays absent. */
const fieldMender = (read: (value: unknown) => unknown) => (object: Changing, key: string) => {
  const value = key in object ? read(object[key]) : undefined;
  if (value === undefined) delete object[key];
  else object[key] = value;
};

export const stringField = fieldMender((value) => (typeof value === 'string' ? value : undefined));
export const stringListField = fieldMender(toStringList);
export const objectListField = fieldMender((value) => (Array.isArray(value) ? value.filter(isPlainObject) : undefined));

/** A whole number from 0 to 100. */
export const clampScoreField = fieldMender((value) => {
  const score = typeof value === 'string' && value.trim() ? Number(value) : value;
  if (typeof score !== 'number' || !Number.isFinite(score)) return undefined;
  return Math.min(100, Math.max(0, Math.round(score)));
});

/** Changes a copy of the record that a field holds. */
export function patchObjectField(object: Changing, key: string, change: (copy: Changing) => void): void {
  const value = object[key];
  if (!isPlainObject(value)) return;
  const copy = { ...value };
  change(copy);
  object[key] = copy;
}
