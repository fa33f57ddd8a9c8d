import { beforeEach, expect, test, vi } from 'vitest';
import { type WebDavConnection, WebDavNetworkError } from '../../places/webdav';
import type { SermonTransfer } from '../../storage';
import { type ChangeFileKind, openText, readError, sealText } from './changeFolder';
import { exchangeWithNas } from './exchange';
import { downloadSermonChanges, uploadSermonChanges } from './sermonExchange';
import { chainOf, encodeRevision, revisionFileName, SERMON_REVISION_FILES } from './sermonRevisions';
import { SharedFolder } from './testing';

const KEY = 'a1'.repeat(32);
const NEW_KEY = 'b2'.repeat(32);
const revision = (letter: string) => letter.repeat(64);
const sermon = (id: string, own: string, parent?: string, title = '은혜'): SermonTransfer => ({
  kind: 'record',
  revision: revision(own),
  row: { id, title },
  ...(parent && { parentRevision: revision(parent) }),
});

const store = vi.hoisted(() => ({
  queue: new Map<string, SermonTransfer>(),
  applied: [] as string[],
}));
vi.mock('../../storage', async (load) => ({
  ...(await load<object>()),
  listPendingBrowserSermonChanges: async () =>
    [...store.queue].map(([record_id, { revision }]) => ({ record_id, revision, deleted_at: null })),
  readPendingBrowserSermonTransfer: async ({ record_id }: { record_id: string }) => store.queue.get(record_id) ?? null,
  acknowledgeBrowserSermonTransfer: async ({ record_id }: { record_id: string }) => store.queue.delete(record_id),
  async applyBrowserSermonTransfer(id: string, transfer: SermonTransfer) {
    store.applied.push(`${id}${transfer.revision[0]}`);
    return 'applied';
  },
}));

let shared: SharedFolder;
let folder: ReturnType<SharedFolder['of']>;
let accountKeys: string[] = [];
vi.mock('./webDavFolder', () => ({ webDavFolder: (_: unknown, kind: ChangeFileKind) => shared.of(kind) }));
vi.mock('./runBibleEditSync', () => ({ runBibleEditSync: async () => '' }));
vi.mock('../../backup', async (load) => ({ ...(await load<object>()), getAccountKeys: () => accountKeys }));
beforeEach(() => {
  shared = new SharedFolder();
  folder = shared.of(SERMON_REVISION_FILES);
  store.queue = new Map([['a', sermon('a', '1')]]);
  store.applied = [];
});

test('queued sermons are sent sealed and come out in the order in which they were written', async () => {
  expect(await uploadSermonChanges(folder, KEY)).toMatchObject({ acknowledged: 1 });
  store.queue = new Map([['a', sermon('a', '3', '2')]]);
  await uploadSermonChanges(folder, KEY);
  store.queue = new Map([['a', sermon('a', '2', '1')]]);
  await uploadSermonChanges(folder, KEY);
  expect(store.queue.size).toBe(0);
  for (const file of shared.files.values()) expect(await file.text()).not.toContain('은혜');
  // One refused request doesn't end the reading.
  const read = vi.fn(folder.read).mockRejectedValueOnce(readError('NAS', 429));
  const received = await downloadSermonChanges({ ...folder, read }, [KEY]);
  expect(received).toEqual({ applied: 3, unchanged: 0, conflicts: 0, unopened: 0 });
  expect(store.applied).toEqual(['a1', 'a2', 'a3']);
});

test('after a change of the recovery key older files still open, and one that does not is told and stops no other', async () => {
  const receive = () => exchangeWithNas({} as WebDavConnection, { direction: 'receive', recoveryKey: NEW_KEY });
  shared.files.set(await revisionFileName('cut', revision('9')), new Blob(['half of a fi']));
  await uploadSermonChanges(folder, KEY);
  store.queue = new Map([['b', sermon('b', '1')]]);
  await uploadSermonChanges(folder, NEW_KEY);
  expect(await receive()).toMatch(/적용 1건.*열지 못한 파일 2개/);
  accountKeys = [NEW_KEY, KEY];
  expect(await receive()).toMatch(/적용 2건.*열지 못한 파일 1개/);
  expect(store.applied).toEqual(['b1', 'a1', 'b1']);
});

test('a change whose first answer got lost counts as sent, and a foreign file of its name stays', async () => {
  const transfer = sermon('a', '1');
  const name = await revisionFileName('a', transfer.revision);
  shared.files.set(name, await sealText(encodeRevision({ recordId: 'a', transfer }), KEY));
  expect(await uploadSermonChanges(folder, KEY)).toMatchObject({ acknowledged: 1 });
  shared.files.set(name, await sealText('다른 내용', KEY));
  store.queue = new Map([['a', transfer]]);
  expect(await uploadSermonChanges(folder, KEY)).toMatchObject({ blocked: 1 });
  expect(await openText(shared.files.get(name) ?? new Blob(), KEY)).toBe('다른 내용');
  await expect(downloadSermonChanges(folder, [KEY])).rejects.toThrow('형식');
});

test('a sermon that was sent to the trash and then deleted for good is not refused', async () => {
  const deletion = { kind: 'tombstone', revision: revision('2'), deletedAt: '2026-05-01T09:30:00.000Z' } as const;
  for (const transfer of [{ ...deletion, parentRevision: revision('1') }, deletion]) {
    store.queue = new Map([['a', transfer]]);
    expect(await uploadSermonChanges(folder, KEY)).toMatchObject({ acknowledged: 1 });
  }
});

test.each([
  ['429', 'acknowledged', readError('NAS', 429)],
  ['503', 'acknowledged', readError('NAS', 503)],
  ['no answer', 'acknowledged', new WebDavNetworkError('timeout')],
  ['403', 'blocked', readError('NAS', 403)],
])('a file that is there already and can’t be read back (%s): %s', async (_, outcome, failure) => {
  const transfer = sermon('a', '1');
  const name = await revisionFileName('a', transfer.revision);
  shared.files.set(name, await sealText(encodeRevision({ recordId: 'a', transfer }), KEY));
  const read = vi.fn(folder.read).mockRejectedValueOnce(failure);
  expect(await uploadSermonChanges({ ...folder, read }, KEY)).toMatchObject({ [outcome]: 1 });
});

test('a busy server is asked three times, one that names a long wait only once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const create = vi.fn(async () => ({ status: 'retry' as const, retryAfterMs: 2000 }));
  const sending = uploadSermonChanges({ ...folder, create }, KEY);
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(2000);
    expect(create).toHaveBeenCalledTimes(3);
  });
  expect(await sending).toMatchObject({ deferred: 1 });
  create.mockResolvedValue({ status: 'retry', retryAfterMs: 45_000 });
  expect(await uploadSermonChanges({ ...folder, create }, KEY)).toMatchObject({ deferred: 1 });
  expect(create).toHaveBeenCalledTimes(4);
  vi.useRealTimers();
});

test.each([
  ['a chain', [sermon('a', '2', '1'), sermon('a', '1', '0')], '12'],
  ['two heirs of one revision', [sermon('a', '2', '1'), sermon('a', '3', '1')], undefined],
  ['a gap', [sermon('a', '1', '0'), sermon('a', '3', '2')], undefined],
  ['a ring', [sermon('a', '1', '2'), sermon('a', '2', '1')], undefined],
  ['a head on a ring', [sermon('a', '3', '1'), sermon('a', '1', '2'), sermon('a', '2', '1')], undefined],
])('%s', (_, transfers, order) => {
  expect(
    chainOf(transfers)
      ?.map((transfer) => transfer.revision[0])
      .join(''),
  ).toBe(order);
});
