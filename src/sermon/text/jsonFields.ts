// Fields that may be stored as JSON text, also twice over. Whatever can't be read is empty.
import { type Fields, isPlainObject } from '../../platform';

export function readJsonField(value: unknown): unknown[] | Fields {
  if (Array.isArray(value) || isPlainObject(value)) return value;
  if (typeof value !== 'string') return [];
  try {
    return readJsonField(JSON.parse(value));
  } catch {
    return [];
  }
}

export function readJsonList(value: unknown): unknown[] {
  const read = readJsonField(value);
  return Array.isArray(read) ? read : [];
}

export function parseNestedJsonObject(value: unknown): Fields | null {
  const read = readJsonField(value);
  return isPlainObject(read) ? read : null;
}

export const readEvents = (sermon: Fields): Fields => parseNestedJsonObject(sermon.events) ?? {};

export const EMPTY_MAIN_POINT: Fields = { point: '', sub_points: [], illustration: '', main_content: '' };

/** With their pictures. */
export const readMainPoints = (sermon: Fields): Fields[] =>
  [readJsonField(sermon.body)].flat().map((point) => (isPlainObject(point) ? point : EMPTY_MAIN_POINT));
