/*
 * Runs `losesContent` and `joinStaged` on small SQLite files, with the app's own content reader
 * and join. Helpers build a database, export it and store it with its hash, so the cases differ in
 * rows, tables and staging fields.
 */
import { expect, test } from 'vitest';
import { joinDataSets, openSqlite } from '../../../storage';
import { sha256Hex } from '../../space';
import { readEntryContent } from '../data/entryContent';
import { joinStaged, losesContent } from './apply';
import { newSyncMeta, type SyncStaging, toStored } from './syncStore';

async function databaseWith(notes: readonly string[]) {
  const db = await openSqlite();
  db.script('CREATE TABLE items (id, note)');
  for (const note of notes) db.run('INSERT INTO items VALUES (?, ?)', [note, note]);
  const bytes = db.export();
  db.close();
  return toStored({ kind: 'domain-db', name: 'idea-bank', bytes, sha256: await sha256Hex(bytes) });
}

test.each([
  ['all, in a file of the same size', [], true],
  ['one', ['둘째'], false],
  ['none', ['첫째', '둘째'], false],
])('of a few short notes another device has lost %s', async (_, left, isLoss) => {
  const own = await databaseWith(['첫째', '둘째']);
  const staged = await databaseWith(left);
  // SQLite files grow by whole pages, so a few short notes don't change the size. Equal sizes show
  // that the loss has to be found by reading the content.
  expect(staged.file.size).toBe(own.file.size);
  const staging: SyncStaging = {
    generation: 2,
    approved: true,
    createdAt: '',
    manifest: null,
    entries: [staged],
    manifestDigest: '',
    fromLabel: null,
  };
  // With `hasOwn` false, only a data set that became empty is a loss: one note left of two still
  // gives a sum, so the result is false.
  expect(await losesContent({ contentOf: readEntryContent }, staging, [own], false)).toBe(isLoss);
});

test('a backup that another device has restored doubles no sermon again where the missed versions were joined', async () => {
  const sermons = async (rows: readonly string[], isRestored: boolean) => {
    const db = await openSqlite();
    db.script('CREATE TABLE sermons (id, content, updated_at)');
    if (isRestored) db.script('CREATE TABLE sermon_sync_remote (id, revision)');
    for (const [at, content] of rows.entries()) db.run('INSERT INTO sermons VALUES (?, ?, ?)', [`a${at}`, content, at]);
    const bytes = db.export();
    db.close();
    return toStored({ kind: 'domain-db', name: 'sermons', bytes, sha256: await sha256Hex(bytes) });
  };
  const own = await sermons(['첫 문장. 둘째.'], false);
  const staging: SyncStaging = {
    generation: 5,
    approved: true,
    createdAt: '',
    manifest: { space_id: 's', generation: 5, entries: [] } as never,
    entries: [await sermons(['첫 문장. 넷째.', '첫 문장. 둘째. 셋째.'], true)],
    shared: [own],
    withAll: ['domain-db/sermons'],
    manifestDigest: '',
    fromLabel: null,
  };
  // The base hash is that of `own`, which therefore counts as unchanged. With its key in `withAll`
  // the state is 'newer', and the staged entry is taken as it is, without a join.
  const meta = newSyncMeta({ spaceId: 's', baseGeneration: 1, baseEntryHashes: { 'domain-db/sermons': own.sha256 } });
  const context = { join: joinDataSets, contentOf: readEntryContent };
  expect(await joinStaged(context, staging, meta, [own])).toEqual({ entries: staging.entries, conflicts: false });
  // Without `withAll`, a manifest that has no `joined_since` makes the state 'unsure', so an
  // unchanged own file no longer settles the matter.
  const { withAll, ...unsure } = staging;
  expect(await joinStaged(context, unsure, meta, [own])).toMatchObject({ conflicts: true });
});
