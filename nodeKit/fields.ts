/** Reads one value of outside data, or throws. */
export type Reader<T> = (value: unknown) => T;
type Fields = Record<string, Reader<unknown>>;
type Values<F extends Fields> = { [Name in keyof F]: ReturnType<F[Name]> };

export const text: Reader<string> = (value) => {
  if (typeof value !== 'string') throw new Error('expected a text');
  return value;
};

export const textLike =
  (pattern: RegExp): Reader<string> =>
  (value) => {
    if (!pattern.test(text(value))) throw new Error('expected another text');
    return text(value);
  };

export const flag: Reader<boolean> = (value) => {
  if (typeof value !== 'boolean') throw new Error('expected true or false');
  return value;
};

export const wholeNumber =
  (least: number, most: number): Reader<number> =>
  (value) => {
    if (typeof value !== 'number' || !Number.isInteger(value) || value < least || value > most)
      throw new Error(`expected a whole number from ${least} to ${most}`);
    return value;
  };

export const listOf =
  <T>(read: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) throw new Error('expected a list');
    return value.map(read);
  };

export const oneOf =
  <T extends string>(...values: readonly T[]): Reader<T> =>
  (value) => {
    const found = values.find((known) => known === value);
    if (found === undefined) throw new Error(`expected one of ${values.join(', ')}`);
    return found;
  };

export const orNull =
  <T>(read: Reader<T>): Reader<T | null> =>
  (value) =>
    value === null || value === undefined ? null : read(value);

export const base64: Reader<Buffer> = (value) => {
  const bytes = Buffer.from(text(value), 'base64');
  // Node skips what isn't Base64; a file that lost a part must not look saved.
  if (bytes.length !== Math.floor((text(value).replace(/=+$/, '').length * 3) / 4)) throw new Error('expected Base64');
  return bytes;
};

/** Reads exactly these fields; unknown ones are refused. */
export function readFields<F extends Fields>(fields: F, value: unknown): Values<F> {
  const given = typeof value === 'object' && value !== null ? Object.entries(value) : [];
  const unknown = given.find(([name]) => !Object.hasOwn(fields, name));
  if (unknown) throw new Error(`unknown field ${unknown[0]}`);
  const byName = new Map(given);
  const read = Object.entries(fields).map(([name, reader]) => {
    try {
      return [name, reader(byName.get(name))];
    } catch (error) {
      throw new Error(`${name}: ${error instanceof Error ? error.message : error}`);
    }
  });
  return Object.fromEntries(read) as Values<F>;
}
