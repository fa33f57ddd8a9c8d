// @vitest-environment node
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { BookIndex } from './bookIndex';
import { BookStore, type KeptBook } from './bookStore';

const SHELF = [
  [
    '그 날개를 접은 새가 나무 아래 앉았다',
    '주인 애굽 사람의 heart',
    '여호와의 날개\n아래에 피하는 자',
    '인애와 진리, the art of God’s love',
  ],
  ['주인 애굽 사람', '그 날개아래 숨었다', '하 나 님의 나라'],
];

let folder: string;
let index: BookIndex;
const books = SHELF.map((_, at) => ({ id: at + 1 }) as KeptBook);

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'halvenmoor-index-'));
  const store = await BookStore.open(folder);
  for (const [at, pages] of SHELF.entries())
    await store.writePages(
      at + 1,
      pages.map((text, page) => ({ page: page + 1, text })),
    );
  index = new BookIndex(store);
});
afterAll(() => rmSync(folder, { recursive: true }));

test.each([
  ['날개 아래', { 1: 3, 2: 2 }],
  ['인애', { 1: 4 }],
  ['진리 인애', { 1: 4 }],
  ['ART', { 1: 4 }],
  ["God's love", { 1: 4 }],
  ['하나님의', { 2: 3 }],
  ['은혜', {}],
])('%s leads to the pages on which it stands', async (query, pages) => {
  const found = await index.findBooks(query, books);
  expect(Object.fromEntries(found.map(({ book, page }) => [book.id, page]))).toEqual(pages);
});
