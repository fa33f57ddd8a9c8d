// Devices of one user, each with the real engine and a store of its own, around one folder and the real account service.
import { randomUUID } from 'node:crypto';
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { openDB } from 'idb';
import { PASSWORD, type TestCloud } from '../../../../cloud/testing';
import { VellicordApiError } from '../../../api';
import { SyncError } from '../../../places';
import { base64FromBytes, bytesFromBase64, type HostInvoke, joinedValue } from '../../../platform';
import { type DataSetToJoin, joinDataSets } from '../../../storage';
import { type EditLease, readLeaseError, type SyncLeaseAdapter } from '../../lease';
import {
  createSyncServerClient,
  createWebDavSyncProvider,
  deriveSyncKeys,
  entryKey,
  isJoined,
  SYNC_ENTRIES,
  sha256Hex,
} from '../../space';
import { readEntryContent } from '../data/entryContent';
import { type ApplyOutcome, applyStagedSync } from '../versions/apply';
import { downloadSyncGeneration } from '../versions/download';
import { createSyncStore, type StoredEntry, type SyncEntry, type SyncStore, toStored } from '../versions/syncStore';
import { createSyncController } from './controller';
import type { SyncDeps } from './deps';
import type { SyncController } from './operations';

export const SYNC_KEY = '5e'.repeat(32);

/** What a user has written: sentences in the data sets. */
type Data = Map<string, string[]>;
const KEYS = SYNC_ENTRIES.map(entryKey);

/** Whatever may go wrong with one request, by the method and address. "lost": it was done, but nobody hears of it. */
export type Trouble = 'cut' | 'lost' | 'dead' | number | null;

/** A WebDAV folder that keeps a half file when an upload is cut, as real servers do. */
export class MemoryNas {
  readonly files = new Map<string, Uint8Array>();
  readonly folders = new Set(['/']);
  readonly sent: string[] = [];
  /** Some servers replace a file although they are told not to. */
  replaces = false;
  trouble: (method: string, path: string) => Trouble = () => null;

  empty(): void {
    this.files.clear();
    this.folders.clear();
    this.folders.add('/');
  }

  #answer(method: string, path: string, body: Uint8Array | null): [number, Uint8Array?] {
    const parent = path.replace(/[^/]+\/?$/, '');
    if (method === 'MKCOL') {
      if (!path.endsWith('/')) return [301];
      if (this.folders.has(path)) return [405];
      if (!this.folders.has(parent)) return [409];
      this.folders.add(path);
      return [201];
    }
    const inside = [...this.files.keys()].filter((name) => path.endsWith('/') && name.startsWith(path));
    const found = [path, ...inside].map(
      (href) => `<d:response><d:href>${href}</d:href><d:status>HTTP/1.1 200 OK</d:status></d:response>`,
    );
    const listing = new TextEncoder().encode(`<d:multistatus xmlns:d="DAV:">${found.join('')}</d:multistatus>`);
    if (method === 'PROPFIND' && path.endsWith('/')) return this.folders.has(path) ? [207, listing] : [404];
    const file = this.files.get(path);
    if (method === 'PUT') {
      if (!this.folders.has(parent)) return [409];
      if (file && !this.replaces) return [412];
      this.files.set(path, body ?? new Uint8Array());
      return [file ? 204 : 201];
    }
    if (!file) return [404];
    if (method === 'GET') return [200, file];
    if (method === 'DELETE') return this.files.delete(path) ? [204] : [404];
    return [207, listing];
  }

  readonly invoke: HostInvoke = async (_command, { url, method, bodyBase64 } = {}) => {
    const { pathname } = new URL(String(url));
    const body = bodyBase64 ? bytesFromBase64(String(bodyBase64)) : null;
    const trouble = this.trouble(String(method), pathname);
    if (trouble === 'dead') throw new Error('WebDAV HTTPS connection failed');
    if (typeof trouble === 'number') return { status: trouble, body_base64: null };
    const half = body?.subarray(0, body.length >> 1) ?? null;
    const [status, answer] = this.#answer(String(method), pathname, trouble === 'cut' ? half : body);
    if (method === 'PUT') this.sent.push(pathname);
    if (trouble) throw new Error('WebDAV response failed');
    return { status, body_base64: answer ? base64FromBytes(answer) : null };
  };
}

/** What the account service knows of the versions. */
export const serviceRecords = async ({ data }: TestCloud): Promise<string[]> =>
  (await readdir(data, { recursive: true }))
    .filter((path) => /lease\.json(\.copy)?$/.test(path))
    .map((path) => join(data, path));

/** Whoever calls what it gives puts this backup back: the service has then forgotten what came since. */
export async function backUpService(cloud: TestCloud): Promise<() => Promise<unknown>> {
  const paths = await serviceRecords(cloud);
  const records = await Promise.all(paths.map((path) => readFile(path)));
  return () => Promise.all(paths.map((path, at) => writeFile(path, records[at] ?? '')));
}

/** Each data set is a list here, in which every sentence is a record. */
const contentOf = ({ bytes }: SyncEntry) => readEntryContent({ kind: 'json', bytes });
const joinData = (set: DataSetToJoin) => joinDataSets({ ...set, kind: 'json' });
const sentencesIn = (text: string): string[] => JSON.parse(text).map(({ id }: { id: string }) => id);
const asRecords = (sentences: readonly string[] = []) => JSON.stringify(sentences.map((id) => ({ id })));

/** All that a browser holds, at a moment. */
interface Holdings {
  data: Data;
  calendar: string[];
  store: string;
}

const newStoreName = () => `halvenmoor_sync ${randomUUID()}`;

/** Puts what one sync store has into another, beside what that one has already. */
async function joinStore(from: string, to: string, before?: string): Promise<void> {
  await createSyncStore(to).getMeta();
  const [source, target, old] = [await openDB(from), await openDB(to), before && (await openDB(before))];
  for (const store of source.objectStoreNames)
    for (const key of await source.getAllKeys(store)) {
      const [own, was] = [await source.get(store, key), old && (await old.get(store, key))];
      if (was && JSON.stringify(own) === JSON.stringify(was)) continue;
      const next = joinedValue(own, await target.get(store, key), was);
      if (next !== undefined) await target.put(store, next, key);
    }
  for (const each of [source, target, old]) if (each) each.close();
}

/** As the app joins the work of two browsers: each sentence is a record. */
function joinSentences(...sides: (readonly string[])[]): string[] {
  const [own = [], other = [], before] = sides.map((sentences) => sentences.map((id) => ({ id })));
  return ((joinedValue(own, other, before) ?? other) as typeof other).map(({ id }) => id);
}

class Killed extends Error {}

/** One run of the app. After a kill nothing that it still does has an effect. */
class Life {
  isOver = false;
  stepsLeft = Number.POSITIVE_INFINITY;
  /** What the user does while the app works. */
  meanwhile: (() => void) | null = null;

  step(): void {
    if (--this.stepsLeft < 0) this.isOver = true;
    const { meanwhile } = this;
    this.meanwhile = null;
    if (!this.isOver) meanwhile?.();
    if (this.isOver) throw new Killed('The app was killed');
  }

  /** Each call may be the last, before it or just after. */
  guard<Calls extends object>(calls: Calls): Calls {
    return new Proxy(calls, {
      get: (target, name) => {
        const call: unknown = Reflect.get(target, name);
        if (typeof call !== 'function') return call;
        return async (...given: unknown[]) => {
          this.step();
          const result: unknown = await call.apply(target, given);
          this.step();
          return result;
        };
      },
    });
  }
}

export class Device {
  data: Data = new Map(KEYS.map((key) => [key, []]));
  clockOffset = 0;
  /** Nobody can tell where the space lies, as with Google Drive before the sign-in. */
  lacksPlace = false;
  /** Where on the NAS the user keeps the space. */
  folder = '/';
  /** Where the account says that the other devices are now. */
  movedTo: string | null = null;
  /** By which of its names the user has typed the NAS. */
  host = 'nas.test';
  /** In place of the two above: as the app finds it. */
  savedConnection: SyncDeps['connection'] | null = null;
  keepFolder: SyncDeps['keepFolder'] = () => {};
  accountKeys: SyncDeps['accountKeys'] = () => [];
  /** Of the space; a change of the recovery key replaces it too. */
  key: string | null = null;
  life = new Life();
  controller!: SyncController;
  outcome: ApplyOutcome = { kind: 'none' };
  /** The next answer of the service to a publish gets lost. */
  losesAnswer = false;
  /** So often replacing the data fails, halfway. */
  failingReplaces = 0;
  /** A full disk takes no new copy and no version, until it has room again. */
  isFull = false;
  /** What the user answers when a new space needs the edit right of another device. */
  takesLease = false;
  /** Events don't travel. */
  calendar: string[] = [];
  #storeName = newStoreName();
  store = createSyncStore(this.#storeName);
  /** What the program's copy on this computer has, which every browser of it takes up. */
  #copy: Holdings | null = null;
  /** What another browser of this computer has, and the copy never got. */
  #left: (Holdings & { before: Holdings }) | null = null;
  #hours = 0;
  #opened = '';
  #lease: EditLease | null = null;
  #writes = new Set<() => void>();
  #leaseListeners = new Set<() => void>();

  private constructor(
    readonly label: string,
    private readonly nas: MemoryNas,
    private readonly ask: (path: string, options?: RequestInit) => Promise<unknown>,
  ) {}

  static async signIn(cloud: TestCloud, email: string, label: string, nas: MemoryNas): Promise<Device> {
    const device = { device_id: randomUUID(), platform: 'web', product_id: 'varrowin' };
    const { answer } = await cloud.signIn(email, { password: PASSWORD, device });
    const token = answer.access_token as string;
    const ask = async (path: string, { method = 'GET', body }: RequestInit = {}) => {
      const response = await cloud.fetch(`${method} ${path}`, { token, body: body && JSON.parse(String(body)) });
      const answered = await response.json();
      if (response.ok) return answered;
      const error = new VellicordApiError(answered.code, answered.code, response.status);
      error.body = answered;
      throw error;
    };
    const made = new Device(label, nas, ask);
    await made.start();
    return made;
  }

  now = () => new Date(Date.now() + this.clockOffset).toISOString();

  get sentences(): string[] {
    return [...this.data.values()].flat();
  }

  /** Those in data sets that are joined when a version is applied. */
  get joinedSentences(): string[] {
    return KEYS.flatMap((key, set) => (this.isJoined(set) ? (this.data.get(key) ?? []) : []));
  }
  isJoined = (set: number) => isJoined(SYNC_ENTRIES[set % KEYS.length] as (typeof SYNC_ENTRIES)[number]);

  write(set: number, change: (sentences: string[]) => string[]): void {
    const key = KEYS[set % KEYS.length] as string;
    this.data.set(key, change(this.data.get(key) ?? []));
    for (const listener of this.#writes) listener();
  }

  writeEvent(event: string): void {
    this.calendar = [...this.calendar, event];
  }

  async #holdings(): Promise<Holdings> {
    const store = newStoreName();
    await joinStore(this.#storeName, store);
    return { data: new Map(this.data), calendar: this.calendar, store };
  }

  /**
   * The user goes on in the other browser of this computer, on the same data folder. It finds what the copy has, and joins
   * what only it had. After a kill the copy lacks what the browser before stored last.
   */
  async changeBrowser({ afterKill = false } = {}): Promise<void> {
    this.life.isOver = true;
    const own = await this.#holdings();
    const copy = (afterKill && this.#copy) || own;
    const back = this.#left;
    this.#left = copy === own ? null : { ...own, before: copy };
    this.data = new Map(copy.data);
    this.calendar = copy.calendar;
    this.#storeName = newStoreName();
    await joinStore(copy.store, this.#storeName);
    if (back) {
      for (const [key, sentences] of back.data)
        this.data.set(key, joinSentences(sentences, this.data.get(key) ?? [], back.before.data.get(key) ?? []));
      this.calendar = joinSentences(back.calendar, this.calendar, back.before.calendar);
      await joinStore(back.store, this.#storeName, back.before.store);
    }
    this.store = createSyncStore(this.#storeName);
    this.#copy = await this.#holdings();
    await this.start();
  }

  async #read(): Promise<StoredEntry[]> {
    const entries = SYNC_ENTRIES.map(async ({ kind, name }) => {
      const bytes = new TextEncoder().encode(asRecords(this.data.get(`${kind}/${name}`)));
      return toStored({ kind, name, bytes, sha256: await sha256Hex(bytes) });
    });
    return Promise.all(entries);
  }

  /** On a full disk only what takes no room can be stored. */
  #storeOn(life: Life): SyncStore {
    const store = life.guard(this.store);
    return new Proxy(store, {
      get: (target, name) => {
        if (this.isFull && /^add/.test(String(name)))
          return () => Promise.reject(new DOMException('The disk is full', 'QuotaExceededError'));
        return Reflect.get(target, name);
      },
    });
  }

  /** As the real ones: the databases at once, then list by list. */
  async #replace(life: Life, entries: readonly SyncEntry[]): Promise<void> {
    if (this.isFull) throw new DOMException('The disk is full', 'QuotaExceededError');
    const put = (entry: SyncEntry) =>
      this.data.set(entryKey(entry), sentencesIn(new TextDecoder().decode(entry.bytes)));
    for (const entry of entries) if (entry.kind === 'domain-db') put(entry);
    if (this.failingReplaces-- > 0) throw new Error('The disk refuses');
    for (const entry of entries) {
      life.step();
      if (entry.kind === 'json') put(entry);
    }
  }

  #noteLease(lease: EditLease | null): void {
    this.#lease = lease;
    for (const listener of this.#leaseListeners) listener();
  }

  async acquire(mode: 'normal' | 'takeover' = 'normal'): Promise<string> {
    const ask = async (expected_epoch: number) => {
      const body = JSON.stringify({ mode, expected_epoch, label: this.label, platform: 'linux' });
      this.#noteLease((await this.ask('sync/lease/acquire', { method: 'POST', body })) as EditLease);
    };
    const { epoch } = (await this.ask('sync/lease')) as EditLease;
    await ask(epoch).catch((error) => this.#noteLease(readLeaseError(error).lease));
    return this.leaseStatus();
  }

  async release(): Promise<void> {
    const body = JSON.stringify({ epoch: this.#lease?.epoch ?? 0 });
    await this.ask('sync/lease/release', { method: 'POST', body }).catch(() => {});
    this.#noteLease((await this.ask('sync/lease')) as EditLease);
  }

  readonly leaseStatus = (): ReturnType<SyncLeaseAdapter['status']> => {
    if (!this.#lease) return 'unknown';
    return !this.#lease.held ? 'free' : this.#lease.mine ? 'mine' : 'other';
  };

  #target = () => ({ url: new URL(this.folder, `https://${this.host}`), authorization: 'Basic dTpw' });

  /** Fails unless a device that has nothing yet could open the newest version, and all of it. */
  async openNewest(): Promise<void> {
    const lease = (await this.ask('sync/lease')) as EditLease;
    const { trouble, sent } = this.nas;
    // An upload that was cut may have damaged what was good.
    const version = `${lease.manifest_digest} ${sent.length}`;
    if (!lease.space_id || version === this.#opened) return;
    this.nas.trouble = () => null;
    const context = {
      keys: await deriveSyncKeys(SYNC_KEY, lease.space_id),
      // Wherever this device looks for the space.
      provider: createWebDavSyncProvider(this.nas.invoke, { ...this.#target(), url: new URL('https://nas.test') }),
      store: createSyncStore(`halvenmoor_sync ${randomUUID()}`),
      readLocal: async () => [],
      validateEntry: async () => {},
      join: joinData,
      now: this.now,
    };
    await downloadSyncGeneration(context, lease).finally(() => {
      this.nas.trouble = trouble;
    });
    this.#opened = version;
  }

  #deps(life: Life): SyncDeps {
    const listen = (listeners: Set<() => void>) => (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    };
    const server = createSyncServerClient(async (path, options) => {
      const answer = await this.ask(path, options);
      if (!this.losesAnswer || !path.endsWith('publish')) return answer;
      this.losesAnswer = false;
      throw new VellicordApiError('The answer was lost', 'NETWORK_UNAVAILABLE');
    });
    return {
      supported: () => true,
      store: this.#storeOn(life),
      keys: {
        load: async () => this.key,
        save: async (key) => {
          this.key = key;
        },
        clear: async () => {
          this.key = null;
        },
      },
      accountKeys: () => this.accountKeys(),
      normalizeKey: (text) => text,
      server: life.guard(server),
      lease: {
        status: this.leaseStatus,
        epoch: () => this.#lease?.epoch ?? 0,
        acquire: async () => (await this.acquire()) as ReturnType<SyncLeaseAdapter['status']>,
        subscribe: listen(this.#leaseListeners),
        markDirty() {},
        applyFromSync: (lease) => this.#noteLease(lease as EditLease),
      },
      askForLease: async () => this.takesLease && (await this.acquire('takeover')) === 'mine',
      snapshot: life.guard({ read: () => this.#read(), validate: async () => {}, contentOf, join: joinData }),
      connection: async (liesIn) => {
        if (this.lacksPlace) throw new SyncError('SYNC_PROVIDER_UNAVAILABLE');
        if (this.savedConnection) return this.savedConnection(liesIn);
        const login = { username: 'u', password: 'p', skipCertificateVerification: false };
        return { kind: 'webdav', conn: { collectionUrl: this.#target().url.href, ...login } };
      },
      accountConnection: () => {
        const { movedTo } = this;
        const login = { username: 'u', password: 'p', skipCertificateVerification: false };
        const collectionUrl = new URL(movedTo ?? '', this.#target().url).href;
        const move = async () => {
          this.folder = movedTo ?? this.folder;
        };
        return movedTo === null ? null : { connection: { kind: 'webdav', conn: { collectionUrl, ...login } }, move };
      },
      keepFolder: (...folder) => this.keepFolder(...folder),
      createProvider: (connection) =>
        createWebDavSyncProvider(life.guard({ invoke: this.nas.invoke }).invoke, {
          ...this.#target(),
          url: new URL(connection.kind === 'webdav' ? connection.conn.collectionUrl : ''),
        }),
      // The tests say when to upload and to download.
      clock: { now: () => this.#hours * 3_600_000, setTimer: () => 0, clearTimer() {} },
      now: this.now,
      isSignedIn: () => true,
      isOnline: () => true,
      isVisible: () => true,
      onVisibility: () => () => {},
      onLocalWrite: listen(this.#writes),
      onCircumstances: () => () => {},
      deviceLabel: () => this.label,
      platform: () => 'linux',
      appVersion: 'test',
      randomSpaceId: () => randomUUID().replaceAll('-', ''),
      startOutcome: () => this.outcome,
      saveEverything: async () => life.step(),
      reload: () => {
        life.isOver = true;
      },
    };
  }

  /** As at a start of the app: what was approved is applied, then the sync begins. */
  async start({ killAfter = Number.POSITIVE_INFINITY } = {}): Promise<void> {
    this.#writes.clear();
    this.#leaseListeners.clear();
    const life = new Life();
    life.stepsLeft = killAfter;
    this.life = life;
    const deps = this.#deps(life);
    const replace = (entries: readonly SyncEntry[]) => this.#replace(life, entries);
    this.outcome = await applyStagedSync({
      store: deps.store,
      readLocal: deps.snapshot.read,
      validateEntry: deps.snapshot.validate,
      ...life.guard({ replace }),
      contentOf,
      join: joinData,
      freeBytes: async () => (this.isFull ? 0 : null),
      now: this.now,
      deviceLabel: this.label,
    }).catch(() => ({ kind: 'none' }));
    this.controller = createSyncController(deps);
    await this.controller.start({ skipInitialRequests: true }).catch(() => {});
  }

  /** Does something as a user would. When the app was killed or loaded again, it starts. */
  async use(
    act: (controller: SyncController) => Promise<unknown>,
    { killAfter = Number.POSITIVE_INFINITY, meanwhile = null as (() => void) | null } = {},
  ) {
    this.#hours++;
    this.life.stepsLeft = killAfter;
    this.life.meanwhile = meanwhile;
    await act(this.controller).catch((error) => {
      // What the user is told is no failure of the test; what the test expects is.
      if (error instanceof Error && error.name === 'AssertionError') throw error;
    });
    this.life.stepsLeft = Number.POSITIVE_INFINITY;
    await this.controller.whenIdle();
    if (this.life.isOver) await this.start();
  }

  /** Applies what waits. With `killAfter` the start is cut off, and the next one goes on. */
  async apply({ killAfter = Number.POSITIVE_INFINITY } = {}): Promise<void> {
    await this.controller.markApplyAndReload().catch(() => {});
    if (!this.life.isOver) return;
    await this.start({ killAfter });
    if (this.life.isOver) await this.start();
  }

  /** Every sentence that the user can still reach here. */
  async reachable(): Promise<Set<string>> {
    const found = new Set(this.sentences);
    for (const { entries } of await this.store.listConflicts())
      for (const { file } of entries) for (const sentence of sentencesIn(await file.text())) found.add(sentence);
    return found;
  }
}
