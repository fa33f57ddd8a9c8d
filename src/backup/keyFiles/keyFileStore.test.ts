import { expect, test } from 'vitest';
import type { PlaceFiles } from '../places/placeFiles';
import { createKeyWrapStore } from './keyFileStore';

const [STUDY, LAPTOP] = ['a'.repeat(64), 'b'.repeat(64)] as const;

/** A folder that both computers write to. */
function folder() {
  const stored = new Map<string, Blob>();
  const place = { isAway: false, readFails: false };
  const files: PlaceFiles = {
    list: async () => [...stored.keys()].map((name) => ({ id: name, name })),
    async get({ name }) {
      if (place.readFails) throw new Error('503');
      return new File([stored.get(name) ?? ''], name);
    },
    async put(name, file) {
      stored.set(name, file);
      return { id: name, name };
    },
    remove: async ({ name }) => void stored.delete(name),
  };
  return { place, store: createKeyWrapStore('nas', async () => (place.isAway ? null : files)) };
}

test('a computer finds its key and opens it, though another one has written a newer file with only its own', async () => {
  const { place, store } = folder();
  await store.write([STUDY], 'password of the study');
  const checkNo = 'ffe054fe';
  const state = (number = checkNo) => store.status({ wanted: (checkNos) => checkNos.includes(number) });
  await store.write([LAPTOP], 'password of the laptop');
  expect([await state(), await state('00000000')]).toEqual(['present', 'other']);
  place.readFails = true;
  expect(await state()).toBe('unknown');
  place.isAway = true;
  expect(await store.unlock('password of the study')).toEqual({ ok: true, keys: [STUDY] });
});

test('a key that newer ones have pushed out of the ring of four keeps a file, so its backups still open', async () => {
  const { store } = folder();
  const keys = ['5', '4', '3', '2', '1'].map((digit) => digit.repeat(64));
  for (const ring of [keys.slice(1), keys.slice(0, 4)]) await store.write(ring, 'password');
  const opened = await store.unlock('password', { everyFile: true });
  expect(new Set(opened.ok ? opened.keys : [])).toEqual(new Set(keys));
});
