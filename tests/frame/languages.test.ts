import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

let app: OpenedApp;
const requested: string[] = [];
beforeAll(async () => {
  app = await openApp({ locale: 'ar' });
  app.context.on('request', (request) => requested.push(request.url()));
});
afterAll(() => app?.close());

const search = () => app.page.locator('.research-hub');
const list = () => app.page.getByRole('combobox', { name: /^(Other languages|다른 언어)/ });
const tab = (name: RegExp) => app.page.getByRole('tab', { name }).click();

async function openSettings() {
  await app.page
    .getByRole('banner')
    .getByRole('button', { name: /^(Settings|설정)$/ })
    .click();
  await list().waitFor();
}
async function leaveSettings() {
  await app.page.keyboard.press('Escape');
  await list().waitFor({ state: 'detached' });
}
async function read(passage: string) {
  await app.page.locator('.hv-typed input').fill(passage);
  await app.page.keyboard.press('Enter');
  await app.page.locator('[data-verse="16"]').first().waitFor();
}
async function showGreek() {
  const { page } = app;
  await page.getByRole('button', { name: /^(Version|역본 선택)$/ }).click();
  await page.getByRole('checkbox', { name: /SBLGNT/ }).check();
  await page.getByRole('button', { name: /^(Done|완료)$/ }).click();
  await page.getByRole('button', { name: 'ἠγάπησεν', exact: true }).waitFor();
}
/** The search field, the history, a meaning in the lexicon. */
async function expectWords([field = '', history = '', meaning = '']: readonly string[]) {
  const { page } = app;
  await tab(/^(Study|연구)/);
  await search().getByRole('textbox', { name: field, exact: true }).fill('love');
  await page.keyboard.press('Enter');
  await page.locator('.research-reader').waitFor();
  await search().getByRole('button', { name: history }).click();
  await page.getByRole('dialog', { name: history }).getByText('love').first().waitFor();
  await page.keyboard.press('Escape');

  await tab(/^(Read Scripture|성경 보기)/);
  await page.getByRole('button', { name: 'ἠγάπησεν', exact: true }).click();
  const popover = page.getByRole('dialog', { name: "Strong's" });
  await popover.getByRole('heading', { name: meaning }).first().waitFor();
  expect(await popover.innerText()).not.toMatch(/\{|strongs_ui/);
  await page.keyboard.press('Escape');
}
const look = (selector: string) =>
  app.page
    .locator(selector)
    .first()
    .evaluate((element) => {
      const { direction, fontFamily, textAlign } = getComputedStyle(element);
      return [direction, fontFamily, textAlign];
    });

const WORDS = {
  es: ['Buscar', 'Historial de búsqueda', 'Significado'],
  pt: ['Procurar', 'Histórico de pesquisa', 'Significado'],
  zh: ['搜索', '搜索历史', '意义'],
  ja: ['検索', '検索履歴', '意味'],
  fr: ['Recherche', 'Historique de recherche', 'Signification'],
  de: ['Suchen', 'Suchverlauf', 'Bedeutung'],
  ar: ['بحث', 'سجل البحث', 'المعنى'],
} as const;

test('a first start in an Arabic browser is Korean, and loads no other language', async () => {
  const { page } = app;
  await read('요 3:16');
  await showGreek();
  expect(await page.evaluate(() => [document.documentElement.lang, document.documentElement.dir])).toEqual([
    'ko',
    'ltr',
  ]);
  await openSettings();
  const before = requested.length;
  await list().focus();
  // Opening the list is what loads them.
  await expect.poll(() => requested.length - before).toBeGreaterThanOrEqual(7);
  await leaveSettings();
});

test('each language is picked in the settings, and holds after a restart; in Arabic only its panels turn', async () => {
  const verse = '[data-verse="16"] > span:last-of-type';
  const plain = await look(verse);
  for (const [code, words] of Object.entries(WORDS)) {
    await openSettings();
    await list().selectOption(code);
    await expect.poll(() => list().inputValue()).toBe(code);
    await leaveSettings();
    await expectWords(words);
  }
  await app.restart();
  await read('John 3:16');
  await showGreek();
  await expectWords(WORDS.ar);
  expect(await look(verse)).toEqual(plain);
  expect((await look('main'))[0]).toBe('ltr');
  await tab(/^Study/);
  expect((await look('.research-hub'))[0]).toBe('rtl');

  await openSettings();
  await app.page.getByRole('dialog').getByRole('button', { name: '한국어' }).click();
  await leaveSettings();
  await expectWords(['검색어', '검색 기록', '뜻']);
  expect(app.errors).toEqual([]);
});
