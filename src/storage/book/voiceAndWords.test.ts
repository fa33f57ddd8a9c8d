/*
 * Checks dictated texts and learned corrections against the page's own database. The first two
 * tests follow a text through saving, trash and restoring by id; the last counts corrections. All
 * share one database, opened once and closed at the end of the last test.
 */
import { beforeAll, expect, test } from 'vitest';
import { bookDb, initBrowserSqlite } from './browserSqliteStore';
import {
  browserDeleteVoiceDocument,
  browserGetVoiceDocument,
  browserLearnedDictAddOrIncrement,
  browserLearnedDictList,
  browserSaveVoiceDocument,
  browserSearchVoiceDocuments,
} from './voiceAndWords';

beforeAll(initBrowserSqlite);

test('saves a dictated text under a title of its own, and brings it back from the trash', async () => {
  // The body is trimmed, and the language 'fr' is not kept: the text comes back as 'ko'.
  const id = await browserSaveVoiceDocument({ body: ' Amazing grace ', language: 'fr' });
  const saved = await browserGetVoiceDocument(id);
  expect(saved).toMatchObject({ body: 'Amazing grace', language: 'ko', deletedAt: null });
  expect(saved?.title).toMatch(/^음성 문서 \d/);
  await browserDeleteVoiceDocument(id);
  expect(await browserSearchVoiceDocuments({ query: 'GRACE' })).toEqual([]);
  expect(await browserSearchVoiceDocuments({ query: 'GRACE', scope: 'trash' })).toHaveLength(1);
  // Saving under the id of a trashed text takes it out of the trash, with its first creation time.
  expect(await browserSaveVoiceDocument({ id, title: 'Hymn', body: 'Amazing grace' })).toBe(id);
  expect(await browserSearchVoiceDocuments({ query: 'hymn' })).toMatchObject([{ id, createdAt: saved?.createdAt }]);
  await expect(browserSaveVoiceDocument({ body: ' ' })).rejects.toThrow('empty_body');
});

test('stores a text under an id that has no row yet', async () => {
  expect(await browserSaveVoiceDocument({ id: 77, body: 'from a backup' })).toBe(77);
  expect(await browserGetVoiceDocument(77)).toMatchObject({ body: 'from a backup' });
});

test('counts how often a word was corrected, and keeps the last correction', async () => {
  // Two different corrections of one word share a row: the count is 2 and the later one wins.
  for (const corrected of ['하나넘', '하나님']) await browserLearnedDictAddOrIncrement('하나닙', corrected);
  await browserLearnedDictAddOrIncrement('가느', '가는');
  expect(await browserLearnedDictList()).toMatchObject([
    { original: '하나닙', corrected: '하나님', frequency: 2 },
    { original: '가느', frequency: 1 },
  ]);
  // The database is shared, so a test added after this one would find it closed.
  await bookDb.close();
});
