import { fieldsOf, isPhoneShellApp, isPlainObject, textOf } from '../../platform';
import { importLegacySermonLists } from '../../sermon';
import {
  type AppDbName,
  closeMobileDomainDatabases,
  type DomainDbSnapshot,
  dbQuery,
  ensureAppDb,
  ideaTables,
  joinInWorker,
  readDomainDbSnapshot,
  replaceDomainDbSnapshot,
  restoreAppDb,
  setDamagedDomainDbsAside,
  validateAppDbPayload,
} from '../../storage';
import { BACKUP_DOMAIN_DATABASES, parsedJson, type RestorePayload, rowsOf } from '../archive/content';
import { refusal } from '../archive/refusal';
import type { Section } from './section';

const dumped = ({ sqlite }: RestorePayload) => BACKUP_DOMAIN_DATABASES.filter((name) => isPlainObject(sqlite[name]));
const isOlderLayout = (payload: RestorePayload) => Boolean(payload.legacySermons ?? payload.legacyAnalysis);

const mediaOf = (ideas: readonly unknown[]) =>
  ideas.flatMap((json) => {
    const { images, audios, videos } = fieldsOf(parsedJson(json));
    return [images, audios, videos].flatMap(rowsOf);
  });

/** A phone keeps the media of ideas as files beside the database. */
async function countPhoneMedia(): Promise<number> {
  const ideas = isPhoneShellApp() ? await ideaTables.readItems() : [];
  return mediaOf(ideas).filter(({ filePath }) => filePath).length;
}

/**
 * Media that had no room in the backup: the device's own. `kept` tells how the notes that come back name theirs, and
 * `dropped` are those of the others.
 */
async function ideaMediaOfDevice({ sqlite }: RestorePayload) {
  const notes = rowsOf(fieldsOf(sqlite['idea-bank']).items).map(({ json }) => json);
  const ids = new Set((await ideaTables.blobSizes()).map(({ id }) => id));
  const paths = new Map(mediaOf(await ideaTables.readItems()).map(({ id, filePath }) => [id, textOf(filePath)]));
  const kept = new Map<string, string>();
  for (const medium of mediaOf(notes)) {
    const [filePath, blobId, path = ''] = [textOf(medium.filePath), textOf(medium.blobId), paths.get(medium.id)];
    for (const name of [filePath, blobId]) if (ids.has(name)) kept.set(name, name);
    // Earlier releases had no paths, and it has moved to one since.
    if (blobId && !filePath && !ids.has(blobId) && ids.has(path)) kept.set(path, blobId);
  }
  return { kept, dropped: [...ids].filter((id) => !kept.has(id)) };
}

/** Whether the restore takes media of ideas away from this device. */
export const dropsIdeaMedia = async (payload: RestorePayload): Promise<boolean> =>
  isPlainObject(payload.sqlite['idea-bank']) &&
  (!payload.leftOut.ideaMedia || (await ideaMediaOfDevice(payload)).dropped.length > 0);

async function addLater(before: DomainDbSnapshot): Promise<void> {
  for (const [name, bytes] of Object.entries(before) as [AppDbName, Uint8Array<ArrayBuffer>][]) {
    const others = new Blob([(await readDomainDbSnapshot([name]))[name]]);
    const own = new Blob([bytes]);
    const { file } = await joinInWorker({ kind: 'domain-db', name, own, others, before: own, state: 'restored' });
    if (file) await replaceDomainDbSnapshot({ [name]: file });
  }
}

/** Sermons, analyses, categories and ideas with their media. */
export const databases: Section<DomainDbSnapshot> = {
  name: 'databases',

  async count(into) {
    // Those in the trash can still be restored, so they count too.
    const rows = (name: 'sermons' | 'idea-bank', table: string) => dbQuery(name, `SELECT id FROM ${table}`);
    into.sqlite = {
      sermons: {
        sermons: await rows('sermons', 'sermons'),
        analysis_sermons: await rows('sermons', 'analysis_sermons'),
      },
      'idea-bank': { items: await rows('idea-bank', 'items') },
    };
  },

  async read(into) {
    for (const label of BACKUP_DOMAIN_DATABASES)
      await ensureAppDb(label).catch((error) => Promise.reject(refusal('BACKUP_UNREADABLE', { label }, error)));
    into.databases = await readDomainDbSnapshot();
    const phoneMedia = await countPhoneMedia();
    if (phoneMedia) into.leftOut.phoneMedia = phoneMedia;
  },

  async check(payload) {
    for (const [key, dump] of Object.entries(payload.sqlite)) {
      if (!BACKUP_DOMAIN_DATABASES.some((name) => name === key)) throw refusal('UNKNOWN_DATABASE', { key });
      if (dump !== null && !isPlainObject(dump)) throw refusal('DATABASE_FORMAT', { key });
    }
    for (const name of dumped(payload)) await validateAppDbPayload(name, payload.sqlite[name]);
  },

  async snapshot(payload) {
    const names = isOlderLayout(payload) ? (['sermons'] as const) : dumped(payload);
    await setDamagedDomainDbsAside(names);
    const files = await readDomainDbSnapshot();
    return Object.fromEntries(names.map((name) => [name, files[name]]));
  },

  async replace(payload, before) {
    for (const name of dumped(payload)) {
      const dump = { ...(payload.sqlite[name] as object) };
      if (name === 'idea-bank' && payload.leftOut.ideaMedia) {
        const { kept } = await ideaMediaOfDevice(payload);
        const ids = [...kept.keys()];
        const blobs = await dbQuery(name, `SELECT * FROM blobs WHERE id IN (${ids.map(() => '?')})`, ids);
        Object.assign(dump, { blobs: blobs.map((blob) => ({ ...blob, id: kept.get(String(blob.id)) })) });
      }
      await restoreAppDb(name, dump);
    }
    if (isOlderLayout(payload)) await importLegacySermonLists(payload.legacySermons, payload.legacyAnalysis);
    if (payload.keepsLater) await addLater(before);
    // Stores them as whole files. The program's copy would take each of their thousands of changed blocks by itself.
    await closeMobileDomainDatabases();
  },

  putBack: replaceDomainDbSnapshot,
};
