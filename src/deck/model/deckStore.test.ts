/*
 * Tests how decks are saved, loaded, mended, backed up and erased, mostly against an in-memory
 * IndexedDB, which is imported ahead of the modules that use it. The tests share that database and
 * localStorage, so they keep apart by sermon ids, and a restore with `replace` wipes the records
 * of the tests before it. Where a store itself has to be damaged or fail, a test passes its own or
 * spies on the browser's.
 */
import 'fake-indexeddb/auto';
import { openDB } from 'idb';
import { expect, test, vi } from 'vitest';
import * as platform from '../../platform';
import { dbRun } from '../../storage';
import { slideOf } from '../testing/slides';
import {
  AI_PLAN_KEY_PREFIX,
  DAMAGED_DECK_KEY_PREFIX,
  DECK_KEY_PREFIX,
  eraseDecksOf,
  LEGACY_DECK_KEY_PREFIX,
  listDeckRecords,
  PREVIOUS_DECK_KEY_PREFIX,
  restoreDeckRecords,
} from './deckRecords';
import { type DeckRecord, loadDeck, saveDeck } from './deckStore';
import { fnv1a32Hex } from './fields';
import { normalizeDeckMotion, remapSlideMotionKeys } from './motionRecord';
import { normalizeDeckEdited } from './slideBases';
import { normalizeSlideSpec } from './slideSpec';

const deckWith = (heading: string, more: Partial<DeckRecord> = {}): DeckRecord => ({
  v: 3,
  edited: false,
  slideSize: '16x9',
  slides: [slideOf('cardsRow', 'summary', { heading })],
  ...more,
});

test('saves land in their order, and one without motion or fonts keeps the stored ones', async () => {
  const kept = { motion: normalizeDeckMotion({ speed: 2 }), fonts: { body: { face: 'Gulim', factor: 1 } } };
  // Neither of these two saves is awaited, so the load below has to wait its turn behind both.
  void saveDeck('1', deckWith('first', kept));
  void saveDeck('1', deckWith('second'));
  expect(await loadDeck('1')).toEqual(deckWith('second', kept));
  // An empty `fonts` is a choice and clears the stored ones, while the missing motion is taken
  // over.
  await saveDeck('1', deckWith('third', { fonts: {} }));
  expect(await loadDeck('1')).toEqual(deckWith('third', { motion: kept.motion }));
});

test('a deck in the settings store is moved over; one of version 2 is converted and left there', async () => {
  localStorage.setItem(`${DECK_KEY_PREFIX}2`, JSON.stringify(deckWith('moved')));
  localStorage.setItem(
    `${LEGACY_DECK_KEY_PREFIX}3`,
    '{"slides":[{"kind":"body","visual":"cards","lines":["a"," ","b"],"cardLabels":["L1","L2","L3"]}]}',
  );
  expect(await loadDeck('2')).toEqual(deckWith('moved'));
  // The blank line goes before the labels are dealt out: `b` is then the second line and gets L2,
  // and L3 has nothing left to name.
  expect((await loadDeck('3'))?.slides).toMatchObject([
    {
      id: 'body-1',
      layout: 'cardsRow',
      layoutLocked: true,
      content: { notes: 'a\nb', items: [{ label: 'L1' }, { label: 'L2', text: 'b' }] },
    },
  ]);
  expect(Object.keys(localStorage)).toEqual([`${LEGACY_DECK_KEY_PREFIX}3`]);

  const backup = await listDeckRecords();
  // `foreign` is no deck key and is passed over, yet `replace` still empties the store. Deck 2 can
  // then come only from the backup, as its copy in localStorage is gone.
  await restoreDeckRecords({ foreign: 'x' }, { replace: true });
  expect(await listDeckRecords()).toEqual({});
  await restoreDeckRecords(backup);
  expect(await loadDeck('2')).toEqual(deckWith('moved'));
});

test('a damaged record is no deck, and whatever is left of it stays beside the new one', async () => {
  const texts = new Map<string, string>();
  const store = {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => void texts.set(key, text),
  };
  // Two different cuts, each met twice: the list of damaged texts has to end with two entries, not
  // four.
  const damages = ['{"slides":[{', '{"slides":[{"id":"a'];
  for (const damage of [...damages, ...damages]) {
    texts.set(`${DECK_KEY_PREFIX}4`, damage);
    expect(await loadDeck('4', store)).toBeNull();
    await saveDeck('4', deckWith('new'), store);
  }
  expect(JSON.parse(texts.get(`${DAMAGED_DECK_KEY_PREFIX}4`) ?? '')).toEqual(damages);
});

test('a store that fails is an error, and nothing is written over it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const setItem = vi.fn();
  const broken = { getItem: () => Promise.reject(new Error('disk')), setItem };
  await expect(loadDeck('4', broken)).rejects.toThrow('disk');
  // Unlike a damaged text, a failed read says nothing of what is stored. The save has to stop
  // before it writes, or it could replace a deck that is still whole.
  expect(await saveDeck('4', deckWith('x'), broken)).toEqual({ ok: false });
  expect(setItem).not.toHaveBeenCalled();
});

// `whale` makes valid JSON of the same length as `whole`, so only the checksum can give it away.
// The test writes it directly, which leaves the checksum of the whole text in place.
test.each([
  ['nothing', null],
  ['other letters', JSON.stringify(deckWith('whale'))],
])('a deck of which the disk gives %s comes back from the copy of the work', async (_name, damaged) => {
  await saveDeck('5', deckWith('whole'));
  const [db, key] = [await openDB('halvenmoor-decks'), `${DECK_KEY_PREFIX}5`];
  const whole = await db.get('records', key);
  await db.put('records', damaged, key);
  const mending = vi.spyOn(platform, 'mendFromWorkCopy').mockImplementation(async (_database, store, lost) => {
    await db.put(store, whole, lost);
    return true;
  });
  expect(await loadDeck('5')).toEqual(deckWith('whole'));
  // Damaged anew, since the load has mended it. The backup has to mend it too, which makes two
  // calls in all; sound records ask for none.
  await db.put('records', damaged, key);
  expect((await listDeckRecords())[key]).toBe(whole);
  expect(mending).toHaveBeenCalledTimes(2);
  mending.mockRestore();
  db.close();
});

test('a deck that the browser refuses at once is reported, and nothing else is left to fail', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // `put` throws at once, when the transaction is already open. A promise left to reject unheard
  // would fail the test run.
  const refusing = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  expect(await saveDeck('6', deckWith('x'))).toEqual({ ok: false });
  refusing.mockRestore();
  expect(await saveDeck('6', deckWith('x'))).toEqual({ ok: true });
});

test('a stored slide is mended field by field', () => {
  // Fields are dropped or replaced one at a time and the slide survives: the blank id becomes
  // `body-4` from its kind and index 3, size 10.3 becomes 10.5, `ff00aa` is put in capitals, and
  // the fill with a `#` goes.
  const stored = {
    id: ' ',
    intent: 'steps',
    sourceKind: 'body',
    layout: 'gone',
    imageId: '',
    aiBackgroundPrompt: '산',
    qa: { compact: true, tries: 4 },
    content: {
      heading: 7,
      items: [3, { text: 'a', icon: 'nope', short: '1234567890123' }],
      emphasis: ['a', ' ', 3],
      pointTotal: 7,
      cover: { points: [{ title: 'one' }] },
    },
    styles: {
      heading: { sizePt: 10.3, color: 'ff00aa', fill: '#000000' },
      'a b': { bold: true },
      label: { sizePt: 250, anchor: { role: 'body', textHash: '811c9dc5' } },
    },
  };
  expect(normalizeSlideSpec(stored, 3)).toStrictEqual(
    slideOf(
      'bulletsText',
      'steps',
      { heading: '7', items: [{ label: '', text: 'a' }], emphasis: ['a'] },
      {
        id: 'body-4',
        qa: { warnings: [], tries: 0, compact: true },
        styles: { heading: { sizePt: 10.5, color: 'FF00AA' } },
      },
    ),
  );
  // Objects inherit `constructor`, so a plain lookup in a table of intents would find something
  // under that name.
  expect(normalizeSlideSpec({ ...stored, intent: 'constructor' }, 0)).toBeNull();
  expect(['', 'abc'].map(fnv1a32Hex)).toEqual(['811c9dc5', '1a47e90b']);
  expect(normalizeDeckEdited(deckWith('old', { edited: true })).slides[0]?.edited).toBe(true);
});

test('stored motion is clamped, and follows items that move', () => {
  // Kept as JSON text because `JSON.parse` makes `__proto__` an own key, as stored data could have
  // it. In an object literal it would set the prototype instead.
  const effects =
    '{"__proto__":"off","!!nav":"off","items.0.title":"off","items.2.body":{"effect":"entr.fly","dur":90,"level":6,"trigger":"items.0.title"}}';
  const motion = normalizeDeckMotion(
    JSON.parse(
      `{"speed":5,"advance":{"mode":"auto"},"slides":{"a":{"effects":${effects}},"b":{"transition":{"id":"a b"}}}}`,
    ),
  )!;
  expect(motion).toMatchObject({ speed: 2, advance: { seconds: 3 } });
  expect(Object.keys(motion.slides)).toEqual(['a']);
  // Item 0 is taken out: its effect goes, item 2 moves to 1, and the trigger that named item 0 is
  // gone. The duration of 90 was cut to 59.99.
  expect(remapSlideMotionKeys(motion.slides.a, (i) => (i ? i - 1 : null))).toStrictEqual({
    effects: { 'items.1.body': { effect: 'entr.fly', dur: 59.99 } },
  });
  // Nothing moves here, so the same object has to come back, not an equal copy.
  expect(remapSlideMotionKeys(motion.slides.a, (i) => i)).toBe(motion.slides.a);
});

test('the slides of an erased sermon go with their copies and plans, and those of others stay', async () => {
  // `ab` begins with `a`, so erasing by the start of a key would take its records too.
  const keysOf = (id: string) =>
    [DECK_KEY_PREFIX, PREVIOUS_DECK_KEY_PREFIX, AI_PLAN_KEY_PREFIX].map((prefix) => prefix + id);
  await restoreDeckRecords(Object.fromEntries([...keysOf('a'), ...keysOf('ab')].map((key) => [key, '{}'])), {
    replace: true,
  });
  localStorage.setItem(`${LEGACY_DECK_KEY_PREFIX}a`, '{}');
  await eraseDecksOf(['a']);
  // It was still open in the studio.
  await saveDeck('a', deckWith('late'));
  expect(Object.keys(await listDeckRecords()).sort()).toEqual(keysOf('ab').sort());
  expect(localStorage.getItem(`${LEGACY_DECK_KEY_PREFIX}a`)).toBeNull();

  // Another computer took it out of its trash.
  await dbRun('sermons', "INSERT INTO sermons (id, created_at, updated_at) VALUES ('a', '2026-01-04', '2026-01-04')");
  // The id is among the sermons again, so this save counts, where the one after the erasure was
  // ignored.
  await saveDeck('a', deckWith('anew'));
  expect((await loadDeck('a'))?.slides[0]?.content).toMatchObject({ heading: 'anew' });
});
