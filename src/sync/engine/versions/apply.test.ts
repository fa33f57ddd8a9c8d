import { expect, test } from 'vitest';
import { openSqlite } from '../../../storage';
import { sha256Hex } from '../../space';
import { readEntryContent } from '../data/entryContent';
import { losesContent } from './apply';
import { type SyncStaging, toStored } from './syncStore';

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
  expect(await losesContent({ contentOf: readEntryContent }, staging, [own], false)).toBe(isLoss);
});
