import { base64FromBytes, bytesFromBase64, hasErrorCode, requirePhonePlugin, storedValue } from '../../platform';
import { noteLost } from '../images/storeTrouble';
import { notSavedError } from '../records/deviceRecords';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import { APP_DB_FILE, type AppDbName } from './domainSchemas';

const FOLDER = 'halvenmoor-databases';
const DATA = 'DATA' as const;

const pathOf = (name: AppDbName) => `${FOLDER}/${APP_DB_FILE[name]}`;
/** The file as the phone's own SQLite last filled it, kept while the app works on the file itself. */
const mirrorPathOf = (name: AppDbName) => `${pathOf(name)}.mirror`;

const files = () => requirePhonePlugin('Filesystem');

async function readBytes(path: string): Promise<Uint8Array | null> {
  try {
    const { data } = await files().readFile({ path, directory: DATA });
    const bytes = typeof data === 'string' ? bytesFromBase64(data) : new Uint8Array(await data.arrayBuffer());
    return bytes.length ? bytes : null;
  } catch {
    return null; // There is none yet.
  }
}

/** Null when there is none. One that can't be read is kept: the next write would take its place. */
export async function openDomainFile(name: AppDbName): Promise<SqliteDatabase | null> {
  const from = pathOf(name);
  const bytes = await readBytes(from);
  if (!bytes && !hasFallbackChanges(name)) return null;
  try {
    if (bytes) return await openSqlite(bytes);
  } catch (error) {
    if (!hasErrorCode(error, 'SQLITE_CORRUPT', 'SQLITE_NOTADB')) throw error;
  }
  const to = `${from}.unreadable ${Date.now()}`;
  await files()
    .rename({ from, to, directory: DATA, toDirectory: DATA })
    .then(
      () => noteLost(name, to),
      () => {}, // The app ended before it was written.
    );
  return null;
}

/** Empty when it is missing or damaged: then only what was deleted meanwhile may come back. */
export const openLastMirror = async (name: AppDbName): Promise<SqliteDatabase> =>
  openSqlite((await readBytes(mirrorPathOf(name))) ?? undefined).catch(() => openSqlite());

/** Writes beside the file and swaps: an app that ends in between keeps the old one whole. */
export async function writeDomainFile(name: AppDbName, bytes: Uint8Array): Promise<void> {
  const path = pathOf(name);
  const written = `${path}.new`;
  await files().writeFile({ path: written, directory: DATA, data: base64FromBytes(bytes), recursive: true });
  await files().rename({ from: written, to: path, directory: DATA, toDirectory: DATA });
}

const fallbackFlag = (name: AppDbName) =>
  storedValue<boolean>({
    key: `halvenmoor.domain-db-fallback.${name}`,
    read: (text) => text === '1',
    write: () => '1',
    fallback: false,
  });

/** True when the file holds changes that the phone's own SQLite has not got. */
export const hasFallbackChanges = (name: AppDbName) => fallbackFlag(name).get();
export const forgetFallbackChanges = (name: AppDbName) => fallbackFlag(name).remove();

/** Writes a change that the phone's own SQLite could not take. */
export async function writeFallbackChange(name: AppDbName, bytes: Uint8Array): Promise<void> {
  if (!hasFallbackChanges(name)) {
    // Missing at the very first start only.
    const mirror = { from: pathOf(name), to: mirrorPathOf(name), directory: DATA, toDirectory: DATA };
    await files()
      .copy(mirror)
      .catch(() => {});
    // Without the mark the change would never reach the phone's own SQLite again.
    if (!fallbackFlag(name).set(true)) throw notSavedError();
  }
  await writeDomainFile(name, bytes);
}
