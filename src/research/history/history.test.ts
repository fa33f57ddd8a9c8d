import { beforeEach, expect, test, vi } from 'vitest';
import * as history from '.';
import { memoryTable } from './historyTables';

const add = (query: string, more: Partial<history.ResearchHistoryInput> = {}) =>
  history.addResearchSearchHistory({ source: 'hub', researchMode: 'encyclopedia', query, ...more });
const listed = async (filter?: Parameters<typeof history.queryResearchSearchHistory>[0]) =>
  (await history.queryResearchSearchHistory(filter)).map(({ query }) => query);

beforeEach(async () => {
  let now = 1_800_000_000_000;
  vi.spyOn(Date, 'now').mockImplementation(() => ++now);
  await history.resetResearchSearchHistory();
  return () => vi.restoreAllMocks();
});

test('a search made again comes to the top once; another mode or channel is another search', async () => {
  for (const query of ['Grace', '100%', ' grace ']) await add(query);
  await add('grace', { researchMode: 'curious' });
  await add('grace', { channel: 'ai' });
  expect(await listed()).toEqual(['grace', 'grace', 'grace', '100%']);
  expect(await listed({ channel: 'ai' })).toHaveLength(1);
  expect(await listed({ search: '%' })).toEqual(['100%']);
  await expect(add(' ')).rejects.toThrow('EMPTY_QUERY');
  expect(await history.updateResearchSearchHistory('no such id', 'x')).toBeNull();
});

test('a search that was brought back outlasts the 80 that were made after it', async () => {
  const { id } = await add('old');
  await history.softDeleteResearchSearchHistory(id);
  for (let number = 1; number <= 80; number++) await add(`search ${number}`);
  await history.restoreResearchSearchHistory(id);
  await add('newest');
  const kept = await listed({ limit: 200 });
  expect([kept.length, ...kept.slice(0, 2), kept.at(-1)]).toEqual([80, 'newest', 'old', 'search 3']);
});

test('an entry deep in a long trash is restored, and emptying takes both channels', async () => {
  const { id } = await add('deep');
  await add('asked', { channel: 'ai' });
  for (let number = 0; number < 210; number++) {
    await add(`search ${number}`);
    if (number % 70 === 0 || number === 209) await history.clearResearchSearchHistory('local');
  }
  await history.restoreResearchSearchHistory(id);
  expect(await listed()).toEqual(['deep', 'asked']);
  await history.clearResearchSearchHistory('ai');
  await history.clearResearchSearchHistory('local', 'trash');
  expect([await listed(), await listed({ scope: 'trash' })]).toEqual([['deep'], []]);
});

test('clearing a list takes every entry, also those that it is too long to show', async () => {
  for (let number = 1; number <= 230; number++) await add(`asked ${number}`, { channel: 'ai' });
  await history.clearResearchSearchHistory('ai');
  expect(await listed()).toEqual([]);
});

test('the list of an earlier release moves in, oldest first, without what makes no sense', async () => {
  const items = [
    { query: 'later', createdAt: 2 },
    { query: 'earlier', createdAt: 1 },
    { query: ' ' },
    { query: 'no tab', source: 'ref_library' },
  ];
  localStorage.setItem('kv_research_search_history', JSON.stringify(items));
  expect(await listed()).toEqual(['later', 'earlier']);
  expect(localStorage.getItem('kv_research_search_history')).toBeNull();
});

test('without the databases the history lives in memory by the same rules', async () => {
  const table = memoryTable();
  const { id } = await table.upsert({ source: 'hub', query: 'Grace' });
  await table.softDelete(id);
  for (const query of ['grace', 'GRACE']) await table.upsert({ source: 'hub', query });
  expect([await table.query({}), await table.query({ scope: 'trash' })]).toMatchObject([
    [{ query: 'GRACE' }],
    [{ id }],
  ]);
});

test('the usage snapshot counts a search of log and history once, and the log keeps 500', async () => {
  localStorage.setItem('kv_module_usage_v1', '{broken');
  await add('은혜');
  history.recordLocalResearchSearch('encyclopedia', '은혜');
  history.recordLocalResearchSearch('encyclopedia', ' ');
  history.recordLocalRefLibrarySearch('strongs', 'G26');
  history.recordModuleSave('study', '');
  const { totalActions, modules, researchSubActions } = await history.getUsageDashboardSnapshot();
  expect([totalActions, ...modules.map(({ sharePercent }) => sharePercent)]).toEqual([3, 33, 33, 33, 0]);
  expect(researchSubActions).toEqual([
    { kind: 'local_encyclopedia', count: 1 },
    { kind: 'local_ref_library', count: 1 },
  ]);

  for (let number = 0; number < 501; number++) history.recordModuleAction('passage_view', `${number}`);
  expect(JSON.parse(localStorage.getItem('kv_module_usage_v1') ?? '')).toHaveLength(500);
});
