// This device's data as the bytes that travel, and back. Loaded only when the sync has something to do.
import { ostrelDrafts, pellisandDrafts } from '../../../api';
import { parseWithBytes, stringifyWithBytes } from '../../../backup';
import { SyncError } from '../../../places';
import {
  base64FromBlob,
  hasErrorCode,
  inWorker,
  isPhoneShellApp,
  onAppEvent,
  startWorker,
  taskQueue,
  yieldToPage,
} from '../../../platform';
import {
  type DataContent,
  type DomainDbSnapshot,
  ensureMobileDomainDatabases,
  isLocalDictionaryImage,
  mobileIllustrationStore,
  mobileResearchRecordStore,
  type RecordList,
  readDictionaryImageFile,
  readDomainDbSnapshot,
  replaceDomainDbSnapshot,
  withRecordPictures,
} from '../../../storage';
import { entryKey, SYNC_ENTRIES } from '../../space';
import type { StoredEntry, SyncEntry } from '../versions/syncStore';
import { checkEntryBytes } from './checkEntry';
import { readEntryContent } from './entryContent';
import { storedFiles } from './storedFiles';

// The first script of the app loads this file late, and with it the databases.
export { joinInWorker } from '../../../storage';

type ListName = Extract<(typeof SYNC_ENTRIES)[number], { kind: 'json' }>['name'];

const LISTS: Record<ListName, Pick<RecordList<unknown>, 'read' | 'replaceWhole'>> = {
  'research-records': mobileResearchRecordStore.list,
  illustrations: mobileIllustrationStore.list,
  'ostrel-drafts': ostrelDrafts.records,
  'pellisand-drafts': pellisandDrafts.records,
};

const DICTIONARY_IMAGE = /local-dictionary-image:\/\/[a-z0-9-]+\.(?:png|jpg|webp|gif)/gi;

/** A dictionary study refers to files of this device. Another one gets them as the record had them before. */
async function withDictionaryImages(json: string): Promise<string> {
  const urls = new Map<string, string>();
  for (const reference of new Set(json.match(DICTIONARY_IMAGE)))
    if (isLocalDictionaryImage(reference))
      await readDictionaryImageFile(reference)
        .then(async (file) => urls.set(reference, `data:${file.type};base64,${await base64FromBlob(file)}`))
        .catch(() => {});
  return urls.size ? json.replace(DICTIONARY_IMAGE, (reference) => urls.get(reference) ?? reference) : json;
}

/** Record by record: the whole list at once would stop the page. */
async function readList(name: ListName): Promise<Blob> {
  const parts: string[] = [];
  for (const record of await LISTS[name].read()) {
    parts.push(
      parts.length ? ',' : '',
      await withDictionaryImages(stringifyWithBytes(await withRecordPictures(record))),
    );
    await yieldToPage();
  }
  return new Blob(['[', ...parts, ']']);
}

/** All data sets as they are now. Those that are known needn't be read. */
export async function readLocalSnapshot(known: readonly StoredEntry[] = []): Promise<StoredEntry[]> {
  await ensureMobileDomainDatabases();
  const unread = SYNC_ENTRIES.filter(({ name }) => !known.some((entry) => entry.name === name));
  if (!unread.length) return [...known];
  const databases = await readDomainDbSnapshot(
    unread.flatMap((entry) => (entry.kind === 'domain-db' ? [entry.name] : [])),
  );
  const contents: (Uint8Array<ArrayBuffer> | Blob)[] = [];
  for (const entry of unread)
    contents.push(entry.kind === 'domain-db' ? databases[entry.name] : await readList(entry.name));
  const files = await inWorker(
    {
      start: () => startWorker('sync/engine/data/storedFiles'),
      onPage: storedFiles,
    },
    contents,
    { transfer: contents.flatMap((content) => (content instanceof Uint8Array ? [content.buffer] : [])) },
  );
  const read = unread.map(({ kind, name }, at) => ({ kind, name, ...(files[at] as (typeof files)[number]) }));
  return SYNC_ENTRIES.flatMap(({ name }) => [...known, ...read].find((entry) => entry.name === name) ?? []);
}

/**
 * Reads again only what has changed since its last call: somebody may be typing. What the start puts in the place of
 * data is announced to nobody, so it must be over by then.
 */
export function createSnapshotReader(): () => Promise<StoredEntry[]> {
  const inTurn = taskQueue();
  let unchanged: StoredEntry[] = [];
  const changed = new Set<string>();
  onAppEvent('halvenmoor-local-data-changed', ({ name }) => changed.add(name));
  return () =>
    inTurn(async () => {
      const known = unchanged.filter(({ name }) => !changed.has(name));
      changed.clear();
      unchanged = [];
      unchanged = await readLocalSnapshot(known);
      return unchanged;
    });
}

/** Reading through a whole database takes long. Phones check on the page, where their databases are. */
export const validateEntryBytes = ({ kind, name, bytes }: SyncEntry): Promise<void> =>
  isPhoneShellApp()
    ? checkEntryBytes({ kind, name, bytes })
    : inWorker(
        {
          start: () => startWorker('sync/engine/data/checkEntry'),
          onPage: checkEntryBytes,
        },
        { kind, name, bytes },
      ).catch((error) => {
        throw hasErrorCode(error, 'SYNC_APP_UPDATE_REQUIRED')
          ? error
          : new SyncError('SYNC_ENTRY_INVALID', entryKey({ kind, name }));
      });

export const entryContentOf = ({ kind, bytes }: SyncEntry): Promise<DataContent> =>
  inWorker(
    {
      start: () => startWorker('sync/engine/data/entryContent'),
      onPage: readEntryContent,
    },
    { kind, bytes },
  );

/** Everything is read before the first thing is written. */
export async function replaceLocalEntries(entries: readonly SyncEntry[]): Promise<void> {
  const databases: DomainDbSnapshot = {};
  const lists: [ListName, unknown[]][] = [];
  for (const { kind, name, bytes } of entries) {
    const known = SYNC_ENTRIES.find((entry) => entry.kind === kind && entry.name === name);
    if (!known) throw new SyncError('SYNC_ENTRY_INVALID', `unknown entry: ${kind}/${name}`);
    if (known.kind === 'domain-db') databases[known.name] = bytes;
    else {
      const records = bytes.length ? parseWithBytes(new TextDecoder('utf-8', { fatal: true }).decode(bytes)) : [];
      if (!Array.isArray(records)) throw new SyncError('SYNC_ENTRY_INVALID', 'json entry is not an array');
      lists.push([known.name, records]);
    }
  }
  if (Object.keys(databases).length) await replaceDomainDbSnapshot(databases);
  for (const [name, records] of lists) await LISTS[name].replaceWhole(records);
}
