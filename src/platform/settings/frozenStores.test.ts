import { expect, test, vi } from 'vitest';
import { freezeStores } from './frozenStores';
import { recordDb } from './recordDb';
import { storedValue } from './storedValue';

test('frozen stores keep what they hold, and can still be read', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const setting = storedValue({ key: 'todos', read: String, fallback: '' });
  const decks = await recordDb<{ decks: { key: string; value: string } }>({
    name: 'decks',
    holds: 'work',
    version: 1,
    upgrade: (db) => db.createObjectStore('decks'),
  })();
  setting.set('restored');
  await decks.put('decks', 'restored', 'deck');

  freezeStores();
  expect(setting.set('old')).toBe(false);
  setting.remove();
  await expect(decks.put('decks', 'old', 'deck')).rejects.toMatchObject({ name: 'ReadOnlyError' });
  expect([setting.get(), await decks.get('decks', 'deck')]).toEqual(['restored', 'restored']);
});
