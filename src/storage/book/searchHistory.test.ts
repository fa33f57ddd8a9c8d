/*
 * Checks the search history against the page's own database, once for local searches and once for
 * those through AI. Local searches are compared without regard to capitals and trimmed to the
 * latest, while AI searches keep their exact text. The two local tests share one database, so the
 * second runs with the rows of the first still there.
 */
import { beforeAll, expect, test } from 'vitest';
import {
  sqliteQueryResearchSearchHistory,
  sqliteUpdateResearchSearchHistory,
  sqliteUpsertResearchSearchHistory,
} from '../ai/aiDb';
import { initBrowserSqlite } from './browserSqliteStore';
import {
  browserQueryLocalResearchSearchHistory,
  browserSoftDeleteLocalResearchSearchHistory,
  browserUpsertLocalResearchSearchHistory,
} from './searchHistory';

beforeAll(initBrowserSqlite);

test('the same local search stands in the list once, and the latest eighty stay', async () => {
  const search = (query: string, created_at: number) =>
    browserUpsertLocalResearchSearchHistory({ source: 'hub', query, created_at });
  await search('Grace', 1);
  expect(await search(' grace ', 2)).toMatchObject({ channel: 'local', query: 'grace' });
  expect(await browserQueryLocalResearchSearchHistory()).toHaveLength(1);
  // Eighty newer searches push 'grace' out, which the next line checks. The given times don't
  // decide this: the order follows the time of writing, then the row number.
  for (let i = 0; i < 80; i++) await search(`search ${i}`, 10 + i);
  expect(await browserQueryLocalResearchSearchHistory({ search: 'GRACE' })).toEqual([]);
  // The limit of 500 is cut to 200, but only 80 rows are left to give.
  expect(await browserQueryLocalResearchSearchHistory({ limit: 500 })).toHaveLength(80);
  // A limit below one is raised to one.
  expect(await browserQueryLocalResearchSearchHistory({ limit: 0 })).toHaveLength(1);
});

test('the list can be narrowed to a tab of the library and to the trash', async () => {
  // A count of 0 must come back as 0, since only null counts are left out of an entry.
  const entry = { source: 'ref_library', ref_tab: 'dictionary', query: '은혜', result_count: 0 };
  const { id } = await browserUpsertLocalResearchSearchHistory(entry);
  const inTab = (section: string, scope?: 'trash') => browserQueryLocalResearchSearchHistory({ section, scope });
  expect(await inTab('dictionary')).toMatchObject([{ id, refTab: 'dictionary', resultCount: 0 }]);
  expect(await inTab('commentary')).toEqual([]);
  await browserSoftDeleteLocalResearchSearchHistory(id);
  expect(await inTab('dictionary')).toEqual([]);
  expect(await inTab('dictionary', 'trash')).toHaveLength(1);
});

test('searches through AI keep their capitals', async () => {
  for (const query of ['Grace', 'grace', 'grace']) await sqliteUpsertResearchSearchHistory({ source: 'hub', query });
  // Three searches leave two rows, as the second 'grace' replaces the first. The channel asked for
  // is ignored here.
  const [latest, ...others] = await sqliteQueryResearchSearchHistory({ channel: 'local' });
  expect(others).toHaveLength(1);
  expect(latest).toMatchObject({ channel: 'ai', query: 'grace' });
  expect(await sqliteUpdateResearchSearchHistory('none', 'mercy')).toBeNull();
  await expect(sqliteUpdateResearchSearchHistory('none', ' ')).rejects.toThrow('EMPTY_QUERY');
});
