/*
 * Plays the sync of sermons between devices: edits fill a queue, an entry is read as a transfer
 * and acknowledged, and the transfer is applied elsewhere. A second device is a new installation
 * made in the middle of a test, while transfers from the first live on in variables. Revisions tie
 * the steps together, since a transfer names the revision it was made from and is weighed against
 * the one that the receiver holds. The cases cover edits during an upload, the trash, conflicts
 * and records that are refused.
 */
import { beforeEach, expect, test } from 'vitest';
import { addSermon, newInstallation } from '../testing/domainDatabases';
import { readDomainDbSnapshot, replaceDomainDbSnapshot } from './domainSnapshots';
import { dbQuery, dbRun } from './mobileDomainSqlite';
import { readBrowserRecordSnapshot, updateBrowserRecordSnapshot } from './recordRevisions';
import * as queue from './sermonQueue';

beforeEach(newInstallation);

const read = (id: string) => readBrowserRecordSnapshot('sermons', 'sermons', id);
/**
 * Reads the current revision just before writing, so the edit succeeds whatever was written
 * earlier and the change is queued with it.
 */
async function edit(id: string, title: string) {
  const revision = (await read(id))?.revision ?? '';
  const sql = 'UPDATE sermons SET title = ? WHERE id = ?';
  return updateBrowserRecordSnapshot('sermons', 'sermons', id, revision, () => ({ sql, params: [title, id] }));
}
/**
 * Sends the first entry of the queue. The transfer must be read before the acknowledgement, which
 * takes the entry out of the queue.
 */
async function upload() {
  const [entry] = await queue.listPendingBrowserSermonChanges();
  if (!entry) throw new Error('Nothing to upload');
  const transfer = await queue.readPendingBrowserSermonTransfer(entry);
  expect(await queue.acknowledgeBrowserSermonTransfer(entry)).toBe(true);
  return transfer as queue.SermonTransfer;
}

test('uploads a sermon as it is now, not as it was when it was listed', async () => {
  expect(await queue.listPendingBrowserSermonChanges()).toEqual([]);
  expect(await queue.readPendingBrowserSermonTransfer({ record_id: 'a', revision: 'x' })).toBeNull();
  await addSermon('a');
  const original = (await read('a'))?.revision;
  await edit('a', '하나');
  const [listed] = await queue.listPendingBrowserSermonChanges();
  await edit('a', '둘');
  if (!listed) throw new Error('not listed');
  // The second edit gave the queued entry a new revision, so the listed one no longer matches and
  // can be neither read nor acknowledged.
  expect(await queue.readPendingBrowserSermonTransfer(listed)).toBeNull();
  expect(await queue.acknowledgeBrowserSermonTransfer(listed)).toBe(false);
  // Two edits became one entry. It carries the newest row, but its parent is still the revision
  // from before the first edit, as nothing was uploaded in between.
  expect(await upload()).toMatchObject({ kind: 'record', row: { title: '둘' }, parentRevision: original });
  expect(await queue.listPendingBrowserSermonChanges()).toEqual([]);
});

test('what is written during an upload continues what was sent, so that other devices take both', async () => {
  await addSermon('a');
  await edit('a', '하나');
  const [listed] = await queue.listPendingBrowserSermonChanges();
  const sent = listed && (await queue.readPendingBrowserSermonTransfer(listed));
  if (!sent) throw new Error('not listed');
  await edit('a', '둘');
  // The entry now stands for the second edit; acknowledging the first must not remove it.
  expect(await queue.acknowledgeBrowserSermonTransfer(listed)).toBe(false);
  // Makes the sent revision the parent of the waiting change. Without this the parent would still
  // be the revision before the first edit, and a device that holds the sent version could not see
  // the next one as its successor.
  expect(await queue.continueUploadedSermonTransfer(listed)).toBe(true);
  const next = await upload();
  expect(next).toMatchObject({ row: { title: '둘' }, parentRevision: sent.revision });
  // The queue is empty after the upload, so there is nothing left to continue.
  expect(await queue.continueUploadedSermonTransfer(listed)).toBe(false);
  await newInstallation();
  expect(await queue.applyBrowserSermonTransfer('a', sent)).toBe('applied');
  expect(await queue.applyBrowserSermonTransfer('a', next)).toBe('applied');
});

test('moves sermons to the trash, back, and out for good', async () => {
  await addSermon('a');
  expect(await queue.setBrowserSermonTrashState('a', true)).toBe(true);
  // False means that the sermon was already in the wanted state.
  expect(await queue.setBrowserSermonTrashState('a', true)).toBe(false);
  const trashed = await upload();
  expect(trashed.kind).toBe('tombstone');
  // The other side knows the sermon by the deletion that it got.
  await queue.setBrowserSermonTrashState('a', false);
  expect(await upload()).toMatchObject({ kind: 'record', parentRevision: trashed.revision });
  await queue.setBrowserSermonTrashState('a', true);
  // A sermon in the trash still has its row and does not count as erased until the trash is
  // emptied.
  expect(await queue.listErasedSermons()).toEqual([]);
  expect(await queue.emptyBrowserSermonTrash()).toBe(1);
  expect(await queue.emptyBrowserSermonTrash()).toBe(0);
  // Compared as sets, so an id that is listed twice before the upload passes too; after the upload
  // it must be there exactly once.
  expect(new Set(await queue.listErasedSermons())).toEqual(new Set(['a']));
  // The row is gone by now, yet its deletion can still be uploaded.
  expect((await upload()).kind).toBe('tombstone');
  expect(await queue.listErasedSermons()).toEqual(['a']);
  expect(await dbQuery('sermons', 'SELECT * FROM sermons')).toEqual([]);
});

test('takes over changes of another device, but never over own ones', async () => {
  await addSermon('a');
  await edit('a', '하나');
  const first = await upload();
  await edit('a', '둘');
  const second = await upload();
  await newInstallation();

  // Without a parent the transfer is a first version, which a device that has no such sermon can
  // take.
  expect(await queue.applyBrowserSermonTransfer('a', { ...first, parentRevision: undefined })).toBe('applied');
  expect(await queue.applyBrowserSermonTransfer('a', first)).toBe('unchanged');
  expect(await queue.applyBrowserSermonTransfer('a', second)).toBe('applied');
  expect((await read('a'))?.row.title).toBe('둘');
  // The device holds the second version, while the first one names an older revision as its
  // parent, so applying it would go back.
  expect(await queue.applyBrowserSermonTransfer('a', first)).toBe('conflict');

  await edit('a', '여기서');
  const deletion = {
    kind: 'tombstone',
    revision: 'f'.repeat(64),
    deletedAt: 'T',
    parentRevision: second.revision,
  } as const;
  // The deletion was made from the second version, but the row has been edited here since. Only a
  // deletion whose parent is that edit's revision is applied below.
  expect(await queue.applyBrowserSermonTransfer('a', deletion)).toBe('conflict');
  const own = await upload();
  expect(await queue.applyBrowserSermonTransfer('a', { ...deletion, parentRevision: own.revision })).toBe('applied');
  // A tombstone sets deleted_at and leaves the other columns as they were.
  expect((await read('a'))?.row).toMatchObject({ title: '여기서', deleted_at: 'T' });
});

test('a new device gets a sermon whose first version was never sent, as after a restored backup', async () => {
  await addSermon('a');
  await edit('a', '하나');
  const sent = await upload();
  // The parent is the revision that addSermon made, which was never sent, so the new device cannot
  // know it. Having no row for this id, it takes the transfer all the same.
  expect(sent.parentRevision).toBeTruthy();
  await newInstallation();
  expect(await queue.applyBrowserSermonTransfer('a', sent)).toBe('applied');
  expect((await read('a'))?.row.title).toBe('하나');

  await queue.setBrowserSermonTrashState('a', true);
  await queue.emptyBrowserSermonTrash();
  await upload();
  // The row is missing here as well, but this time because it was erased. The old transfer must
  // not bring it back.
  expect(await queue.applyBrowserSermonTransfer('a', sent)).toBe('conflict');
});

test('what was never sent before a sermon went to the trash stays there when another device takes it out', async () => {
  await addSermon('a', '보낸 글');
  await edit('a', '보낸 제목');
  const sent = await upload();
  await edit('a', '보내지 않은 제목');
  await queue.setBrowserSermonTrashState('a', true);
  const deletion = await upload();
  // Keeps the state of the first device, with the unsent title in its trash, so that the test can
  // return to it after playing the second one.
  const here = await readDomainDbSnapshot(['sermons']);

  await newInstallation();
  await queue.applyBrowserSermonTransfer('a', { ...sent, parentRevision: undefined });
  expect(await queue.applyBrowserSermonTransfer('a', deletion)).toBe('applied');
  // The second device only ever got the sent title, so taking the sermon out of its trash sends
  // that title back.
  await queue.setBrowserSermonTrashState('a', false);
  const back = await upload();

  await replaceDomainDbSnapshot(here);
  expect(await queue.applyBrowserSermonTransfer('a', back)).toBe('applied');
  const sermons = () => dbQuery('sermons', 'SELECT title, deleted_at IS NULL AS live FROM sermons ORDER BY id');
  // The returning version takes the place of the sermon. The unsent one remains as a row of its
  // own in the trash, with a suffix on its title that marks it as earlier content.
  const both = [
    { title: '보낸 제목', live: 1 },
    { title: '보내지 않은 제목 (이전 내용)', live: 0 },
  ];
  expect(await sermons()).toEqual(both);
});

test('refuses a record that no sermon of this app can be', async () => {
  const row = { id: 'a', title: 't', topic: '', content: '', status: 'draft', category: null, tags: null };
  const rest = { bible_verses: null, created_at: '', updated_at: '', deleted_at: null, extra_json: '{}' };
  const apply = (fields: object) =>
    queue.applyBrowserSermonTransfer('a', {
      kind: 'record',
      revision: 'e'.repeat(64),
      row: { ...row, ...rest, ...fields },
    });
  expect(await apply({ title: 5 })).toBe('conflict');
  // A record has to be a live sermon; a deletion travels as a tombstone.
  expect(await apply({ deleted_at: 'T' })).toBe('conflict');
  expect(await apply({ id: 'b' })).toBe('conflict');
  // This row has the right form, but the made-up revision is not its checksum. That throws,
  // whereas the malformed rows above are answered with a conflict.
  await expect(apply({})).rejects.toThrow('does not match the local schema or revision hash');
  // Matches no row, as nothing was stored, but shows that the database still takes writes after
  // the refusals.
  await dbRun('sermons', "UPDATE sermons SET title = 'x'");
  expect(await dbQuery('sermons', 'SELECT * FROM sermons')).toEqual([]);
});
