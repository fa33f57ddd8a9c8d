// Two browsers worked on the same records without knowing of each other. Whatever one of them has added or changed since
// both were the same is kept; what both have changed is kept twice.
import { pickLocaleText } from '../language/appLocale';
import { isPlainObject } from '../values';

type Row = Record<string, unknown>;

const TIMES_OF_CHANGE = [
  ...['updated_at', 'updatedAt', 'last_modified', 'savedAt', 'saved_at', 'last_used'],
  ...['created_at', 'createdAt', 'import_date', 'at'],
];
const TIMES = [...TIMES_OF_CHANGE, 'deleted_at', 'deletedAt'];

const parsed = (value: unknown): unknown => {
  if (typeof value !== 'string' || !/^\s*[[{]/.test(value)) return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
};

/** When a record, or its JSON, was changed last, in milliseconds; 0 when it doesn't say. */
export function recordTime(value: unknown): number {
  const record = parsed(value);
  if (!isPlainObject(record)) return 0;
  const times = TIMES.map((name) => record[name]).map((time) =>
    typeof time === 'number' ? time : Date.parse(String(time ?? '')) || 0,
  );
  return Math.max(0, ...times);
}

/** The same at every try, so that a join that was cut off doesn't make two. */
function asSecondRecord(row: Row): Row {
  const id = `${row.id}-${recordTime(row).toString(36)}`;
  const mark = pickLocaleText(' (다른 브라우저)', ' (other browser)');
  const second: Row = { ...row, id };
  for (const name of ['title', 'topic', 'name']) {
    if (typeof row[name] !== 'string') continue;
    second[name] = row[name] + mark;
    break;
  }
  const inner = parsed(row.json);
  if (isPlainObject(inner))
    second.json = JSON.stringify(asSecondRecord({ ...inner, id: row.id, updatedAt: recordTime(row) }));
  return second;
}

/** What the app itself makes in every new store differs only in its times. */
const contentOf = (row: unknown) =>
  JSON.stringify(row, (name, value) => (TIMES_OF_CHANGE.includes(name) ? undefined : parsed(value)));
const isSame = (a: unknown, b: unknown) => contentOf(a) === contentOf(b);

/** What is to be put among the `others`, each under its id or, without one, as another record. */
export function recordsToAdd(own: readonly unknown[], others: readonly unknown[], since: number): Row[] {
  const byId = new Map(others.filter(isPlainObject).map((row) => [row.id, row]));
  return own.filter(isPlainObject).flatMap((row) => {
    const time = recordTime(row);
    const twin = byId.get(row.id);
    // Not touched here since both were the same. Without a time, only a missing one can be told.
    if (time ? time <= since : twin) return [];
    if (!twin) return [row];
    if (isSame(row, twin)) return [];
    // Two records that were counted alike.
    if (typeof row.id === 'number' && row.created_at !== twin.created_at) {
      const { id: _, ...record } = row;
      return others.some((other) => isPlainObject(other) && isSame({ ...other, id: row.id }, row)) ? [] : [record];
    }
    const twinTime = recordTime(twin);
    if (twinTime <= since) return [row];
    const [newer, older] = time > twinTime ? [row, twin] : [twin, row];
    const second = asSecondRecord(older);
    if (byId.has(second.id)) return newer === row ? [row] : [];
    return newer === row ? [row, second] : [second];
  });
}

/** A stored value of both sides. Gives what is to be stored; undefined when the other one stays. */
export function joinedValue(own: unknown, other: unknown, since: number): unknown {
  if (other === undefined) return own;
  const [ownList, otherList] = [parsed(own), parsed(other)];
  if (Array.isArray(ownList) && Array.isArray(otherList)) {
    const added = recordsToAdd(ownList, otherList, since);
    if (!added.length) return undefined;
    const byId = new Map(added.map((row) => [row.id, row]));
    const known = new Set(otherList.map((row) => Object(row).id));
    const list = [
      ...otherList.map((row) => byId.get(Object(row).id ?? null) ?? row),
      ...added.filter((row) => row.id === undefined || !known.has(row.id)),
    ];
    return typeof own === 'string' ? JSON.stringify(list) : list;
  }
  return recordTime(own) > Math.max(since, recordTime(other)) ? own : undefined;
}
