// A deck is a read-only value. These keep its records free of empty fields, and tell whether one really changed.

import { isPlainObject } from '../platform';

export const clamp = (value: number, least: number, most: number): number => Math.min(most, Math.max(least, value));
export const roundTo = (value: number, decimals: number): number =>
  Math.round(value * 10 ** decimals) / 10 ** decimals + 0;

export const withoutUndefined = <Value extends object>(record: Value): Value =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as Value;

export const unlessEmpty = <Value extends object>(value: Value | undefined): Value | undefined =>
  value && Object.keys(value).length ? value : undefined;

/** Quick for decks, whose unchanged parts are the same objects. An undefined field counts as absent. */
export function isSameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  return Object.keys({ ...a, ...b }).every((key) => isSameValue(Reflect.get(a, key), Reflect.get(b, key)));
}

/** What changed from one record to another, made in a third as well. */
export function withChanges<Value>(value: Value, from: unknown, to: unknown): Value {
  if (isSameValue(from, to)) return value;
  if (!isPlainObject(value) || !isPlainObject(from) || !isPlainObject(to)) return to as Value;
  const names = Object.keys({ ...from, ...to });
  return {
    ...value,
    ...Object.fromEntries(names.map((name) => [name, withChanges(value[name], from[name], to[name])])),
  };
}

/** Answers as before while the arguments are the same objects. */
export function rememberLast<Given extends unknown[], Result>(compute: (...given: Given) => Result) {
  let last: { given: Given; result: Result } | undefined;
  return (...given: Given): Result => {
    if (!last?.given.every((value, at) => value === given[at])) last = { given, result: compute(...given) };
    return last.result;
  };
}
