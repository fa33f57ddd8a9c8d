import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import {
  moduleDbInsertVersesBatch,
  type ResourceRecord,
  sqliteSetAppMeta,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../storage';
import { clearResourceBundle, finalizeBibleModuleBundle, storeResourceBundle } from '../bundles/resourceBundles';
import { getCatalogEntry } from './bibleCatalog';
import { fetchAllReadVersions } from './bibleReadVersionCatalog';
import {
  dispatchBibleCatalogChanged,
  ensureBibleRegistryIndexListener,
  forgetExtraCatalogEntry,
  getInstantBibleRegistrySnapshot,
  installedBibles,
  setBibleRegistryIndexUpdateHandler,
} from './installedBibles';

const KEY = 'halvenmoor.bible_registry_index.v6';
const bible = {
  versionName: 'Mine',
  source: '',
  copyright: '',
  books: { 시편: [{ chapter: 1, verses: [{ verse: 1, text: 'text' }] }] },
};
const register = (row: Partial<ResourceRecord> & { code: string }) =>
  sqliteUpsertResource({ title: '', category: 'bible', install_mode: 'download_only', ...row });
const codesNow = () => installedBibles.now().map(({ code }) => code);

let updated: ReturnType<typeof vi.fn<() => void>>;
let stop: () => void;
beforeEach(() => {
  updated = vi.fn<() => void>();
  stop = onAppEvent('halvenmoor-bible-catalog-updated', updated);
});
afterEach(() => stop());

test('the built-in Bibles are there at once, and the installed ones as soon as they are found', async () => {
  for (const code of ['asv', 'import-a', 'trashed']) {
    await storeResourceBundle(code, 'bible', bible);
    await moduleDbInsertVersesBatch(code, [{ book: '시편', chapter: 1, verse: 1, text: 'text' }]);
    await finalizeBibleModuleBundle(code, bible);
  }
  await register({ code: 'asv' });
  await register({ code: 'web' });
  const own = { source_provider: USER_IMPORT_PROVIDER, install_mode: 'import_only' } as const;
  await register({ ...own, code: 'import-a', title: '내 성경', module_id: 'a', language_code: 'de' });
  await register({ ...own, code: 'trashed', module_id: 'b' });
  await sqliteSetAppMeta('user_bible_trash:b', '1');

  expect(codesNow()).toEqual(['krv', 'kjv', 'wlc', 'sblgnt']);
  await vi.waitFor(() => expect(updated).toHaveBeenCalledTimes(1));
  const catalog = await installedBibles.ready();
  expect(catalog.slice(4)).toMatchObject([
    { code: 'asv', title: 'ASV', language: 'en', source: 'user-module', kvCode: 'asv' },
    { code: 'import-a', title: '내 성경', language: 'de', sourceFile: 'local:import-a' },
  ]);
  expect(JSON.parse(localStorage.getItem(KEY) ?? '')).toMatchObject({
    catalog: catalog.filter(({ code }) => code !== 'asv').map(({ key, ...stored }) => ({ ...stored, available: true })),
    installedCatalogCodes: ['asv'],
  });

  await register({ ...own, code: 'import-a', title: 'New name' });
  codesNow();
  await vi.waitFor(() => expect(updated).toHaveBeenCalledTimes(2));
  expect((await installedBibles.ready()).at(-1)?.title).toBe('New name');

  const { registryActive, registryTrash } = getInstantBibleRegistrySnapshot();
  const managed = { category: 'bible', installed: true };
  expect(registryActive).toMatchObject([{ ...managed, moduleId: 'a', code: 'import-a', title: 'New name' }]);
  expect(registryTrash).toMatchObject([{ ...managed, moduleId: 'b', trashed: true, trashedAt: 1 }]);
  expect(getCatalogEntry('asv')).toMatchObject({ installed: true, installable: true });
  expect(getCatalogEntry('web')).toMatchObject({ installed: false, installable: true });
  expect(getCatalogEntry('import-a')).toMatchObject({ title: 'New name', installed: true, installable: false });

  const followed = vi.fn<() => void>();
  ensureBibleRegistryIndexListener();
  ensureBibleRegistryIndexListener();
  setBibleRegistryIndexUpdateHandler(followed);
  await clearResourceBundle('import-a');
  forgetExtraCatalogEntry('import-a');
  expect(getCatalogEntry('import-a')).toBeNull();
  dispatchBibleCatalogChanged('import-a');
  await vi.waitFor(() => expect(followed).toHaveBeenCalledTimes(1));
  expect(followed.mock.calls).toMatchObject([[{ registryActive: [{ code: 'import-a', installed: false }] }]]);
  setBibleRegistryIndexUpdateHandler(null);

  await storeResourceBundle('web', 'bible', bible);
  const readable = (await installedBibles.ready()).map(({ code }) => code);
  expect(readable).toEqual(['krv', 'kjv', 'wlc', 'sblgnt', 'asv', 'web']);
  expect(readable.every((code) => getCatalogEntry(code)?.installed)).toBe(true);
});

test('two imports of the same name can both be read', async () => {
  const own = { source_provider: USER_IMPORT_PROVIDER, install_mode: 'import_only', title: '개역개정' } as const;
  for (const code of ['krv-2', 'krv-3']) {
    await moduleDbInsertVersesBatch(code, [{ book: '시편', chapter: 1, verse: 1, text: code }]);
    await register({ ...own, code, module_id: code });
  }
  await installedBibles.ready();
  const offered = (await fetchAllReadVersions()).filter(({ code }) => code.startsWith('krv-'));
  expect(offered.map(({ code, title }) => [code, title])).toEqual([
    ['krv-2', '개역개정'],
    ['krv-3', '개역개정 (2)'],
  ]);
});

test.each([
  [40, 4, 40],
  [41, 5, 0],
  [1, 3, 0],
])('a stored list of %i Bibles in version %i gives %i', async (count, version, read) => {
  vi.resetModules();
  const own = Array.from({ length: count }, (_, index) => ({ code: `b${index}`, source: 'user-module' }));
  const refused = [
    { code: 'x', source: 'user-module', available: false },
    { code: 'kjv', source: 'user-module' },
  ];
  const catalog = [{ code: 'krv', source: 'bundled' }, ...own, ...refused];
  const { peekBibleRegistrySnapshot } = await import('./installedBibles');
  localStorage.setItem(KEY, JSON.stringify({ version, catalog }));
  expect(peekBibleRegistrySnapshot()?.catalog.slice(4) ?? []).toHaveLength(read);
});
