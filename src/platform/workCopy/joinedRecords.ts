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
function asSecondRecord(row: Row, mark = pickLocaleText(' (다른 브라우저)', ' (other browser)')): Row {
  const id = `${row.id}-${recordTime(row).toString(36)}`;
  const second: Row = { ...row, id };
  for (const name of ['title', 'topic', 'name']) {
    if (typeof row[name] !== 'string') continue;
    second[name] = row[name] + mark;
    break;
  }
  const inner = parsed(row.json);
  if (isPlainObject(inner))
    second.json = JSON.stringify(asSecondRecord({ ...inner, id: row.id, updatedAt: recordTime(row) }, mark));
  return second;
}

/** What the app itself makes in every new store differs only in its times. Of the bytes of a medium none ever changes. */
const contentOf = (row: unknown) =>
  JSON.stringify(row, (name, value) => {
    if (TIMES_OF_CHANGE.includes(name)) return undefined;
    return ArrayBuffer.isView(value) ? value.byteLength : parsed(value);
  });
const isSame = (a: unknown, b: unknown) => contentOf(a) === contentOf(b);

/** Some lists have records without ids: each is known by its content. */
const idOf = (row: Row): unknown => row.id ?? JSON.stringify(row);
const byId = (rows: readonly unknown[]) => new Map(rows.filter(isPlainObject).map((row) => [idOf(row), row]));

/** A status, a date or a number: nobody's words. */
const IS_CODE = /^[a-z\dTZ:._+-]*$/;

/** All that was written in a record, sentence by sentence. */
function sentencesOf(value: unknown, name = ''): string[] {
  if (name === 'id' || TIMES.includes(name)) return [];
  const inner = parsed(value);
  if (typeof inner === 'string')
    return inner.split(/(?<=[.!?>])\s*|\s*(?=<)|\n+/).filter((text) => !IS_CODE.test(text.trim()));
  if (typeof inner !== 'object' || inner === null || ArrayBuffer.isView(inner)) return [];
  return Object.entries(inner).flatMap(([key, each]) => sentencesOf(each, Array.isArray(inner) ? name : key));
}

const isTrashed = (row: Row | undefined) => Boolean(row?.deleted_at || row?.deletedAt);

/** Whoever has written on has no need of the text as it was. */
function holdsAllOf(record: Row, other: Row): boolean {
  const sentences = sentencesOf(record);
  const [known, text] = [new Set(sentences), sentences.join('\n')];
  return sentencesOf(other).every((sentence) => known.has(sentence) || text.includes(sentence));
}

/**
 * What is to be put among the `others`, each under its id or, without one, as another record. `before` is what both had
 * when they were the same. `mark` stands behind the title of what both have changed, and `isLater` says that all `own` is
 * newer, whatever the clocks said.
 */
export function recordsToAdd(
  own: readonly unknown[],
  others: readonly unknown[],
  before: readonly unknown[],
  { mark, isLater = false }: { mark?: string; isLater?: boolean } = {},
): Row[] {
  const [theirs, old] = [byId(others), byId(before)];
  return own.filter(isPlainObject).flatMap((row) => {
    const [twin, was] = [theirs.get(idOf(row)), old.get(idOf(row))];
    if (was && isSame(row, was)) return [];
    if (!twin) return [row];
    if (isSame(row, twin)) return [];
    // Two records that were counted alike.
    if (typeof row.id === 'number' && row.created_at !== twin.created_at) {
      const { id: _, ...record } = row;
      return others.some((other) => isPlainObject(other) && isSame({ ...other, id: row.id }, row)) ? [] : [record];
    }
    if (was && isSame(twin, was)) return [row];
    const isNewer = isLater || recordTime(row) > recordTime(twin);
    const [newer, older] = isNewer ? [row, twin] : [twin, row];
    const second = asSecondRecord(older, mark);
    // In the trash nobody sees it, unless that is where the same text was put.
    const isHeld = holdsAllOf(newer, older) && (isTrashed(older) || !isTrashed(newer) || holdsAllOf(older, newer));
    const isThere = theirs.has(second.id) || isHeld;
    return [...(isNewer ? [row] : []), ...(isThere ? [] : [second])];
  });
}

export interface SidesToJoin {
  own: readonly unknown[];
  others: readonly unknown[];
  /** What both had when they were the same. */
  before: readonly unknown[];
  /**
   * "newer": what the others lack was deleted there. "unsure": they may have gone back to an older state. "restored": they
   * are one, which the user wants back.
   */
  state: 'newer' | 'unsure' | 'restored';
  /** The ids of what was deleted for good, where a side knows them. */
  erased?: { here?: ReadonlySet<unknown>; there?: ReadonlySet<unknown> };
  /** Somebody has restored a backup there, of which the times of the records may not tell. */
  isFromBackup?: boolean;
}

/** Joins the records of two devices, which also have each other's deletions. */
export function joinRecords({ own, others, before, state, erased = {}, isFromBackup = false }: SidesToJoin) {
  const [ours, theirs] = [byId(own), byId(others)];
  const known = before.filter(isPlainObject);
  const isDeletedThere = (was: Row) => erased.there?.has(idOf(was)) ?? isTrashed(ours.get(idOf(was)));
  /** Then a record that is newer there may lack words of before, too: somebody has written on in the older state. */
  const hasGoneBack =
    state === 'restored' ||
    isFromBackup ||
    known.some((was) => {
      const twin = theirs.get(idOf(was));
      return twin ? recordTime(twin) < recordTime(was) : !isDeletedThere(was);
    });
  /** Whether the others have gone on from it. Else the record counts as one that they never had. */
  const isShared = (was: Row): boolean => {
    const [row, twin] = [ours.get(idOf(was)), theirs.get(idOf(was))];
    if (state === 'newer') return true;
    if (!twin) return state === 'unsure' && isDeletedThere(was);
    // An older state takes the place only of what it holds. Of a copy the times don't tell: the clock may have been slow.
    if (hasGoneBack && !holdsAllOf(twin, was)) return false;
    return recordTime(twin) >= recordTime(was) || (isTrashed(row) && !isTrashed(twin));
  };
  const shared = byId(known.filter(isShared));
  const mark =
    state === 'restored'
      ? pickLocaleText(' (이전 내용)', ' (earlier text)')
      : pickLocaleText(' (다른 기기)', ' (other device)');
  const put = recordsToAdd(own, others, [...shared.values()], { mark, isLater: state === 'restored' });
  // A side that has nothing at all has lost it.
  const isErased = (id: unknown) => !ours.has(id) && (erased.here ? erased.here.has(id) : ours.size > 0);
  const deleted = [...shared].filter(([id, was]) => isErased(id) && theirs.has(id) && isSame(theirs.get(id), was));
  return {
    put,
    deleted: new Set(deleted.map(([id]) => id)),
    /** Both have changed some record, which is there twice. */
    isDoubled: put.some((row) => !ours.has(idOf(row))),
  };
}

/** A stored value of both sides, and what it was before. Gives what is to be stored; undefined when the other one stays. */
export function joinedValue(own: unknown, other: unknown, before: unknown): unknown {
  if (other === undefined) return own;
  const [ownList, otherList, listBefore] = [own, other, before].map(parsed);
  // A list of texts, such as the chosen Bibles, is one choice.
  if (Array.isArray(ownList) && Array.isArray(otherList) && [...ownList, ...otherList].some(isPlainObject)) {
    const added = recordsToAdd(ownList, otherList, Array.isArray(listBefore) ? listBefore : []);
    if (!added.length) return undefined;
    const addedById = byId(added);
    const known = new Set(otherList.map((row) => Object(row).id));
    const list = [
      ...otherList.map((row) => addedById.get(Object(row).id ?? null) ?? row),
      ...added.filter((row) => row.id === undefined || !known.has(row.id)),
    ];
    return typeof own === 'string' ? JSON.stringify(list) : list;
  }
  if (typeof own !== 'string' && !isPlainObject(own)) return undefined;
  const isOnlyHere = before !== undefined && isSame(other, before);
  return isOnlyHere || recordTime(own) > recordTime(other) ? own : undefined;
}

/** The same for a setting, which may be a table of drafts by their sermons. */
export function joinedSetting(own: string, other: string | null, before: string | undefined): string | undefined {
  if (own === before) return undefined;
  // What a new browser begins with is no choice of the user's.
  if (other === null) return before !== undefined || recordTime(own) ? own : undefined;
  const [table, theirs, old] = [own, other, before].map(parsed);
  if (before === undefined || !isPlainObject(table) || !isPlainObject(theirs) || recordTime(table))
    return joinedValue(own, other, before) as string | undefined;
  const was = Object(old);
  const changed = Object.entries(table).filter(
    ([name, value]) => !isSame(value, was[name]) && (!(name in theirs) || isSame(theirs[name], was[name])),
  );
  return changed.length ? JSON.stringify({ ...theirs, ...Object.fromEntries(changed) }) : undefined;
}
