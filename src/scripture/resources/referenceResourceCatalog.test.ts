import { afterEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import * as storage from '../../storage';
import { clearResourceBundle, storeResourceBundle } from '../bundles/resourceBundles';
import { getCatalogEntry } from '../catalog/bibleCatalog';
import { readPassageSelection } from '../passages/passageSelection';
import {
  ensureValidReferenceLibraryDefaultCode,
  listReferenceResourceCatalog,
  notifyImportedResourceRegistered,
  readReferenceLibraryDefaultCode,
  referenceItemToModuleEntry,
  registerImportedResourceOnDevice,
  setReferenceLibraryDefaultCode,
} from './referenceResourceCatalog';

const changed = vi.fn<() => void>();
const stop = onAppEvent('kv-reference-resources-changed', changed);
afterEach(() => {
  changed.mockClear();
  vi.restoreAllMocks();
});

async function install(code: string) {
  await storeResourceBundle(code, 'dictionary', {
    versionName: code,
    source: '',
    license: '',
    copyright: '',
    entries: {},
  });
  await storage.sqliteUpsertResource({ code, title: code, category: 'dictionary', install_mode: 'bundled' });
}

test('the default dictionary stays while it is there, and gives way when it is gone', async () => {
  setReferenceLibraryDefaultCode('dictionary', ' ');
  expect([readReferenceLibraryDefaultCode('dictionary'), changed.mock.calls.length]).toEqual([null, 0]);
  await install('easton');
  await install('smith');
  registerImportedResourceOnDevice('dictionary', ' smith ');
  expect(changed).toHaveBeenCalledTimes(1);
  expect(await ensureValidReferenceLibraryDefaultCode('dictionary')).toBe('smith');

  const listing = vi.spyOn(storage, 'sqliteListResources').mockRejectedValue(new Error('locked'));
  expect(await listReferenceResourceCatalog('dictionary')).toEqual([]);
  expect(await ensureValidReferenceLibraryDefaultCode('dictionary')).toBe('smith');
  listing.mockRestore();
  expect(readReferenceLibraryDefaultCode('dictionary')).toBe('smith');

  await storage.moduleDbDelete('smith');
  await notifyImportedResourceRegistered('dictionary', 'smith');
  expect(readReferenceLibraryDefaultCode('dictionary')).toBe('easton');
  await clearResourceBundle('easton');
  expect(await ensureValidReferenceLibraryDefaultCode('dictionary')).toBeNull();
  stop();
});

test('a kind lists the own modules, those here and those that could be; commentaries only when they are here', async () => {
  await install('hitchcock');
  const own = { install_mode: 'import_only', source_provider: storage.USER_IMPORT_PROVIDER } as const;
  await storage.moduleDbPutBundle('words', 'dictionary', { entries: {} });
  await storage.sqliteUpsertResource({ ...own, code: 'words', title: 'Words', category: 'dictionary' });
  const list = async (...asked: Parameters<typeof listReferenceResourceCatalog>) =>
    (await listReferenceResourceCatalog(...asked)).map(({ code, installed }) => [code, installed]);
  expect(await list('dictionary')).toEqual([
    ['words', true],
    ['easton', false],
    ['hitchcock', true],
    ['isbe', false],
    ['smith', false],
  ]);
  expect(await list('dictionary', { installedOnly: true })).toEqual([
    ['words', true],
    ['hitchcock', true],
  ]);
  expect(await list('commentary')).toEqual([]);

  await storage.sqliteUpsertResource({ code: 'nave', title: '', category: 'topical', install_mode: 'bundled' });
  expect(await list('topical')).toEqual([
    ['nave', false],
    ['torrey', false],
  ]);
  await storage.sqliteSetAppMeta('registered_module_trash:nave', '1');
  expect(await list('topical')).toEqual([['torrey', false]]);
});

test('an encyclopedia becomes the default topical index, and a book of another kind changes nothing', async () => {
  await storeResourceBundle('places', 'topical', { topics: {} });
  const own = { install_mode: 'import_only', source_provider: storage.USER_IMPORT_PROVIDER } as const;
  await storage.sqliteUpsertResource({ ...own, code: 'places', title: 'Places', category: 'other' });
  for (const [kind, code] of [
    ['encyclopedia', 'places'],
    ['general_book', 'novel'],
  ] as const) {
    registerImportedResourceOnDevice(kind, code);
    await notifyImportedResourceRegistered(kind, code);
  }
  expect(readReferenceLibraryDefaultCode('topical')).toBe('places');
  const items = await listReferenceResourceCatalog('topical', { installedOnly: true });
  expect(items.map(referenceItemToModuleEntry)).toMatchObject([
    {
      code: 'places',
      name: 'Places',
      language: 'en',
      category: 'encyclopedia',
      source: 'User Import',
      installable: false,
    },
  ]);
});

test('an imported Bible is compared with the others, and lists are told of it', async () => {
  const heard: string[] = [];
  const stops = (['kv-bible-catalog-changed', 'halvenmoor-bible-catalog-updated'] as const).map((name) =>
    onAppEvent(name, () => heard.push(name)),
  );
  await storeResourceBundle('mine', 'bible', {
    books: { 시편: [{ chapter: 1, verses: [{ verse: 1, text: 'text' }] }] },
  });
  await storage.sqliteUpsertResource({ code: 'mine', title: 'Mine', category: 'bible', install_mode: 'import_only' });
  registerImportedResourceOnDevice('bible', 'mine');
  await notifyImportedResourceRegistered('bible', 'mine');
  expect(readPassageSelection()).toEqual(['krv', 'kjv', 'mine']);
  expect(heard).toEqual(['kv-bible-catalog-changed', 'halvenmoor-bible-catalog-updated']);
  await vi.waitFor(() => expect(getCatalogEntry('mine')).toMatchObject({ title: 'Mine', installed: true }));
  for (const stopHearing of stops) stopHearing();
});
