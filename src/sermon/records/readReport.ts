// Reads a report of any shape: older ones, and answers in which a list came as a text.
import { type Fields, isPlainObject, trimmedTextOf } from '../../platform';
import { readJsonList } from '../text/jsonFields';

/** Any value as words: lists and records line by line. */
export function readText(value: unknown): string {
  if (Array.isArray(value)) return value.map(readText).filter(Boolean).join('\n');
  return isPlainObject(value) ? readText(Object.values(value)) : trimmedTextOf(value);
}

export const readTexts = (value: unknown): string[] =>
  (Array.isArray(value) ? value : [value]).map(readText).filter(Boolean);

export const readScore = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) ? value : null;

export const readItems = (value: unknown): Fields[] => readJsonList(value).filter(isPlainObject);

/** By a number that some items lack; they come last, in their order. */
export const inOrderOf = (key: string, items: readonly Fields[]): Fields[] => {
  const placeOf = (item: Fields) => (Number.isFinite(item[key]) ? Number(item[key]) : 99);
  return items.toSorted((a, b) => placeOf(a) - placeOf(b));
};
