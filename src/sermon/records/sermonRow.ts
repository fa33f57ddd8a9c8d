import type { SermonRecord } from '../../api';
import { type Fields, isPlainObject, parseJsonLoose, textOf } from '../../platform';
import type { SqlParam, SqlRow, SqlWrite } from '../../storage';

/** One of the two tables of sermons: columns of its own, and `extra_json` for every other field. */
export interface SermonTable {
  name: 'sermons' | 'analysis_sermons';
  /** The values of the columns that only this table has. */
  write(record: Fields): Record<string, SqlParam>;
  read(row: SqlRow, extra: Fields): Fields;
}

/** What callers hang on a record in passing. A stored `restore` would take the sermon out of the trash at its next save. */
const NEVER_STORED = ['restore', 'content_preview', 'revision', '__workspace', 'extra_json'];

export const without = (fields: Fields, names: readonly string[]): Record<string, unknown> =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !names.includes(name)));

export const storableFields = (fields: Fields) => without(fields, NEVER_STORED);

export function readExtraFields(row: SqlRow): Fields {
  const extra = parseJsonLoose(row.extra_json);
  return isPlainObject(extra) ? storableFields(extra) : {};
}

function parseTags(text: unknown): unknown {
  try {
    return JSON.parse(textOf(text));
  } catch {
    return undefined;
  }
}

const textOrNull = (value: unknown) => (value == null ? null : textOf(value));

export const SERMONS: SermonTable = {
  name: 'sermons',
  write: ({ category, tags, bible_verses }) => ({
    category: textOrNull(category),
    // A text that is no JSON would not be read back.
    tags: typeof tags === 'string' && parseTags(tags) !== undefined ? tags : JSON.stringify(tags ?? ''),
    bible_verses: Array.isArray(bible_verses) ? JSON.stringify(bible_verses) : textOf(bible_verses),
  }),
  read: (row, extra) => ({
    category: row.category ?? extra.category ?? null,
    tags: parseTags(row.tags) ?? extra.tags ?? '',
    bible_verses: row.bible_verses ?? extra.bible_verses ?? '',
  }),
};

export const ANALYSIS_SERMONS: SermonTable = {
  name: 'analysis_sermons',
  write: (record) => ({
    source_manuscript: textOf(record.source_manuscript),
    classification: textOrNull(record.classification),
  }),
  read: (row, extra) => ({
    source_manuscript: textOf(row.source_manuscript ?? extra.source_manuscript),
    classification: row.classification ?? extra.classification ?? null,
  }),
};

export function readSermonRow(row: SqlRow, table = SERMONS): SermonRecord {
  const extra = readExtraFields(row);
  const text = (name: string, fallback = '') => textOf(row[name] ?? extra[name] ?? fallback);
  return {
    ...extra,
    ...table.read(row, extra),
    id: textOf(row.id),
    title: text('title'),
    topic: text('topic'),
    content: text('content'),
    status: text('status', 'draft'),
    created_at: textOf(row.created_at),
    updated_at: textOf(row.updated_at),
    deleted_at: textOf(row.deleted_at) || null,
  };
}

export function sermonRowValues(record: Fields, table = SERMONS): Record<string, SqlParam> {
  const columns = {
    id: textOf(record.id),
    title: textOf(record.title),
    topic: textOf(record.topic),
    content: textOf(record.content),
    status: textOf(record.status ?? 'draft'),
    ...table.write(record),
    created_at: textOf(record.created_at),
    updated_at: textOf(record.updated_at),
    deleted_at: textOf(record.deleted_at) || null,
  };
  return { ...columns, extra_json: JSON.stringify(without(storableFields(record), Object.keys(columns))) };
}

export function replaceRowStatement(record: Fields, table = SERMONS): Required<SqlWrite> {
  const values = sermonRowValues(record, table);
  const columns = Object.keys(values);
  return {
    sql: `INSERT OR REPLACE INTO ${table.name} (${columns}) VALUES (${columns.map(() => '?')})`,
    params: Object.values(values),
  };
}

/**
 * The input laid over the stored record. Only a missing field keeps its stored value; an empty text clears it. When a
 * sermon was created can be said once.
 */
export function mergeForSave(stored: SermonRecord | null, input: Fields, id: string, now: string): Fields {
  const isGiven = ([name, value]: [string, unknown]) =>
    value !== undefined &&
    (value !== null || !['title', 'topic', 'content', 'source_manuscript', 'status'].includes(name));
  const given = Object.fromEntries(Object.entries(input).filter(isGiven));
  return {
    ...stored,
    ...given,
    id,
    created_at: stored?.created_at || textOf(input.created_at) || now,
    updated_at: now,
    deleted_at: null,
  };
}
