// A deck is a read-only value. These tell whether it really changed, and make the same change in another.

import { isPlainObject } from '../platform';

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
