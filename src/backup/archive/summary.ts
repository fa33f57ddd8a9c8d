import { isPlainObject, settingKind } from '../../platform';
import { parsedJson, type SettingValues } from './content';

const COUNTS = [
  'sermons',
  'analysisSermons',
  'ideas',
  'libraryDocs',
  'researchRecords',
  'illustrations',
  'images',
  'drafts',
  'bibleEdits',
  'others',
] as const;

/** What a backup or a device holds. `unknown`: some of it could not be counted. */
export type BackupContentSummary = { v: 1; unknown: boolean } & Record<(typeof COUNTS)[number], number>;

export interface CountedContent {
  /** Dumps by database. */
  sqlite: unknown;
  /** Lists by store; only their lengths are read. */
  stores: unknown;
  /** Undo markers aren't among them. */
  bibleEdits: readonly unknown[];
  local: SettingValues;
  books: number;
}

function piecesOfWork([key, text]: [string, string]): number {
  if (settingKind(key) !== 'work' || !text) return 0;
  const value = parsedJson(text);
  return Array.isArray(value) ? value.length : 1;
}

export const total = (numbers: number[]): number => numbers.reduce((a, b) => a + b, 0);

export function summarizeContent({ sqlite, stores, bibleEdits, local, books }: CountedContent): BackupContentSummary {
  let unknown = !sqlite || !stores;
  const checked = <T>(value: unknown, fits: (value: unknown) => value is T, none: T): T => {
    if (fits(value)) return value;
    unknown ||= value !== null && value !== undefined;
    return none;
  };
  const list = (value: unknown) => checked<unknown[]>(value, Array.isArray, []);
  const record = (value: unknown) => checked<Record<string, unknown>>(value, isPlainObject, {});
  const stored = (label: string) => list(record(stores)[label]).length;
  // What lies in the trash is kept too: a device with nothing else isn't empty.
  let trashed = 0;
  const living = (database: string, table: string) => {
    const rows = list(record(record(sqlite)[database])[table]).filter(
      (row): row is Record<string, unknown> => record(row) === row,
    );
    const left = rows.filter(({ deleted_at: deleted }) => !(typeof deleted === 'string' && deleted.trim())).length;
    trashed += rows.length - left;
    return left;
  };
  const counts = {
    sermons: living('sermons', 'sermons'),
    analysisSermons: living('sermons', 'analysis_sermons'),
    ideas: living('idea-bank', 'items'),
    libraryDocs: living('library', 'imported_documents') + books,
    researchRecords: stored('research-records'),
    illustrations: stored('illustrations'),
    images: stored('generated-images'),
    drafts: stored('ostrel-drafts') + stored('pellisand-drafts'),
    bibleEdits: total(bibleEdits.map((edits) => list(edits).length)),
    others: total(Object.entries(local).map(piecesOfWork)) + trashed,
  };
  return { v: 1, ...counts, unknown };
}

export function normalizeBackupSummary(value: unknown): BackupContentSummary | null {
  if (!isPlainObject(value) || value.v !== 1 || typeof value.unknown !== 'boolean') return null;
  const given: Record<string, unknown> = { others: 0, ...value };
  if (!COUNTS.every((name) => Number.isSafeInteger(given[name]) && Number(given[name]) >= 0)) return null;
  const counts = Object.fromEntries(COUNTS.map((name) => [name, given[name]]));
  return { v: 1, ...counts, unknown: value.unknown } as BackupContentSummary;
}

/** Everything that is neither a sermon nor the analysis of one. */
export const countOthers = ({ v, unknown, sermons, analysisSermons, ...others }: BackupContentSummary): number =>
  total(Object.values(others));

export function isBackupSummaryEmpty(value: unknown): boolean {
  const summary = normalizeBackupSummary(value);
  return summary !== null && !summary.unknown && COUNTS.every((name) => summary[name] === 0);
}
