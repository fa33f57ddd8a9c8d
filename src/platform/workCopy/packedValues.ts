// Whatever a record database can hold, as JSON: what JSON lacks is written as { $: kind, v: content }.

export type Binary = Uint8Array<ArrayBuffer> | Blob;

const tagged = ($: string, v?: unknown) => ({ $, v });

/** `keep` takes bytes and gives what stands for them in the JSON. */
export function pack(value: unknown, keep: (bytes: Binary) => unknown): unknown {
  const inner = (part: unknown) => pack(part, keep);
  if (value === undefined) return tagged('undefined');
  if (typeof value === 'bigint') return tagged('bigint', String(value));
  if (typeof value === 'number' && !Number.isFinite(value)) return tagged('number', String(value));
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return Array.from(value, inner);
  if (value instanceof Date) return tagged('Date', inner(value.getTime()));
  if (value instanceof Map) return tagged('Map', inner([...value]));
  if (value instanceof Set) return tagged('Set', inner([...value]));
  if (value instanceof File) return tagged('File', [keep(value), value.type, value.name, value.lastModified]);
  if (value instanceof Blob) return tagged('Blob', [keep(value), value.type]);
  if (value instanceof ArrayBuffer) return tagged('ArrayBuffer', keep(new Uint8Array(value)));
  if (ArrayBuffer.isView(value)) {
    const bytes = new Uint8Array(value.buffer as ArrayBuffer, value.byteOffset, value.byteLength);
    return tagged('view', [keep(bytes), value.constructor.name]);
  }
  // Keys and handles of the browser have no fields of their own, so nothing of them gets out.
  const fields = Object.entries(value).map(([name, part]) => [name, inner(part)]);
  return Object.hasOwn(value, '$') ? tagged('Object', fields) : Object.fromEntries(fields);
}

const VIEWS: Record<string, new (buffer: ArrayBuffer) => unknown> = {
  Uint8Array,
  Uint8ClampedArray,
  Uint16Array,
  Uint32Array,
  BigUint64Array,
  Float32Array,
  Float64Array,
  Int8Array,
  Int16Array,
  Int32Array,
  BigInt64Array,
  DataView,
};

/** `fetch` gives the bytes for what `keep` has answered. */
export function unpack(json: unknown, fetch: (kept: never) => ArrayBuffer): unknown {
  const inner = (part: unknown) => unpack(part, fetch);
  const fromFields = (fields: [string, unknown][]) =>
    Object.fromEntries(fields.map(([name, part]) => [name, inner(part)]));
  if (typeof json !== 'object' || json === null) return json;
  if (Array.isArray(json)) return json.map(inner);
  if (!('$' in json)) return fromFields(Object.entries(json));
  const v = (json as { v?: unknown }).v as never;
  switch (json.$) {
    case 'bigint':
      return BigInt(v);
    case 'number':
      return Number(v);
    case 'Date':
      return new Date(inner(v) as number);
    case 'Map':
      return new Map(inner(v) as [unknown, unknown][]);
    case 'Set':
      return new Set(inner(v) as unknown[]);
    case 'File':
      return new File([fetch(v[0])], v[2], { type: v[1], lastModified: v[3] });
    case 'Blob':
      return new Blob([fetch(v[0])], { type: v[1] });
    case 'ArrayBuffer':
      return fetch(v);
    case 'view':
      return new (VIEWS[v[1]] ?? Uint8Array)(fetch(v[0]));
    case 'Object':
      return fromFields(v);
    default:
      return undefined;
  }
}

export const entryName = (store: string, key: IDBValidKey): string =>
  JSON.stringify([store, pack(key, (bytes) => [...(bytes as Uint8Array)])]);

export const isPictureKey = (key: string): boolean => key.startsWith('record-picture://');
const PICTURE = /record-picture:\/\/[\w./+-]*?\/[\da-f]{64}/g;

/** The pictures that a list names: each lies beside it under that key. */
export const picturesNamedIn = (value: unknown): string[] =>
  Array.isArray(value) ? (JSON.stringify(value).match(PICTURE) ?? []) : [];

export const placeOfEntry = (name: string) =>
  unpack(JSON.parse(name), (bytes: number[]) => Uint8Array.from(bytes).buffer) as [store: string, key: IDBValidKey];

/**
 * Blocks of files and pictures of lists never change under their key, and go when no file or list refers to them. Gives
 * what is whole together or worth nothing: a picture, or the blocks [file, stamp, number] that changed since the file was
 * stored, since pages of two states make no database. Null for every other value.
 */
export function partGroup(name: string): string | null {
  const [store, key] = placeOfEntry(name);
  if (store === 'blocks') return entryName(store, (key as IDBValidKey[]).slice(0, -1));
  return isPictureKey(String(key)) ? name : null;
}

/** True for the entry under this key and those that go with it, such as its checksum: their keys go on after a space. */
export const goesWith = (name: string, entry: string): boolean =>
  name === entry || (entry.endsWith('"]') && name.startsWith(`${entry.slice(0, -2)} `));
