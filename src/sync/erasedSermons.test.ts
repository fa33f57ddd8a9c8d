/*
 * Runs the erasure of slides against real deck and sermon storage, with a faked clock and a mocked
 * list of conflict copies. One sermon goes through three stages: erased but still in a copy, back
 * in the database, and erased with no copy left.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { listDeckRecords, restoreDeckRecords } from '../deck';
import { dbRun, readDomainDbSnapshot, replaceDomainDbSnapshot } from '../storage';
import { newInstallation } from '../storage/testing';
import { getSyncStore, toStored } from './engine/versions/syncStore';
import { eraseSlidesOfErased } from './erasedSermons';

const DECK = 'halvenmoor.pptStudio.slides.v3:';
const decks = async () => Object.keys(await listDeckRecords()).map((key) => key.slice(DECK.length));
const addSermon = (id: string) =>
  dbRun('sermons', "INSERT INTO sermons (id, created_at, updated_at) VALUES (?, '2026-01-04', '2026-01-04')", [id]);
const sermons = async () => (await readDomainDbSnapshot(['sermons'])).sermons;

beforeEach(async () => {
  await newInstallation();
  await restoreDeckRecords({}, { replace: true });
});

test('slides go a month after another device has deleted their sermon for good, but not before the last copy of it', async () => {
  // Only Date is faked, so the timers that storage may wait on still run.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  // 'elsewhere' gets slides but no sermon here, and its slides must outlast every step.
  for (const id of ['erased', 'kept', 'elsewhere']) await restoreDeckRecords({ [DECK + id]: '{}' });
  for (const id of ['erased', 'kept']) await addSermon(id);
  const before = await sermons();
  // As the version of the other device has it.
  await dbRun('sermons', "DELETE FROM sermons WHERE id = 'erased'");
  await dbRun('sermons', 'CREATE TABLE sermon_sync_remote (id TEXT PRIMARY KEY, revision TEXT NOT NULL)');
  // 'erased' is now named here without a row in sermons, while 'kept' has both.
  await dbRun('sermons', "INSERT INTO sermon_sync_remote VALUES ('erased', 'r'), ('kept', 'r')");
  const after = await sermons();

  // The hash can be a plain word, since sermonsInCopies uses it only to drop duplicate files.
  const entries = [toStored({ kind: 'domain-db', name: 'sermons', bytes: before, sha256: 'before' })];
  const copy = { id: '', order: 1, fromGeneration: 1, replacedBy: 2, deviceLabel: '', at: '', entries };
  // The databases of the tests can't hold files.
  const conflicts = vi.spyOn(getSyncStore(), 'listConflicts').mockResolvedValue([copy]);
  await eraseSlidesOfErased();
  // An id given outright skips the month's wait, so only the copy holds these slides back.
  await eraseSlidesOfErased(['erased']);
  expect(await decks()).toEqual(['elsewhere', 'erased', 'kept']);

  // With the sermon back and no copy left, its slides stay because it no longer counts as erased.
  await replaceDomainDbSnapshot({ sermons: before });
  conflicts.mockResolvedValue([]);
  await eraseSlidesOfErased();
  expect(await decks()).toEqual(['elsewhere', 'erased', 'kept']);

  await replaceDomainDbSnapshot({ sermons: after });
  const inDays = async (days: number) => {
    // Each call moves on from the last: 0, 29, then 1 more makes 30 days, the first moment that
    // meets the limit.
    vi.setSystemTime(Date.now() + days * 86_400_000);
    await eraseSlidesOfErased();
    return decks();
  };
  expect([await inDays(0), await inDays(29)]).toEqual(Array(2).fill(['elsewhere', 'erased', 'kept']));
  expect(await inDays(1)).toEqual(['elsewhere', 'kept']);
});
