/*
 * Runs sync, backup and restore against the real record store and looks at what is stored
 * afterwards. Most tests first write raw records, then call the exchange functions and compare the
 * counts, the exported lists or the short form that `stored` gives. Times are set relative to one
 * fixed `now`, since the newer change wins and the limits of a day and a year depend on it. The
 * tests share the store, so it is emptied after each of them.
 */
import { afterEach, expect, test } from 'vitest';
import { type BibleEditRecord, defaultVersionSettings, type EditedPlace, type UndoMarker } from './bibleEditRecord';
import { loadAllOverrideRecords } from './bibleTextOverrideStore';
import {
  countWaitingBibleEdits,
  exportBackupRecords,
  exportBibleEditSyncState,
  importOverridesFromBackup,
  importTextEditsFromBackup,
  importTombsFromBackup,
  mergeRemoteBibleEdits,
  purgeExpiredTombs,
  replaceAllOverrideRecords,
  replaceAllTombRecords,
} from './editExchange';
import { writeRawOverrideRecords } from './editRecords';
import { letterEdit } from './verseEditAction';

const DAY = 86_400_000;
const now = Date.now();
const dev = 'a'.repeat(16);
const place = (verse: number): EditedPlace => ({ versionCode: 'krv', book: '요한일서', chapter: 1, verse });
/**
 * The stamp goes in after `letterEdit`, so that a test decides the time and the device itself.
 */
const edit = (verse: number, updatedAt: number, text = '고침') => ({
  ...letterEdit(place(verse), '본문', text),
  updatedAt,
  dev,
});
const undone = (verse: number, updatedAt: number): UndoMarker => ({
  kind: 'verseTomb',
  schema: 1,
  ...place(verse),
  updatedAt,
  dev,
});
const settings = (updatedAt: number, sourceApply: boolean) => ({
  ...defaultVersionSettings('krv'),
  updatedAt,
  sourceApply,
});
/**
 * Settings have no verse and show as 0. Times and texts are left out, so tests that care about
 * them compare whole records.
 */
const stored = async () =>
  (await loadAllOverrideRecords()).map((record) => [record.kind, record.kind === 'version' ? 0 : record.verse]);

afterEach(() => writeRawOverrideRecords([]));

test('the newer change wins, whichever device made it', async () => {
  await writeRawOverrideRecords([edit(1, now - 10), edit(2, now), edit(4, now - 10), settings(now - 10, true)]);
  const phone = [undone(1, now - 5), edit(2, now - 5, '옛것'), undone(3, now), settings(now, false)];
  // The earlier spelling of the book must still meet the stored verse 4. The old edit of verse 1
  // loses to the phone's undo marker before anything is compared with the store, so it isn't
  // counted as unchanged.
  const tablet = [{ ...edit(4, now), book: '요한1서' }, edit(1, now - 20)];
  expect(await mergeRemoteBibleEdits([phone, tablet])).toEqual({
    applied: 1,
    removed: 1,
    tombsStored: 1,
    settings: 1,
    unchanged: 1,
    rejectedDevices: 0,
    futureRejected: 0,
  });
  expect(await stored()).toEqual([
    ['version', 0],
    ['verseTomb', 1],
    ['verseText', 2],
    ['verseTomb', 3],
    ['verseText', 4],
  ]);
  // The newer time comes from the phone, but `sourceApply` stays as this device had it.
  expect(await exportBibleEditSyncState()).toContainEqual(settings(now, true));
});

test('a list with a broken record or a wrong clock is refused whole; the others still count', async () => {
  // The first entry is sound, yet it must not get in, because the second has no time or place.
  const broken = [edit(1, now), { kind: 'verseText' }];
  const ahead = [edit(2, now + 2 * DAY)];
  // Three lists are refused: one for its entry, one for its clock and one for not being a list.
  // Only the clock counts as `futureRejected`.
  expect(await mergeRemoteBibleEdits([broken, ahead, 'text', [edit(3, now)]])).toMatchObject({
    applied: 1,
    rejectedDevices: 3,
    futureRejected: 1,
  });
  expect(await stored()).toEqual([['verseText', 3]]);
});

test('an edit from a day when the clock was wrong keeps no other edit of the device from the rest', async () => {
  await writeRawOverrideRecords([edit(1, now), edit(2, now + 2 * DAY), settings(now + 2 * DAY, false)]);
  expect([await exportBibleEditSyncState(), await countWaitingBibleEdits()]).toEqual([[edit(1, now)], 2]);
  // A day later the limit is exactly `now + 2 * DAY`, and a time on the limit passes.
  expect(await exportBibleEditSyncState(now + DAY)).toHaveLength(3);
});

test('undo markers are forgotten after a year', async () => {
  await writeRawOverrideRecords([undone(1, now - 366 * DAY), undone(2, now - 364 * DAY)]);
  // The export skips the expired marker but leaves it stored, so the purge still finds one to
  // remove.
  expect(await exportBibleEditSyncState()).toEqual([undone(2, now - 364 * DAY)]);
  expect(await purgeExpiredTombs()).toBe(1);
  expect(await stored()).toEqual([['verseTomb', 2]]);
});

test('a backup brings each list back and leaves the others alone', async () => {
  await writeRawOverrideRecords([settings(now, false), edit(1, now), undone(2, now)]);
  const { overrides, textEdits, tombs } = await exportBackupRecords();
  expect([overrides, textEdits, tombs].map((list) => list.length)).toEqual([1, 1, 1]);

  await replaceAllTombRecords([]);
  // Work records are skipped, so this list counts as empty and clears the spacing family, here the
  // settings. The letter edit belongs to another family and stays.
  await replaceAllOverrideRecords([{ kind: 'op', opId: 'x' }]);
  expect(await stored()).toEqual([['verseText', 1]]);
  await replaceAllOverrideRecords(importOverridesFromBackup(overrides));
  expect(await stored()).toEqual([
    ['version', 0],
    ['verseText', 1],
  ]);
});

// The size is checked before any entry is read, so an array of holes is enough for the last case.
test.each<[(list: unknown) => unknown, unknown, string]>([
  [importOverridesFromBackup, {}, '띄어쓰기 보정 백업 형식이 올바르지 않습니다.'],
  [importOverridesFromBackup, [edit(1, now)], '띄어쓰기 보정 백업에 허용되지 않은 항목이 있습니다.'],
  [importTextEditsFromBackup, [undone(1, now)], '글자 수정 백업에 올바르지 않은 항목이 있습니다.'],
  [importTombsFromBackup, Array(200_001), '되돌리기 표지 백업 항목이 너무 많아 복원할 수 없습니다.'],
])('refuses a damaged backup list', (check, list, message) => {
  expect(() => check(list)).toThrow(message);
});

test('nothing is restored when one entry is wrong', async () => {
  await writeRawOverrideRecords([settings(now, false)]);
  // The first entry is sound and would turn `sourceApply` on. It must not be stored, because the
  // whole list is checked before the store is changed.
  const list: BibleEditRecord[] = [settings(now, true), edit(1, now)];
  await expect(replaceAllOverrideRecords(list)).rejects.toThrow('글자 수정 기록은 이 경로로');
  expect(await loadAllOverrideRecords()).toEqual([settings(now, false)]);
});

test('a backup that names a verse twice brings its later record', () => {
  // The record further down the list wins although its time is 5 ms earlier: place in the list
  // counts here, not the clock. It takes the position of the one it replaces, hence the order
  // below.
  const [first, other, later] = [edit(1, now), edit(2, now), edit(1, now - 5, '나중')];
  expect(importTextEditsFromBackup([first, other, later])).toEqual([later, other]);
});

test('sync counts time by the clock it is given, and tells the verses before the settings', async () => {
  // By the real clock this edit would be refused as too far ahead; by the given one it is current
  // and the undo marker is 400 days old, past its year.
  const later = now + 400 * DAY;
  await writeRawOverrideRecords([settings(now, false), undone(1, now)]);
  expect(await mergeRemoteBibleEdits([[edit(2, later)]], { now: later })).toMatchObject({ applied: 1 });
  expect((await exportBibleEditSyncState(later)).map(({ kind }) => kind)).toEqual(['verseText', 'version']);
  expect(await purgeExpiredTombs(later)).toBe(1);
});
