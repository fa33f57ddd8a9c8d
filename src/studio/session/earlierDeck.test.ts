/*
 * Checks that a deck stored without settings is not opened while the preferences can't be read,
 * and takes its look from them once they can. Both halves work on one record in a faked database,
 * so the failing half has to come first.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { api, type SermonRecord } from '../../api';
import { loadDeck, saveDeck } from '../../deck';
import { sermonOf } from '../testing/sermons';
import { writeDecks } from './deckSaving';
import { selectSermon } from './sermonChoice';
import { studio } from './studioState';

test('a deck of an earlier release waits for the look that it had', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(api, 'getSermon').mockImplementation(async (id) => ({
    data: { id, ...sermonOf() } as unknown as SermonRecord,
  }));
  vi.spyOn(api, 'getPptLogo').mockResolvedValue({ data: { ok: false, imageBase64: '' } });
  const settings = vi.spyOn(api, 'getSettings').mockRejectedValue(new Error('starting'));
  // Without `settings` in the record, `openDeckOf` must read the preferences before it goes on.
  await saveDeck('old', { v: 3, edited: true, slideSize: '16x9', slides: [] });
  // Pending writes go first, so the look is read from what was stored.
  const lookOf = async () => (await writeDecks()) && (await loadDeck('old'))?.settings;
  await selectSermon('old');
  expect([studio().open, studio().error, await lookOf()]).toEqual([null, expect.any(String), undefined]);

  settings.mockResolvedValue({ data: { pptStudioPrefs: { templateId: 'lent' } } });
  await selectSermon('old');
  expect(await lookOf()).toMatchObject({ templateId: 'lent' });
});
