// What a backup holds. docs/formats.md tells how it lies in the file.
import { isPlainObject, parseDateValue } from '../../platform';
import type { OwnTables, ResourceRecord, TableRows } from '../../storage';

export const ARCHIVE_KIND = 'halvenmoor-mobile-backup';
export const MOST_ARCHIVE_BYTES = 256 * 1024 * 1024;
export const MOST_ARCHIVE_ENTRIES = 10_000;

export const BACKUP_DOMAIN_DATABASES = ['sermons', 'idea-bank', 'library', 'catalog'] as const;
export const BACKUP_RECORD_STORES = [
  'research-records',
  'illustrations',
  'generated-images',
  'ostrel-drafts',
  'pellisand-drafts',
] as const;
export type StoreLabel = (typeof BACKUP_RECORD_STORES)[number];

/** The three lists of verse edits, by the name of their entry. */
export const BIBLE_EDIT_LISTS = ['bible-overrides', 'bible-text-edits', 'bible-edit-tombs'] as const;
export type BibleEditList = (typeof BIBLE_EDIT_LISTS)[number];

export type Bytes = Uint8Array<ArrayBuffer>;
export type Row = Record<string, unknown>;
export type SettingValues = Record<string, string>;

/** Kinds that are left out whole when the backup would be too large. */
export const BULKY_KINDS = ['pdfOriginals', 'generatedImages', 'ideaMedia', 'dictionaryImages'] as const;
export const LEFT_OUT_KINDS = [
  ...BULKY_KINDS,
  'importedModules',
  'olderModules',
  'books',
  'vaultBooks',
  'registryModules',
  'phoneMedia',
  'unsavedInput',
] as const;

/** How many of each kind are on the device and not in the backup. */
export type LeftOutOfBackup = Partial<Record<(typeof LEFT_OUT_KINDS)[number], number>> & {
  /** When the newest of the generated pictures that are left out was made. */
  generatedUntil?: string;
  /** References of dictionary pictures whose file was gone. */
  lostPictures?: string[];
  /** The sermons whose slides the disk has damaged. What is left of those is in the backup. */
  damagedSlides?: { id: string; title: string }[];
};

export function readLeftOut(value: unknown): LeftOutOfBackup {
  const given = isPlainObject(value) ? value : {};
  const leftOut: LeftOutOfBackup = {};
  for (const kind of LEFT_OUT_KINDS) if (Number(given[kind]) > 0) leftOut[kind] = Math.round(Number(given[kind]));
  if (leftOut.generatedImages && parseDateValue(given.generatedUntil))
    leftOut.generatedUntil = String(given.generatedUntil);
  if (Array.isArray(given.lostPictures) && given.lostPictures.length)
    leftOut.lostPictures = given.lostPictures.map(String);
  const damagedSlides = rowsOf(given.damagedSlides).map(({ id, title }) => ({ id: String(id), title: String(title) }));
  if (damagedSlides.length) leftOut.damagedSlides = damagedSlides;
  return leftOut;
}

export interface ModuleEntry {
  path: string;
  code: string;
  bytes: number;
  record: ResourceRecord;
  report: Row | null;
  trashed?: boolean;
  /** The languages for which it is the Strong's dictionary, each with the name of its source file. */
  strongs?: Record<string, string>;
}

export interface Extras {
  settings: SettingValues;
  tables: OwnTables;
}

/** What the page has read for the worker. Whatever is large is handed over without a copy. */
export interface Gathered {
  /** Whole SQLite files. */
  databases: Record<string, Uint8Array>;
  /** Each record as JSON, generated pictures newest first; null for a list that is left out. */
  stores: Record<string, Blob[] | null>;
  /** When each generated picture of the device was made, newest first. */
  pictureTimes: string[];
  dictionaryImages: { reference: string; path: string; file: Blob }[];
  local: SettingValues;
  extras: Extras;
  bibleEdits: Record<BibleEditList, unknown[]>;
  modules: { entry: ModuleEntry; file: Blob }[];
  books: { id: string; rows: Blob; original: Blob | null }[];
  leftOut: LeftOutOfBackup;
}

export interface LegacySermons {
  sermons: Row[];
  categories: Row[];
}

/** The content of a backup on its way back. What is absent or null stays on the device as it is. */
export interface RestorePayload {
  sqlite: Row;
  stores: Row;
  local: SettingValues;
  leftOut: LeftOutOfBackup;
  extras?: Extras;
  dictionaryImages?: Map<string, Blob>;
  bibleEdits?: Partial<Record<BibleEditList, unknown>>;
  importedModules?: { entry: ModuleEntry; bytes: Uint8Array }[];
  books?: { id: string; rows: TableRows; original: Blob | null }[];
  legacySermons?: LegacySermons;
  legacyAnalysis?: LegacySermons;
  /** The device sync would take the restored state to the user's other devices, so what was written since stays. */
  keepsLater?: boolean;
}

export const rowsOf = (value: unknown): Row[] => (Array.isArray(value) ? value.filter(isPlainObject) : []);

/** Undefined for what is no JSON. */
export function parsedJson(text: unknown): unknown {
  try {
    return JSON.parse(String(text));
  } catch {
    return undefined;
  }
}

/** The pictures that dictionary studies show, each once. */
export function collectDictionaryImageRefs(records: unknown): string[] {
  const named = rowsOf(records)
    .filter(({ type }) => type === 'dictionary')
    .flatMap(({ visual_image, visual_images_history: history }) => {
      const earlier = typeof history === 'string' ? parsedJson(history) : history;
      return [visual_image, ...(Array.isArray(earlier) ? earlier : [])];
    });
  return [...new Set(named)].filter(
    (each): each is string => typeof each === 'string' && each.startsWith('local-dictionary-image://'),
  );
}
