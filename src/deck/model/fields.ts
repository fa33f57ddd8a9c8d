// Readers for stored decks. Each checks one field and answers `undefined` for what it can't use.
import { fieldsOf } from '../../platform';

export const clamp = (value: number, least = 0, most = 1): number => Math.min(most, Math.max(least, value));
export const roundTo = (value: number, decimals: number): number =>
  Math.round(value * 10 ** decimals) / 10 ** decimals + 0;

export const entriesOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
export const coercedText = (value: unknown): string =>
  typeof value === 'object' && value ? JSON.stringify(value) : String(value ?? '');
export const textIf = (value: unknown, pattern = /^/): string | undefined =>
  typeof value === 'string' && pattern.test(value) ? value : undefined;
export const flagIf = (value: unknown): boolean | undefined => (typeof value === 'boolean' ? value : undefined);
export const trueIf = (value: unknown): true | undefined => value === true || undefined;
export const finiteIf = (value: unknown): number | undefined =>
  typeof value === 'number' && Number.isFinite(value) ? value : undefined;
export const hashIf = (value: unknown): string | undefined => textIf(value, /^[0-9a-f]{8}$/i)?.toLowerCase();

export const oneOf = <const Choice>(value: unknown, choices: readonly Choice[]): Choice | undefined =>
  choices.find((choice) => choice === value);

export function clampedIf(value: unknown, least: number, most: number): number | undefined {
  const number = finiteIf(value);
  return number === undefined ? undefined : clamp(number, least, most);
}

/** The record without its undefined fields. */
export const present = <Record extends object>(record: Record): Record =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Record;

export const unlessEmpty = <Value extends object>(value: Value | undefined): Value | undefined =>
  value && Object.keys(value).length ? value : undefined;

/** The entries of a stored map that `read` can use. */
export const readMap = <Value>(
  map: unknown,
  read: (value: unknown, key: string) => Value | undefined | null | false,
): Record<string, Value> =>
  Object.fromEntries(
    Object.entries(fieldsOf(map)).flatMap(([key, stored]) => {
      const value = read(stored, key);
      return value ? [[key, value]] : [];
    }),
  );

/** Ids and keys come from stored data, so "constructor" must find nothing. */
export const ownEntry = <Value>(map: Readonly<Record<string, Value>> | undefined, key: string): Value | undefined =>
  map && Object.hasOwn(map, key) ? map[key] : undefined;

/** Over UTF-16 units, not bytes: stored anchors, notes hashes and traces depend on that. */
export function fnv1a32Hex(text: string): string {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return (hash >>> 0).toString(16).padStart(8, '0');
}
