import { isPlainObject, listOf } from '../platform';
import type { AnswerFields } from './aiJson';

/** A text. Models also give it as a list of paragraphs, as an object of them or as a number. */
export function proseOf(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'number') return String(value);
  if (typeof value !== 'object' || !value) return '';
  return Object.values(value).map(proseOf).filter(Boolean).join('\n\n');
}

export const objectsOf = (value: unknown): AnswerFields[] => listOf(value).filter(isPlainObject);

/** A single text counts as a list of one. */
export const textsOf = (value: unknown): string[] =>
  (Array.isArray(value) ? value : [value]).map((item) => proseOf(item).trim()).filter(Boolean);

/** These fields of an object, each as a text. */
export const textFields = <Key extends string>(fields: AnswerFields, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, proseOf(fields[key])])) as Record<Key, string>;
