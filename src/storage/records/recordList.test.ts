import { beforeEach, expect, test, vi } from 'vitest';
import { listDatabase, readRecordPicture } from './listDatabases';
import { recordList } from './recordList';

interface Note {
  id: string;
  [field: string]: unknown;
}

const FAILED = ['실패', 'failed'] as const;
const newList = (database: string) =>
  recordList<Note>({ database, key: 'notes', failures: { open: FAILED, read: FAILED, save: FAILED } });

let count = 0;
let name = '';
let list = newList(name);
beforeEach(() => {
  name = `notes-${++count}`;
  list = newList(name);
});

const bare = (seed: string) => btoa(`\x89PNG\r\n\x1a\n\0${seed.repeat(300)}`);
const url = (seed: string) => `data:image/png;base64,${bare(seed)}`;
const pictureKeys = async () =>
  (await (await listDatabase(name)()).getAllKeys('data')).filter((key) => key.startsWith('record-picture:'));

test('pictures anywhere in a record are stored once, come back as saved, and go when nothing names them', async () => {
  const notes = [
    { id: 'a', image: url('a'), content: JSON.stringify({ html: `<img src="${url('a')}">`, history: [bare('b')] }) },
    { id: 'b', slides: [{ image: bare('b') }], odd: 'data:image/png;base64,abc', text: `of ${bare('c')}` },
  ];
  await list.change((records) => records.push(...notes));
  const [first] = await list.read();
  expect(JSON.stringify(first)).not.toContain('iVBOR');
  expect(await pictureKeys()).toHaveLength(2);
  expect(await (await readRecordPicture(String(first?.image))).text()).toContain('a'.repeat(300));
  expect(await list.readWhole()).toEqual(notes);

  await list.change((records) => records.shift());
  expect(await pictureKeys()).toHaveLength(1);
  await expect(readRecordPicture(String(first?.image))).rejects.toMatchObject({ code: 'IMAGE_UNREADABLE' });
  await list.replaceWhole([]);
  expect(await pictureKeys()).toEqual([]);
});

test('who only looks gets the same list until anybody stores another', async () => {
  await list.change((records) => records.push({ id: 'a' }));
  const first = await list.look();
  expect(await list.look()).toBe(first);
  await list.change((records) => records.push({ id: 'b' }));
  const [second, third] = await Promise.all([list.look(), list.look()]);
  expect(second).toEqual([{ id: 'a' }, { id: 'b' }]);
  expect(third).toBe(second);
  expect(first).toEqual([{ id: 'a' }]);
  const ofAnotherWindow = newList(name);
  await ofAnotherWindow.replaceWhole([{ id: 'c' }]);
  expect(await list.look()).toEqual([{ id: 'c' }]);
});

test('a picture taken from another list outlives it there', async () => {
  const other = newList(`${name}-other`);
  await other.replaceWhole([{ id: 'a', image: url('a') }]);
  const taken = await other.read();
  await list.change((records) => records.push(...taken));
  await other.replaceWhole([]);
  expect(await list.readWhole()).toEqual([{ id: 'a', image: url('a') }]);
});

test('an older list changes over at its first use, whole or not at all', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const notes = Array.from({ length: 50 }, (_, i) => ({ id: `${i}`, image: url(`${i}`) }));
  await (await listDatabase(name)()).put('data', notes, 'notes');
  const { put } = IDBObjectStore.prototype;
  let puts = 0;
  const failing = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    ...args
  ) {
    if (++puts === 25) throw new DOMException('full', 'QuotaExceededError');
    return put.apply(this, args);
  });
  expect(await list.read()).toEqual(notes);
  expect(await pictureKeys()).toEqual([]);
  failing.mockRestore();
  expect(JSON.stringify(await list.read())).not.toContain('iVBOR');
  expect(await pictureKeys()).toHaveLength(50);
  expect(await list.readWhole()).toEqual(notes);
});

test.each([
  ['nothing', null],
  ['other letters', [{ id: 'a', text: '태초예' }]],
])('a list of which the disk gives %s is never written over', async (_name, damaged) => {
  await list.change((records) => records.push({ id: 'a', text: '태초에' }));
  const db = await listDatabase(name)();
  await db.put('data', damaged, 'notes');
  await expect(list.read()).rejects.toMatchObject({ code: 'RECORDS_DAMAGED' });
  await expect(list.change((records) => records.push({ id: 'b' }))).rejects.toThrow('손상');
  expect(await db.get('data', 'notes')).toEqual(damaged);
  await list.replaceWhole([{ id: 'restored' }]);
  expect(await list.read()).toEqual([{ id: 'restored' }]);
});

test('whoever saves on a full disk hears that it is full, not only that the save has ended', async () => {
  const { put } = IDBObjectStore.prototype;
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (this: IDBObjectStore, ...args) {
    const request = put.apply(this, args);
    queueMicrotask(() => Reflect.get(this.transaction, '_abort').call(this.transaction, 'QuotaExceededError'));
    return request;
  });
  await expect(list.change((notes) => notes.push({ id: 'a' }))).rejects.toMatchObject({ name: 'QuotaExceededError' });
});
