/*
 * Runs a whole join, from the entries of a folder to the records in a database opened with idb,
 * with only the host replaced. Each key plays one case through three states: what the copy had got
 * (`before`), what this browser had then (`own`), and what the other one has stored since
 * (`there`). The folder serves the first two as entries, and the third is written into the
 * database before the join.
 */
import { openDB } from 'idb';
import { expect, test, vi } from 'vitest';
import { getChecked, putChecked } from '../settings/checkedValues';
import { beforeName, type Entries } from './copyFormat';
import { entryOf, type Pieces } from './entries';
import * as copies from './hostCopy';
import { joinWorkApart } from './joinWorkApart';
import { entryName } from './packedValues';

type Values = Record<string, unknown>;

/** The value as a browser stores it, with its checksum. */
function checked(key: string, value: unknown): Values {
  const stored: Values = {};
  const put = async (part: unknown, name: string) => {
    stored[name] = part;
  };
  // Not awaited, so the returned record holds just what `putChecked` has put before its first
  // wait.
  void putChecked({ get: async () => undefined, put }, key, value);
  return stored;
}

/**
 * The join keeps a replaced deck only if its text contains `"edited":true`, so this mark has to be
 * there.
 */
const deck = (heading: string) => JSON.stringify({ edited: true, slides: [{ heading }] });
/**
 * The part `.slides.v3:` is what the join looks for when it derives the key of the way back.
 */
const DECK = 'halvenmoor.pptStudio.slides.v3:sermon';
/** What the studio's way back leads to. */
const WAY_BACK = DECK.replace(':', '.previous:');
const PICTURE = `record-picture://work/notes/url/png/${'a'.repeat(64)}`;
const note = (text: string) => [{ id: 'note', text, image: PICTURE }];

test('joined work keeps its pictures, and neither a foreign checksum nor a damaged value takes its place', async () => {
  const pieces: Pieces = new Map();
  const entriesOf = async (values: Values): Promise<Entries> => {
    const entries: Entries = [];
    for (const [key, value] of Object.entries(values))
      entries.push([entryName('data', key), await entryOf(value, pieces)]);
    return entries;
  };
  // Equal on all sides, so it isn't a change of this browser, and the deck that loses may take its
  // place.
  const older = checked(WAY_BACK, deck('AI가 바꾸기 전'));
  // The picture is the same here and in `own`, so it doesn't count as changed. It can come back
  // only because the joined note names it.
  const before = {
    ...older,
    ...checked('notes', note('처음')),
    [PICTURE]: 'the picture',
    ...checked(DECK, deck('처음')),
  };
  // The last key is missing in `before`, so it counts as new here.
  const own = {
    ...older,
    ...checked('notes', note('여기서 고친 말')),
    [PICTURE]: 'the picture',
    ...checked(DECK, deck('여기')),
    ...checked('damaged there', deck('온전한 것')),
  };
  // The last line overwrites the value but leaves the checksum of the other text, which makes it
  // damaged.
  const there = {
    ...older,
    // The note was deleted, and its picture with it.
    ...checked('notes', []),
    // Older releases stored no checksum.
    [DECK]: deck('저기'),
    ...checked('damaged there', deck('고른 말')),
    'damaged there': deck('고장 난'),
  };
  const db = await openDB('work', 1, { upgrade: (db) => void db.createObjectStore('data') });
  for (const [key, value] of Object.entries(there)) await db.put('data', value, key);

  // The second name is the one under which the join looks for the earlier state.
  const copied: Record<string, Entries> = { work: await entriesOf(own), [beforeName('work')]: await entriesOf(before) };
  // Holds only the calls that a join makes; the same object answers for the copy and for its
  // folder.
  const folder: Partial<copies.HostCopy> = {
    toJoin: async () => ['work to join'],
    head: async () => ({ databases: copied }) as never,
    entries: async (name) => copied[name] ?? [],
    piece: async (digest) => pieces.get(digest) as Uint8Array<ArrayBuffer>,
    joined: async () => {},
  };
  vi.spyOn(copies, 'hostCopy').mockReturnValue(folder as copies.HostCopy);
  vi.stubGlobal('__KV_HOST__', { workCopy: { token: () => 'token' } });
  // Claims no database, so `work` is left to the general join by records.
  const joinFiles = async () => ({ joined: 0, databases: [] });
  // A failure in the join is caught and only logged there, so it would show up in the expectations
  // below and not here.
  await joinWorkApart(joinFiles, () => {});
  vi.unstubAllGlobals();

  const { store } = db.transaction('data');
  const keys = ['notes', DECK, WAY_BACK, 'damaged there'];
  const found = await Promise.all(keys.map((key) => getChecked(store, key)));
  expect(found).toMatchObject([
    { value: note('여기서 고친 말'), isSound: true },
    { value: deck('저기'), isSound: true },
    // Both decks of the sermon stay: the studio leads back to this one.
    { value: deck('여기'), isSound: true },
    { value: deck('온전한 것'), isSound: true },
  ]);
  expect(await db.get('data', PICTURE)).toBe('the picture');
  db.close();
});
