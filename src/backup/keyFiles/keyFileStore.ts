// Finds, opens and writes the key files of one place. A file is never changed: a new one is written and checked first.

import {
  type BackupEntry,
  type BackupPlace,
  buildKeyWrapFileName,
  isKeyWrapFileName,
  spareFromOnePassReset,
} from '../../places';
import { type Cancelable, hasErrorCode, jsonReader, randomHex, storedValue } from '../../platform';
import { recordOf } from '../archive/content';
import { bareError } from '../keys/keyErrors';
import { eachKeyOnce, KEY_RING_MAX } from '../keys/keyForm';
import type { PlaceFiles } from '../places/placeFiles';
import {
  deriveKek,
  type Kek,
  type KeyWrapFile,
  keyWrapMeta,
  parseKeyWrapFile,
  unwrapKeyRingWithKek,
  wrapKeyRingWithKek,
} from './keyWrapFile';

export type UnlockedKeys =
  { ok: true; keys: readonly string[] } | { ok: false; reason: 'wrong-password' | 'no-wrap' | 'unreadable' };

export type KeyWrapStatus =
  | ({ state: 'present'; name: string } & ReturnType<typeof keyWrapMeta>)
  | { state: 'none' }
  | { state: 'unknown'; reason: 'no-connection' | 'network' };

export type KeyWrapWritten =
  | { ok: true; name: string; cleanup: 'done' | 'partial'; leftover: number }
  | { ok: false; reason: 'upload-failed' | 'no-connection' | 'verify-failed' };

const NEWEST = 3;

/** The last file read or made, so that a password opens the keys also where the place can't be reached. */
const cache = storedValue<{ name: string; text: string; older: string[]; place?: string; savedAt?: string } | null>({
  key: 'halvenmoor:backup-key:wrap-cache:v1',
  read: jsonReader((value) => {
    const { name, text, older } = recordOf(value);
    return isKeyWrapFileName(String(name)) && typeof text === 'string'
      ? { name: String(name), text, older: Array.isArray(older) ? older.map(String) : [] }
      : undefined;
  }),
  write: JSON.stringify,
  fallback: null,
});

function cachedMeta() {
  const { name = '', text = '' } = cache.get() ?? {};
  const file = parseKeyWrapFile(text);
  return file && { name, ...keyWrapMeta(file) };
}

/** Tries one password on many files; Argon2 runs once for each salt. */
function passwordTrial(password: string) {
  const keks = new Map<string, Kek>();
  const keys = new Set<string>();
  let reason: 'wrong-password' | 'no-wrap' | 'unreadable' = 'no-wrap';
  return {
    /** Null stands for a file that could not be read. */
    async opens(file: KeyWrapFile | null): Promise<boolean> {
      try {
        if (!file) throw bareError('KEYWRAP_INVALID');
        const kek = keks.get(JSON.stringify(file.kdf)) ?? (await deriveKek(password, file.kdf));
        keks.set(JSON.stringify(file.kdf), kek);
        for (const key of await unwrapKeyRingWithKek(file, kek)) keys.add(key);
        return true;
      } catch (error) {
        if (reason !== 'wrong-password')
          reason = hasErrorCode(error, 'WRONG_PASSWORD') ? 'wrong-password' : 'unreadable';
        return false;
      }
    },
    result: (): UnlockedKeys => (keys.size ? { ok: true, keys: [...keys] } : { ok: false, reason }),
  };
}

/** `connect` gives null where the place has no connection. On "local" there is only the copy on this device. */
export function createKeyWrapStore(place: BackupPlace, connect: () => Promise<PlaceFiles | null>) {
  function keep(name: string, file: KeyWrapFile, older?: KeyWrapFile[]): boolean {
    const known = cache.get();
    const texts = older?.map((each) => JSON.stringify(each)) ?? (known?.name === name ? known.older : []);
    const record = { name, text: JSON.stringify(file), older: texts, place, savedAt: new Date().toISOString() };
    return spareFromOnePassReset() && cache.set(record);
  }
  /** Null for every failure but a cancellation. */
  const orNull = <T>(task: Promise<T>, { signal }: Cancelable) => task.catch(() => signal?.throwIfAborted() ?? null);
  const listed = async (files: PlaceFiles, options: Cancelable) =>
    (await orNull(files.list(options), options))?.sort((a, b) => (a.name < b.name ? 1 : -1));
  const read = (files: PlaceFiles, entry: BackupEntry, options: Cancelable) =>
    orNull(
      files.get(entry, options).then(async (file) => parseKeyWrapFile(await file.text())),
      options,
    );

  /** Only files whose keys are all in the new one: any other may be the only way to someone's backups. */
  async function removeCovered(files: PlaceFiles, written: ReadonlyMap<string, KeyWrapFile>, options: Cancelable) {
    const checkNos = [...written.values()].flatMap((file) => keyWrapMeta(file).checkNos);
    const newest =
      [...written.values()]
        .map(({ createdAt }) => createdAt)
        .sort()
        .at(-1) ?? '';
    const entries = await listed(files, options);
    let leftover = 0;
    for (const entry of entries?.filter(({ name }) => !written.has(name)) ?? []) {
      const other = await read(files, entry, options);
      const isCovered =
        other && other.createdAt <= newest && other.keys.every(({ checkNo }) => checkNos.includes(checkNo));
      if (!other || (isCovered && (await orNull(files.remove(entry, options), options)) === null)) leftover++;
    }
    return { cleanup: entries && !leftover ? ('done' as const) : ('partial' as const), leftover };
  }

  async function writeWithKek(keys: readonly string[], kek: Kek, options: Cancelable = {}): Promise<KeyWrapWritten> {
    // A file takes four keys. Those before them get files of their own, which count as older.
    const ring = eachKeyOnce(keys);
    const written = new Map<string, KeyWrapFile>();
    const now = Date.now();
    for (let at = 0; at === 0 || at < ring.length; at += KEY_RING_MAX) {
      const file = await wrapKeyRingWithKek(ring.slice(at), kek, new Date(now - at * 1000).toISOString());
      written.set(buildKeyWrapFileName(file.createdAt, randomHex().slice(0, 8)), file);
    }
    const [[name, newest], ...older] = [...written] as [[string, KeyWrapFile], ...[string, KeyWrapFile][]];
    const isKept = keep(
      name,
      newest,
      older.map(([, file]) => file),
    );
    if (place === 'local')
      return isKept ? { ok: true, name, cleanup: 'done', leftover: 0 } : { ok: false, reason: 'upload-failed' };
    const files = await connect();
    if (!files) return { ok: false, reason: 'no-connection' };
    // The newest comes last: it is the one that is looked into.
    for (const [fileName, file] of [...written].reverse()) {
      const entry = await orNull(files.put(fileName, new Blob([JSON.stringify(file)]), options), options);
      if (!entry) return { ok: false, reason: 'upload-failed' };
      if (JSON.stringify(await read(files, entry, options)) === JSON.stringify(file)) continue;
      await orNull(files.remove(entry, options), options);
      return { ok: false, reason: 'verify-failed' };
    }
    return { ok: true, name, ...(await removeCovered(files, written, options)) };
  }

  return {
    cachedMeta,
    writeWithKek,
    write: async (keys: readonly string[], password: string, options?: Cancelable) =>
      writeWithKek(keys, await deriveKek(password), options),

    async status(options: Cancelable = {}): Promise<KeyWrapStatus> {
      if (place === 'local') {
        const meta = cachedMeta();
        return meta ? { state: 'present', ...meta } : { state: 'none' };
      }
      const files = await connect();
      if (!files) return { state: 'unknown', reason: 'no-connection' };
      const entries = await listed(files, options);
      for (const entry of entries?.slice(0, NEWEST) ?? []) {
        const file = await read(files, entry, options);
        if (!file) continue;
        keep(entry.name, file);
        return { state: 'present', name: entry.name, ...keyWrapMeta(file) };
      }
      return entries?.length === 0 ? { state: 'none' } : { state: 'unknown', reason: 'network' };
    },

    /** The ring of the newest file that opens; with `everyFile`, as a restore needs it, the keys of all that do. */
    async unlock(password: string, options: Cancelable & { everyFile?: boolean } = {}): Promise<UnlockedKeys> {
      const trial = passwordTrial(password);
      const files = place === 'local' ? null : await connect();
      const entries = files && (await listed(files, options));
      if (place !== 'local' && !entries) await trial.opens(null);
      for (const entry of entries?.slice(0, options.everyFile ? undefined : NEWEST) ?? []) {
        const file = files && (await read(files, entry, options));
        const isFirst = !trial.result().ok;
        if (!(await trial.opens(file)) || !file) continue;
        if (isFirst) keep(entry.name, file);
        if (!options.everyFile) return trial.result();
      }
      const { text, older = [] } = cache.get() ?? {};
      for (const each of text ? [text, ...older] : []) await trial.opens(parseKeyWrapFile(each));
      return trial.result();
    },

    async unlockFileText(text: string, password: string): Promise<UnlockedKeys> {
      const trial = passwordTrial(password);
      await trial.opens(parseKeyWrapFile(text));
      return trial.result();
    },
  };
}
