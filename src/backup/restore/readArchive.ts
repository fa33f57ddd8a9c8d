// From a file to a payload that every section has checked. Nothing here writes.
import { type Cancelable, isPlainObject } from '../../platform';
import { dictionaryImageBackupPath, type TableRows } from '../../storage';
import { inArchiveWorker } from '../archive/archiveWorker';
import { parseWithBytes } from '../archive/backupJson';
import {
  ARCHIVE_KIND,
  BIBLE_EDIT_LISTS,
  collectDictionaryImageRefs,
  type Extras,
  type LeftOutOfBackup,
  parsedJson,
  type RestorePayload,
  type Row,
  readLeftOut,
  type SettingValues,
} from '../archive/content';
import { DESKTOP_COPY_FILES } from '../archive/desktopCopy';
import { refusal } from '../archive/refusal';
import { parseImportedModulesIndex } from '../sections/importedModuleBackup';
import { SECTIONS } from '../sections/sections';
import { findDamagedSlides } from '../sections/settings';
import { readLegacyBackupDatabases } from './olderLayout';

type Files = ReadonlyMap<string, Blob>;

function asRecord(value: unknown): Row {
  if (!isPlainObject(value)) throw refusal('BACKUP_STRUCTURE');
  return value;
}

/** A missing or empty entry holds nothing. */
async function readRecord(files: Files, path: string): Promise<Row> {
  const text = (await files.get(path)?.text()) || '{}';
  try {
    return asRecord(parseWithBytes(text));
  } catch (error) {
    throw refusal('BACKUP_STRUCTURE', {}, error);
  }
}

function readDictionaryImages(files: Files, studies: unknown, leftOut: LeftOutOfBackup): Map<string, Blob> {
  const images = new Map<string, Blob>();
  for (const reference of leftOut.dictionaryImages ? [] : collectDictionaryImageRefs(studies)) {
    if (leftOut.lostPictures?.includes(reference)) continue;
    const file = files.get(dictionaryImageBackupPath(reference));
    if (!file) throw refusal('PICTURE_MISSING');
    images.set(reference, file);
  }
  return images;
}

const DAMAGED_EDITS = {
  'bible-overrides': 'SPACING_DAMAGED',
  'bible-text-edits': 'LETTERS_DAMAGED',
  'bible-edit-tombs': 'MARKERS_DAMAGED',
} as const;

async function readBibleEdits(files: Files): Promise<RestorePayload['bibleEdits']> {
  const lists: RestorePayload['bibleEdits'] = {};
  for (const name of BIBLE_EDIT_LISTS) {
    const file = files.get(`${name}.json`);
    if (!file) continue;
    lists[name] = parsedJson(await file.text());
    if (lists[name] === undefined) throw refusal(DAMAGED_EDITS[name]);
  }
  return lists;
}

async function readModules(files: Files): Promise<RestorePayload['importedModules']> {
  const index = files.get('modules/index.json');
  const entries = index ? parseImportedModulesIndex(await index.text()) : [];
  return Promise.all(
    entries.map(async (entry) => {
      const file = files.get(entry.path);
      if (!file) throw refusal('MODULE_MISSING');
      return { entry, bytes: new Uint8Array(await file.arrayBuffer()) };
    }),
  );
}

async function readBooks(files: Files): Promise<RestorePayload['books']> {
  const { books: ids = [], version = 1 } = await readRecord(files, 'books/index.json');
  if (version !== 1) throw refusal('BACKUP_VERSION');
  if (!Array.isArray(ids) || ids.length > files.size) throw refusal('BACKUP_STRUCTURE');
  return Promise.all(
    ids.map(async (id, at) => ({
      id: String(id),
      rows: (await readRecord(files, `books/${at}.json`)) as TableRows,
      original: files.get(`books/${at}.pdf`) ?? null,
    })),
  );
}

async function readExtras(files: Files): Promise<Extras | undefined> {
  if (!files.has('extras.json')) return undefined;
  const { settings = {}, tables = {} } = await readRecord(files, 'extras.json');
  return { settings: asRecord(settings) as SettingValues, tables: asRecord(tables) };
}

async function readPayload(files: Files): Promise<RestorePayload> {
  const manifest = await readRecord(files, 'manifest.json');
  if (!files.has('stores.json') || (manifest.kind && manifest.kind !== ARCHIVE_KIND)) {
    if (!DESKTOP_COPY_FILES.some((name) => files.has(name))) throw refusal('BACKUP_UNSUPPORTED');
    return readLegacyBackupDatabases(files);
  }
  if (![undefined, 1, 2].includes(manifest.version as number)) throw refusal('BACKUP_VERSION');
  const leftOut = readLeftOut(manifest.leftOut);
  const stores = await readRecord(files, 'stores.json');
  const payload: RestorePayload = {
    stores,
    leftOut,
    sqlite: await readRecord(files, 'sqlite.json'),
    local: (await readRecord(files, 'localStorage.json')) as SettingValues,
    extras: await readExtras(files),
    dictionaryImages: readDictionaryImages(files, stores['research-records'], leftOut),
    bibleEdits: await readBibleEdits(files),
    importedModules: await readModules(files),
    books: await readBooks(files),
  };
  const damagedSlides = findDamagedSlides(payload);
  if (damagedSlides.length) leftOut.damagedSlides = damagedSlides;
  return payload;
}

/** `key`: null for a plain ZIP. Fails with a sentence. */
export async function readBackupFile(file: Blob, key: string | null, options?: Cancelable): Promise<RestorePayload> {
  const payload = await readPayload(await inArchiveWorker('open', { file, key }, options));
  for (const section of SECTIONS) await section.check?.(payload);
  return payload;
}
