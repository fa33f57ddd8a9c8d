import { openDB } from 'idb';
import { afterEach, expect, test, vi } from 'vitest';
import { buildSpacingPatch, storeResourceBundle, textLayer } from '../../scripture';
import { type BibleEditRecord, type EditedPlace, verseKeyOf } from './bibleEditRecord';
import { readVerseToEdit } from './bibleRawVerse';
import {
  changeVersionSettings,
  deleteVerseOverrides,
  deleteVerseTextEdits,
  loadAllOverrideRecords,
  loadOverrides,
  saveVerseEdit,
  saveVerseOverrides,
} from './bibleTextOverrideStore';
import { readEditStatus } from './editExport';
import { subscribeOverrides } from './editNews';
import { writeRawOverrideRecords } from './editRecords';
import { letterEdit, spacingEdit } from './verseEditAction';

const BASE = '태초에 하나님이 천지를';
const place = (verse: number, book = '창세기'): EditedPlace => ({ versionCode: 'krv', book, chapter: 1, verse });
const keyOf = (verse: number) => verseKeyOf(place(verse));

const patch = buildSpacingPatch(BASE, '태초에 하나님이 천 지를');
if (!patch) throw new Error('no patch');
const byHand = (verse: number, book?: string) => spacingEdit(place(verse, book), BASE, patch);
const byRule = (verse: number, batchId = 'batch') => ({ ...spacingEdit(place(verse), BASE, patch, 'rule'), batchId });
const letters = (verse: number, text = '처음에') => letterEdit(place(verse), BASE, text);

afterEach(async () => {
  vi.useRealTimers();
  await writeRawOverrideRecords([]);
});

test('a verse shows its newest edit, until it is restored', async () => {
  const heard = vi.fn();
  const stop = subscribeOverrides(heard);
  expect(await saveVerseEdit(place(1), BASE, byHand(1))).toEqual({ ok: true });
  expect(await saveVerseEdit(place(1), BASE, letters(1))).toEqual({ ok: true });
  const edited = await loadOverrides('KRV', { book: '창세기', chapter: 1 });
  expect([edited.verses.size, edited.texts.get(keyOf(1))?.text]).toEqual([0, '처음에']);
  expect((await loadOverrides('krv', { book: '창세기', chapter: 2 })).texts.size).toBe(0);

  await saveVerseEdit(place(1), BASE, null);
  expect((await loadOverrides('krv')).texts.size).toBe(0);
  expect(await loadAllOverrideRecords()).toMatchObject([{ kind: 'verseTomb', verse: 1 }]);
  expect(heard.mock.calls).toEqual([['krv'], ['krv'], ['krv']]);
  stop();
});

test('an edit that does not fit the verse is refused', async () => {
  const other = '다른 본문';
  expect(await saveVerseEdit(place(1), other, byHand(1))).toEqual({ ok: false, reason: 'fingerprint' });
  expect(await saveVerseEdit(place(1), '태초에  하나님이 천지를', byHand(1))).toMatchObject({
    reason: 'not-space-change',
  });
  expect(await saveVerseEdit(place(1), BASE, letters(1, '태초에하나님이 천지를'))).toMatchObject({
    reason: 'not-text-change',
  });
  expect(await saveVerseEdit(place(2), BASE, byHand(1))).toMatchObject({ reason: 'invalid' });
  expect(await loadAllOverrideRecords()).toEqual([]);
});

test("an edit made before the blanks around Strong's numbers were read well is shown, opened and counted", async () => {
  const text = 'God<WH430> created<WH1254> <WH853>the heaven<WH8064>';
  await storeResourceBundle('tagged', 'bible', { books: { 창세기: [{ chapter: 1, verses: [{ verse: 1, text }] }] } });
  const edited = { ...place(1), versionCode: 'tagged' };
  const edit = letterEdit(edited, 'God createdthe heaven', 'God made the heaven');
  await writeRawOverrideRecords([{ ...edit, dev: 'f'.repeat(16) }]);
  const undo = textLayer.fill(async () => ({ loadOverrides, applyTextCorrections: (verse) => verse }));
  expect(await readVerseToEdit(edited)).toMatchObject({
    originalText: 'God created the heaven',
    currentText: 'God made the heaven',
  });
  undo();
  expect(await readEditStatus([edit])).toEqual(['applied']);
});

test('saves at one moment all stay', async () => {
  const verses = Array.from({ length: 40 }, (_, index) => index + 1);
  await Promise.all(verses.map((verse) => saveVerseEdit(place(verse), BASE, byHand(verse))));
  expect((await loadOverrides('krv')).verses.size).toBe(40);
});

test('a later edit wins over one from a device whose clock is ahead', async () => {
  const ahead = Date.now() + 3_600_000;
  await writeRawOverrideRecords([{ ...letters(1), updatedAt: ahead, dev: 'f'.repeat(16) }]);
  await saveVerseEdit(place(1), BASE, byHand(1));
  expect((await loadOverrides('krv')).verses.get(keyOf(1))?.updatedAt).toBe(ahead + 1);
});

test('the rules never replace what was edited by hand, and one run can be taken back', async () => {
  await saveVerseEdit(place(1), BASE, byHand(1));
  await saveVerseEdit(place(2), BASE, letters(2));
  await saveVerseOverrides([byRule(4, 'earlier')]);
  expect(await saveVerseOverrides([1, 2, 3, 4].map((verse) => byRule(verse)))).toMatchObject({ saved: 2, rejected: 2 });
  await saveVerseOverrides([byRule(5, 'later')]);

  expect(await deleteVerseOverrides('krv', 'batch')).toBe(2);
  expect([...(await loadOverrides('krv')).verses.keys()]).toEqual([keyOf(1), keyOf(5)]);
  expect(await deleteVerseOverrides('krv')).toBe(2);
  expect(await deleteVerseTextEdits('krv')).toBe(1);
  expect((await loadAllOverrideRecords()).every(({ kind }) => kind === 'verseTomb')).toBe(true);
});

test('a patch of the rules that is damaged or no longer fits is not saved, and not counted', async () => {
  const originals = new Map([
    [keyOf(1), BASE],
    [keyOf(2), '다른 본문'],
    [keyOf(4), BASE],
  ]);
  const damaged = { ...byRule(4), baseFingerprint: '' };
  expect(await saveVerseOverrides([byRule(1), byRule(2), byRule(3), damaged], originals)).toEqual({
    saved: 1,
    rejected: 3,
    rejectedKeys: [2, 3, 4].map(keyOf),
  });
  expect(await saveVerseOverrides([damaged])).toMatchObject({ saved: 0 });
  expect([...(await loadOverrides('krv')).verses.keys()]).toEqual([keyOf(1)]);
});

test('settings of a Bible are kept beside its edits', async () => {
  await changeVersionSettings('KRV', { enabled: false });
  await changeVersionSettings('krv', { useIn: { sermon: false } });
  await changeVersionSettings('krv', { useIn: { ppt: false } });
  expect((await loadOverrides('krv', { book: '창세기', chapter: 1 })).settings).toMatchObject({
    enabled: false,
    useIn: { reader: true, sermon: false, ppt: false, tts: true },
  });
  const broken = changeVersionSettings('krv', { useIn: { reader: 'no' as never } });
  await expect(broken).rejects.toThrow('역본 설정 형식이 올바르지 않습니다.');
});

test('the one list of earlier releases moves over, with their book names put right', async () => {
  vi.resetModules();
  const db = await openDB('halvenmoor_bible_overrides');
  const fromLater = { kind: 'verse', schema: 9 };
  const old: BibleEditRecord[] = [byHand(1, '요한1서'), letters(2)];
  await db.put('data', [...old, fromLater], 'records');

  const restarted = await import('./bibleTextOverrideStore');
  expect((await restarted.loadOverrides('krv')).verses.has('krv|요한일서|1|1')).toBe(true);
  expect(await db.get('data', 'records')).toEqual([fromLater]);
  const { readRawOverrideRecordsStrict } = await import('./editRecords');
  expect(await readRawOverrideRecordsStrict()).toHaveLength(3);

  vi.resetModules();
  await db.put('data', { unknown: true }, 'records');
  const next = await import('./bibleTextOverrideStore');
  await expect(next.saveVerseEdit(place(1), BASE, null)).rejects.toThrow('저장소 형식을 알 수 없어');
  expect(await db.get('data', 'records')).toEqual({ unknown: true });
  await db.delete('data', 'records');
  db.close();
});
