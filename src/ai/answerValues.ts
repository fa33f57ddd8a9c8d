import { isPlainObject } from '../platform';
import type { AnswerFields } from './aiJson';

/** A text. Models also give it as a list of paragraphs, as an object of them or as a number. */
export function textOf(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'number') return String(value);
  if (typeof value !== 'object' || !value) return '';
  return Object.values(value).map(textOf).filter(Boolean).join('\n\n');
}

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
export const fieldsOf = (value: unknown): AnswerFields => (isPlainObject(value) ? value : {});
export const objectsOf = (value: unknown): AnswerFields[] => listOf(value).filter(isPlainObject);

/** A single text counts as a list of one. */
export const textsOf = (value: unknown): string[] =>
  (Array.isArray(value) ? value : [value]).map((item) => textOf(item).trim()).filter(Boolean);

/** These fields of an object, each as a text. */
export const textFields = <Key extends string>(fields: AnswerFields, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, textOf(fields[key])])) as Record<Key, string>;

export const trimmedLength = (value: unknown): number => textOf(value).trim().length;
