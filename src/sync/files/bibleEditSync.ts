/*
 * Sends this device's Bible edits to a folder as sealed part files and merges those of the other
 * devices. An upload writes a complete new generation, then removes the device's older files, and
 * last of all saves what it sent. A download takes the newest whole generation of each other
 * device and hands all of them to one merge. The saved state ties the runs together: it holds the
 * last generation number used, the hash sent to each place, and the consent to receive.
 */
import { autoBackupKeyFingerprint } from '../../backup';
import { fileExchangeTexts } from '../../i18n';
import {
  type Cancelable,
  fillTextPlaceholders,
  isPlainObject,
  jsonReader,
  pickTexts,
  storedValue,
} from '../../platform';
import {
  type BibleEditRecord,
  exportBibleEditSyncState,
  getBibleEditDevice,
  mergeRemoteBibleEdits,
  purgeExpiredTombs,
} from '../../reader';
import {
  BIBLE_EDIT_PART_MAX_BYTES,
  bibleEditFileName,
  buildBibleEditParts,
  canonicalizeBibleEditRecords,
  canonicalJson,
  type Generation,
  hashOfEntries,
  listBibleEditGenerations,
  parseBibleEditName,
  parseBibleEditPart,
} from './bibleEditParts';
import { type ChangeFolder, openText, openWithAny, sealText } from './changeFolder';

const BIBLE_EDIT_MAX_FILES = 200;
const BIBLE_EDIT_TOTAL_MAX_BYTES = 64 * 1024 * 1024;
/**
 * The part limit counts plain text, but the folder reads sealed files, so a little more is allowed
 * here.
 */
const MOST_SEALED_BYTES = BIBLE_EDIT_PART_MAX_BYTES + 128;
/**
 * The most that ten digits can hold. One more would make a name of eleven digits, which the name
 * pattern doesn't match.
 */
const LAST_GENERATION = 9_999_999_999;

interface BibleEditSyncState {
  /** The last generation that this device has used. */
  gen: number;
  /** What was sent last to each place with each key. */
  lastHash: Record<string, { hash: string; gen: number; parts: number }>;
  /** The places from which the user has agreed to receive. */
  firstReceiveDone: Record<string, true>;
}

const syncState = storedValue<BibleEditSyncState>({
  key: 'halvenmoor.bibleEdits.sync.v1',
  read: jsonReader((value) => {
    // Damaged state falls back field by field. A lost generation number is made up for on sending,
    // where the numbers found in the folder count too.
    const { gen, lastHash, firstReceiveDone } = isPlainObject(value) ? value : {};
    return {
      gen: Number.isSafeInteger(gen) ? Math.max(0, Number(gen)) : 0,
      lastHash: (isPlainObject(lastHash) ? lastHash : {}) as BibleEditSyncState['lastHash'],
      firstReceiveDone: (isPlainObject(firstReceiveDone) ? firstReceiveDone : {}) as Record<string, true>,
    };
  }),
  write: JSON.stringify,
  fallback: { gen: 0, lastHash: {}, firstReceiveDone: {} },
});

const fail = (text: Exclude<keyof ReturnType<typeof fileExchangeTexts>['edits'], 'title'>, values = {}): Error =>
  new Error(fillTextPlaceholders(pickTexts(fileExchangeTexts).edits[text], values));

/**
 * Replaces just the given fields. A failed save throws, so an upload can't go on with a number
 * that wasn't kept.
 */
function changeState(change: Partial<BibleEditSyncState>): void {
  if (!syncState.set({ ...syncState.get(), ...change })) throw fail('stateNotSaved');
}

export const isBibleEditFirstReceiveDone = (provider: string): boolean =>
  syncState.get().firstReceiveDone[provider] === true;

export const markBibleEditFirstReceiveDone = (provider: string): void =>
  changeState({ firstReceiveDone: { ...syncState.get().firstReceiveDone, [provider]: true } });

/** A file of this name may be ours, from a try whose answer got lost. */
async function checkExisting(folder: ChangeFolder, name: string, text: string, key: string, options: Cancelable) {
  const [file] = await folder.find(name, options);
  if (!file) throw fail('notFound');
  const found = await folder
    .read(file, MOST_SEALED_BYTES, options)
    .then((sealed) => openText(sealed, key))
    .catch(() => {
      // A canceled read must end as canceled, not as an unreadable file.
      options.signal?.throwIfAborted();
      throw fail('unreadable');
    });
  // Compares the opened texts, not the sealed files. The text includes the time of creation, so a
  // file made by another try counts as other content.
  if (found !== text) throw fail('otherContent');
}

export interface BibleEditUploadResult {
  status: 'unchanged' | 'uploaded';
  verses: number;
  reverted: number;
  settings: number;
  gen: number;
  parts: number;
}

/** Sends all of this device's edits as one new generation, unless the place has them already. */
export async function uploadBibleEdits(
  folder: ChangeFolder,
  recoveryKey: string,
  { signal }: Cancelable = {},
): Promise<BibleEditUploadResult> {
  const { dev, persistent } = await getBibleEditDevice();
  // Stops before anything is listed, written or removed.
  if (!persistent) throw fail('noDeviceId');
  // The colon closes the provider's name, so the prefix test further down finds just this place.
  // With the key's fingerprint added, a new recovery key has no saved hash and leads to a full
  // send.
  const place = `${folder.provider}:`;
  const placeAndKey = place + (await autoBackupKeyFingerprint(recoveryKey));
  signal?.throwIfAborted();

  await purgeExpiredTombs();
  const records = await exportBibleEditSyncState();
  const canonical = await canonicalizeBibleEditRecords(records);
  const count = (...kinds: BibleEditRecord['kind'][]) => records.filter(({ kind }) => kinds.includes(kind)).length;
  const counts = { verses: count('verse', 'verseText'), reverted: count('verseTomb'), settings: count('version') };

  const own = (await folder.list({ signal })).flatMap((file) => {
    const name = parseBibleEditName(file.name);
    return name?.dev === dev ? [{ file, ...name }] : [];
  });
  const newest = Math.max(0, ...own.map(({ gen }) => gen));
  // Counts part numbers rather than files, as a drive may keep two files of one name.
  const partsThere = new Set(own.filter(({ gen }) => gen === newest).map(({ part }) => part)).size;
  const state = syncState.get();
  const last = state.lastHash[placeAndKey];
  // The same hash isn't enough: the generation must still be the newest there, with all its parts.
  // If two were sent and one has gone, everything is sent again.
  if (last?.hash === canonical.stateHash && last.gen === newest && last.parts === partsThere)
    return { status: 'unchanged', ...counts, gen: last.gen, parts: last.parts };

  // Looks at both sources, so cleared settings don't reuse a number: with 0 saved and 7 in the
  // folder, the next is 8.
  const gen = Math.max(state.gen, newest) + 1;
  if (gen > LAST_GENERATION) throw fail('lastGeneration');
  const texts = buildBibleEditParts(canonical, { dev, gen, createdAt: new Date().toISOString() });
  // Taken before anything is written: a broken-off try never shares its number with the next one.
  changeState({ gen });
  for (const [part, text] of texts.entries()) {
    signal?.throwIfAborted();
    const name = bibleEditFileName({ dev, gen, part });
    const { status } = await folder.create(name, await sealText(text, recoveryKey), { signal });
    // "exists" passes if the file holds this very text. The other failures stop the upload while
    // the older files are still in place.
    if (status === 'exists') await checkExisting(folder, name, text, recoveryKey, { signal });
    else if (status !== 'stored') throw fail(status);
  }
  // Comes after all new parts are stored, so other devices have a whole generation to read in the
  // meantime. The list was made before sending and therefore doesn't hold the new files.
  for (const { file } of own) {
    signal?.throwIfAborted();
    // One that stays is removed after the next send.
    await folder.remove(file, { signal }).catch(() => signal?.throwIfAborted());
  }
  // Drops the hashes for this place under other keys, whose files have just been removed, and
  // keeps those of other places. Saved last: an upload that stops earlier is sent anew next time.
  const others = Object.entries(syncState.get().lastHash).filter(([key]) => !key.startsWith(place));
  const sent = { hash: canonical.stateHash, gen, parts: texts.length };
  changeState({ lastHash: { ...Object.fromEntries(others), [placeAndKey]: sent } });
  return { status: 'uploaded', ...counts, gen, parts: texts.length };
}

/** Reads the newest whole generation of a device: null when none is whole. */
async function readDevice(
  generations: readonly Generation[],
  read: (file: Generation['files'][number]) => Promise<string>,
): Promise<unknown[] | null> {
  // The generations come newest first, and the first whole one ends the search.
  for (const { files } of generations) {
    const texts: string[] = [];
    for (const file of files) texts.push(await read(file));
    const parts = texts.map((text, index) => parseBibleEditPart(text, files[index]?.name ?? ''));
    const [first] = parts;
    // Fewer files than declared means that a part is missing, perhaps still on its way, so the
    // next older generation is tried.
    if (!first || first.parts > parts.length) continue;
    const entries = parts.flatMap((part) => part.entries);
    // Here enough files are present, so a mismatch is an error and no older generation is tried.
    // One file declaring 2 parts is passed over above; two files declaring 1 part each throw. The
    // hash is taken from the parsed entries, put into canonical form again.
    const isWhole =
      parts.every(({ parts: declared, stateHash }) => declared === parts.length && stateHash === first.stateHash) &&
      (await hashOfEntries(entries.map(canonicalJson))) === first.stateHash;
    if (!isWhole) throw new Error('The parts do not match');
    return entries;
  }
  return null;
}

/** Merges what the user's other devices have edited. A device that can't be read doesn't stop the rest. */
export async function downloadBibleEdits(folder: ChangeFolder, keys: readonly string[], { signal }: Cancelable = {}) {
  const { dev } = await getBibleEditDevice();
  const files = await folder.list({ signal });
  // Counts the listed files of all devices, this one included, before any is read.
  if (files.length > BIBLE_EDIT_MAX_FILES) throw fail('tooManyFiles', { limit: BIBLE_EDIT_MAX_FILES });
  const lists: unknown[][] = [];
  let unreadableDevices = 0;
  let bytes = 0;
  for (const generations of listBibleEditGenerations(files, dev).values()) {
    signal?.throwIfAborted();
    try {
      const entries = await readDevice(generations, async (file) => {
        const sealed = await folder.read(file, MOST_SEALED_BYTES, { signal });
        // Counted before opening, so files that don't open and generations that are passed over
        // add to the total as well.
        bytes += sealed.size;
        const text = await openWithAny(sealed, keys);
        if (text === null) throw new Error(`${file.name} does not open`);
        return text;
      });
      // Null means that no generation was whole: the device is neither merged nor counted as
      // unreadable.
      if (entries) lists.push(entries);
    } catch (error) {
      signal?.throwIfAborted();
      console.warn('[Bible edits]', error);
      unreadableDevices += 1;
    }
    // Stands outside the try, so it ends the whole download instead of marking one device as
    // unreadable. Nothing has been merged by then.
    if (bytes > BIBLE_EDIT_TOTAL_MAX_BYTES) throw fail('tooMuch');
  }
  return { ...(await mergeRemoteBibleEdits(lists)), unreadableDevices };
}
