import { beforeAll, expect, test } from 'vitest';
import { bookDb, initBrowserSqlite } from './browserSqliteStore';
import {
  browserGetStrongsKo,
  browserIsStrongsIndexed,
  browserMarkStrongsIndexed,
  browserPutStrongsKoBatch,
} from './lexiconTables';
import {
  browserDeleteResource,
  browserDeleteResourceByModuleId,
  browserGetResourceByCode,
  browserListResources,
  browserUpsertResource,
  browserUpsertResourcesBatch,
  type ResourceRecord,
} from './resourceRows';

const resource = (code: string, more: Partial<ResourceRecord> = {}): ResourceRecord => ({
  code,
  title: code.toUpperCase(),
  category: 'bible',
  install_mode: 'import_only',
  ...more,
});

beforeAll(initBrowserSqlite);

test('a module keeps the identity it was first written with', async () => {
  await browserUpsertResource(resource('a', { attribution_required: true }));
  await browserUpsertResource(resource('a', { module_id: 'first', title: 'New title' }));
  await browserUpsertResource(resource('a', { module_id: 'second' }));
  expect(await browserGetResourceByCode('a')).toMatchObject({
    module_id: 'first',
    title: 'A',
    attribution_required: false,
    notes: null,
  });
  await expect(
    browserUpsertResourcesBatch([resource('b'), resource('c', { title: undefined as unknown as string })]),
  ).rejects.toMatchObject({ code: 'SQLITE_CONSTRAINT' });
  expect(await browserGetResourceByCode('b')).toBeNull();
});

test('lists modules by category and title', async () => {
  await browserUpsertResourcesBatch([resource('z', { category: 'dictionary' }), resource('b')]);
  expect((await browserListResources()).map(({ code }) => code)).toEqual(['a', 'b', 'z']);
  expect((await browserListResources({ category: 'bible' })).map(({ code }) => code)).toEqual(['a', 'b']);
});

test('deletes a module with its texts, also when its row is gone', async () => {
  const texts = () => bookDb.get('SELECT count(*) AS n FROM resource_bundles');
  await bookDb.script("INSERT INTO resource_bundles VALUES ('a', 'bible', '{}', 1), ('gone', 'bible', '{}', 1)");
  expect(await browserDeleteResourceByModuleId(' ')).toBe(false);
  expect(await browserDeleteResourceByModuleId(' first ')).toBe(true);
  expect(texts()).toEqual({ n: 1 });
  await browserDeleteResource('gone');
  expect(texts()).toEqual({ n: 0 });
});

test('knows whether the lexicon is there, also from a damaged record', async () => {
  expect(await browserIsStrongsIndexed()).toBe(false);
  await browserMarkStrongsIndexed();
  expect(await browserIsStrongsIndexed()).toBe(true);
  await bookDb.script("UPDATE strongs_meta SET value_json = '{'");
  expect(await browserIsStrongsIndexed()).toBe(false);
  await browserPutStrongsKoBatch([{ strong: 'G26', glossKo: '사랑', definitionKo: '아가페' }]);
  expect(await browserGetStrongsKo('G26')).toEqual({ glossKo: '사랑', definitionKo: '아가페' });
});
