import { expect, test } from 'vitest';
import { moduleDbPutBundle, type ResourceRecord, sqliteUpsertResource, USER_IMPORT_PROVIDER } from '../../storage';
import { getInstalledReferenceModules, invalidateInstalledReferenceModulesCache } from './installedReferenceModules';

const own = { source_provider: USER_IMPORT_PROVIDER, install_mode: 'import_only' } as const;

test('modules are grouped by what they are, the own ones first; what is not here is left out', async () => {
  const rows: (Partial<ResourceRecord> & { code: string })[] = [
    { code: 'easton', category: 'dictionary' },
    { code: 'smith', category: 'dictionary' },
    { code: 'nave', category: 'dictionary' },
    { code: 'jfb', category: 'commentary' },
    { ...own, code: 'my_words', category: 'other', title: 'Words' },
    { ...own, code: 'my_notes', category: 'commentary' },
    { ...own, code: 'my_places', category: 'encyclopedia' },
    { code: 'krv', category: 'bible' },
  ];
  for (const row of rows) {
    await sqliteUpsertResource({ title: '', category: 'dictionary', install_mode: 'bundled', ...row });
    if (row.code !== 'smith') await moduleDbPutBundle(row.code, 'dictionary', { entries: {} });
  }
  const { coreBibles, installedCodes, ...groups } = await getInstalledReferenceModules();
  const codes = Object.entries(groups).map(([kind, modules]) => [kind, modules.map(({ code }) => code)]);
  expect(Object.fromEntries(codes)).toEqual({
    bible: [],
    dictionary: ['my_words', 'easton'],
    topical: ['my_places', 'nave'],
    commentary: ['my_notes'],
  });
  expect(groups.dictionary[1]).toMatchObject({ name: "Easton's Bible Dictionary", language: 'en' });
  expect(coreBibles).toEqual(['krv', 'kjv', 'wlc']);
  expect(installedCodes).toEqual(expect.arrayContaining(rows.map(({ code }) => code)));

  await moduleDbPutBundle('smith', 'dictionary', { entries: {} });
  invalidateInstalledReferenceModulesCache();
  expect((await getInstalledReferenceModules()).dictionary.map(({ code }) => code)).toContain('smith');
});
