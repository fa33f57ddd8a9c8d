import { afterAll, beforeAll, expect, test } from 'vitest';
import type { OpenedApp } from '../app';
import { openAppWith } from '../storagePage';

let app: OpenedApp;

beforeAll(async () => {
  app = await openAppWith(null, storeModules);
});
afterAll(() => app?.close());

/** Runs in the page: a small module of each kind, and a book of two pages. */
async function storeModules(): Promise<void> {
  const { storage } = window;
  await storage.initSqliteStorage();
  const modules = [
    ['my-notes', '내 주석', 'commentary', { '요 3:16': '독생자를 주신 사랑을 말한다.' }],
    ['my-words', '내 낱말 사전', 'dictionary', { 언약: '하나님이 맺으신 약속', 사랑: '오래 참는 것' }],
    ['my-places', '내 지명 백과', 'encyclopedia', { 베다니: '예루살렘에서 가까운 마을 (요 11:18)' }],
  ] as const;
  for (const [code, title, category, entries] of modules) {
    await storage.moduleDbPutBundle(code, category, { entries: {} });
    const rows = Object.entries(entries).map(([headword, body]) => ({ headword, body }));
    await storage.moduleDbInsertDictionaryBatch(code, rows);
    await storage.moduleDbEnsureDictionarySearchIndex(code);
    await storage.sqliteUpsertResource({
      code,
      title,
      category,
      language_code: 'ko',
      source_provider: storage.USER_IMPORT_PROVIDER,
      install_mode: 'import_only',
    });
  }
  await storage.sqliteDocumentLibrarySaveDoc({ id: 'book', title: '성경 핸드북', categories: ['encyclopedia'] }, [
    { pageNumber: 1, body: '머리말입니다.' },
    { pageNumber: 2, body: '베다니는 나사로가 살던 마을이다.' },
  ]);
  const { saveRecord } = storage.mobileResearchRecordStore;
  const results = [{ version: '예전 역본', textSource: 'llm', verses: [{ num: '16', text: '예전에 저장한 본문' }] }];
  const word = { word: '독생자', original: 'μονογενής', pronunciation: '모노게네스', meaning: '하나뿐인 아들' };
  const wordAnalysis = [word, { ...word, source: 'G3439' }];
  await saveRecord({ type: 'study', query: '요 3:16', content: JSON.stringify({ results, wordAnalysis }) });
  const analysis = {
    summary: '사랑이 구원의 까닭이다.',
    intentions: { author: '<b>배경</b><br/>밤에 온 니고데모', god: '세상을 살리려 하신다.', application: '믿으라' },
    illustrations: [{ title: '등대', content: '어둠 속의 빛' }],
    wordStudies: [
      { word: '세상', original: 'κόσμος', pronunciation: '코스모스', meaning: '사람이 사는 세상', root: '질서' },
    ],
  };
  await saveRecord({ type: 'bible_analyze', query: '요 3:16-17', content: JSON.stringify(analysis) });
  await storage.flushBrowserSqlite();
  for (const [code] of modules) await storage.moduleDbFlushPersist(code);
}

const panel = () => app.page.getByRole('complementary');

async function read(passage: string): Promise<void> {
  const field = app.page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(passage);
  await field.press('Enter');
}

async function choose(kind: string, module: string): Promise<void> {
  await app.page.getByRole('button', { name: kind, exact: true }).click();
  await app.page.getByRole('dialog').getByLabel(module).check();
  await app.page.keyboard.press('Escape');
}

/** A panel that was opened at a keyboard waits for the question. */
async function ask(question: string): Promise<void> {
  await panel().locator('[type=search]:focus').waitFor();
  await app.page.keyboard.type(question);
  await app.page.keyboard.press('Enter');
}

test('a commentary, a dictionary and an encyclopedia answer beside the passage', async () => {
  await read('요 3:16');
  await app.page.getByRole('region', { name: '개역한글' }).getByText('독생자를 주셨으니').waitFor();

  await choose('주석 선택', '내 주석');
  await panel().getByText('독생자를 주신 사랑을 말한다.').waitFor();

  await choose('사전 선택', '내 낱말 사전');
  await ask('언약이란 무엇인가요?');
  await panel().getByText('하나님이 맺으신 약속').waitFor();

  await choose('백과', '내 지명 백과');
  await panel().getByLabel('성경 핸드북').check();
  await panel().getByRole('searchbox').click();
  await ask('베다니');
  await panel().getByText('예루살렘에서 가까운 마을').waitFor();
  await panel().getByRole('button', { name: '2쪽' }).first().click();
  const book = app.page.getByRole('dialog', { name: '성경 핸드북' });
  await book.getByText('베다니는 나사로가 살던 마을이다.').waitFor();
  await book.getByRole('button', { name: '프로그램으로 돌아가기' }).click();
  await book.waitFor({ state: 'detached' });
  await app.page.getByRole('heading', { level: 1, name: '요한복음 3:16' }).waitFor();
});

test('a link in an article opens its passage, also where the panel covers the text', async () => {
  await app.page.setViewportSize({ width: 800, height: 900 });
  await panel().getByRole('button', { name: '요 11:18' }).click();
  await app.page.getByRole('heading', { level: 1, name: '요한복음 11:18' }).waitFor();
  await app.page.setViewportSize({ width: 1440, height: 900 });
});

test('a saved study and a saved analysis open again from the history as they were', async () => {
  const tab = (name: string) => app.page.getByRole('tab', { name }).click();
  await tab('히스토리');
  await app.page.getByRole('button', { name: /^요 3:16 본문 연구/ }).click();
  await app.page.getByRole('region', { name: '예전 역본' }).getByText('예전에 저장한 본문').waitFor();
  await app.page.getByText('예전 역본 · AI 생성 역본').waitFor();
  const words = app.page.getByRole('region', { name: '핵심 원어 분석' });
  await words.getByText('하나뿐인 아들').first().waitFor();
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const copyOf = async (card: number) => {
    const button = words.getByRole('button', { name: '복사' }).nth(card);
    await button.click();
    await expect.poll(() => button.getAttribute('aria-label')).toBe('복사됨');
    return app.page.evaluate(() => navigator.clipboard.readText());
  };
  let copied = await copyOf(0);
  expect(copied).toBe('독생자\n\nμονογενής (모노게네스)\n\n하나뿐인 아들');
  copied = await copyOf(1);
  expect(copied).toBe('독생자\n\nμονογενής (모노게네스)\n\nG3439\n\n하나뿐인 아들');
  await words.getByRole('button', { name: 'G3439' }).click();
  await app.page.getByRole('dialog', { name: "Strong's" }).getByText('monogenēs').waitFor();
  await app.page.keyboard.press('Escape');

  await tab('히스토리');
  await app.page.getByRole('button', { name: /^요 3:16-17 심층 분석/ }).click();
  await app.page.getByText('밤에 온 니고데모').waitFor();
  await tab('성경 보기');
  await app.page.getByRole('heading', { level: 1, name: '요한복음 3:16-17', exact: true }).waitFor();
  await tab('심층 분석');
  await app.page.getByText('사랑이 구원의 까닭이다.').waitFor();
});

test('the deep tab finds the saved analysis of a passage, and asks the AI only at a press', async () => {
  const { page } = app;
  const step = page.locator('.hv-deep-start [aria-current="step"]');
  // As for somebody who hasn't read anything yet.
  await page.evaluate(() => localStorage.removeItem('halvenmoor.bible.lastRead.v1'));
  await page.reload();
  await page.getByRole('tab', { name: '심층 분석' }).click();
  await step.getByText('본문 고르기').waitFor();

  // A study of this verse is saved, but no analysis.
  await read('요 3:16');
  await step.getByText('‘심층 분석’ 탭 누르기').waitFor();
  await page.getByRole('button', { name: '이 본문 분석하기' }).waitFor();
  await read('John 3:16-17');
  await page.getByText('사랑이 구원의 까닭이다.').waitFor();

  await read('롬 8');
  await page.getByRole('button', { name: '히스토리에서 열기' }).click();
  await page.getByRole('region', { name: '말씀 탐구 기록' }).waitFor();
});

test('a wide window of the quiet theme has the research tools beside the passage, and only there', async () => {
  const { page } = app;
  await page.evaluate(() => localStorage.setItem('halvenmoor.ui.theme', 'quiet'));
  await page.setViewportSize({ width: 1200, height: 900 });
  await page.reload();
  await page.getByRole('tab', { name: '성경 보기' }).click();
  await read('요 3:16');
  const tools = page.getByRole('complementary', { name: '연구 도구' });
  const tool = (name: string) => tools.getByRole('tab', { name });
  await tools.getByRole('textbox', { name: '원어 번호로 찾기' }).waitFor();
  await page.setViewportSize({ width: 1199, height: 900 });
  await tools.waitFor({ state: 'detached' });
  await page.setViewportSize({ width: 1200, height: 900 });

  await tool('주해').click();
  await page.getByRole('dialog').getByLabel('내 주석').check();
  await page.keyboard.press('Escape');
  await tools.getByText('본문 판에 선택한 자료를 표시했습니다.').waitFor();
  await page.getByText('독생자를 주신 사랑을 말한다.').waitFor();
  await tool('주해').click();
  await page.getByRole('dialog').getByLabel('내 주석').waitFor();
  await page.keyboard.press('Escape');
  await tool('원어').click();
  await page.getByText('독생자를 주신 사랑을 말한다.').waitFor({ state: 'hidden' });

  await tool('AI').click();
  await page.getByRole('tab', { name: 'AI 대화방', selected: true }).waitFor();
  await tools.waitFor({ state: 'hidden' });
});
