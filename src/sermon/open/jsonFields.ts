// Fields that may be stored as JSON text, also twice over. Whatever can't be read is empty.
import { isPlainObject } from '../../platform';
import type { SermonMainPoint } from '../outline';
import type { Fields } from '../records/sermonRow';
import type { LooseSermon } from '../text';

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

export const readEvents = (sermon: LooseSermon): Fields => parseNestedJsonObject(sermon.events) ?? {};

export const EMPTY_MAIN_POINT: SermonMainPoint = { point: '', sub_points: [], illustration: '', main_content: '' };

/** With their pictures. */
export const readMainPoints = (sermon: LooseSermon): SermonMainPoint[] =>
  [readJsonField(sermon.body)].flat().map((point) => (isPlainObject(point) ? point : EMPTY_MAIN_POINT));
