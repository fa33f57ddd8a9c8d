/*
 * Installs dictionaries and Bibles from inside the app, exports and removes them, and brings them
 * back, also into a second profile. The first app is shared and the order counts: the encyclopedia
 * exported in the last test was downloaded in the first. Helpers find a work by the title in its
 * row and confirm messages by their text. The last test opens another app with a page that exposes
 * the module functions, and passes a ZIP to them directly.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { zipSync } from 'fflate';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { withPreparingPage } from '../../bench/kit/pages';
import { type OpenedApp, openApp } from '../app';

// Whole works are indexed, and the app starts several times.
vi.setConfig({ testTimeout: 240_000 });

let app: OpenedApp;

beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const button = (name: string) => app.page.getByRole('button', { name, exact: true });
/**
 * A title may be only a part of the row's text, so it has to be specific enough to pick a single
 * row.
 */
const row = (title: string) => app.page.getByRole('listitem').filter({ hasText: title });
const press = (title: string, name: string) => row(title).getByRole('button', { name, exact: true }).click();
/**
 * Questions may appear as either kind of dialog.
 */
const confirm = (name: string) =>
  app.page.getByRole('alertdialog').or(app.page.getByRole('dialog')).getByRole('button', { name, exact: true }).click();
const told = (text: string) => app.page.getByText(text).waitFor();

/**
 * The button shows that the app is up. An event sent before that would have no listener and be
 * lost.
 */
async function show(tab: string): Promise<void> {
  await button('말씀 탐구').first().waitFor();
  await app.page.evaluate(
    (tab) => window.dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab } })),
    tab,
  );
}

/**
 * The passage field belongs to the reader, so that tab is opened first.
 */
async function read(passage: string): Promise<void> {
  await button('말씀 탐구').first().click();
  const field = app.page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(passage);
  await field.press('Enter');
}

test('a dictionary and an encyclopedia are downloaded in the reader and searched, also after the app ended in the middle', async () => {
  // The choice is opened from a passage, and the entry is returned so that its checkbox can be
  // examined.
  const download = async (kind: string, title: string) => {
    await read('요 3:16');
    await app.page.getByRole('button', { name: new RegExp(`^${kind}( 선택)?$`) }).click();
    const choice = app.page.getByRole('dialog').locator('label', { hasText: title });
    await choice.getByRole('button', { name: '받기' }).click();
    return choice;
  };
  const search = async (kind: string, title: string, found: string) => {
    // What was just downloaded is chosen.
    await (await download(kind, title)).getByRole('checkbox', { checked: true }).waitFor();
    await app.page.keyboard.press('Escape');
    const panel = app.page.getByRole('complementary', { name: kind, exact: true });
    await panel.getByRole('searchbox').fill('Aaron');
    await app.page.keyboard.press('Enter');
    await panel.getByText(found).first().waitFor();
  };
  // The file never arrives, so the end is sure to come first.
  await app.context.route('**/easton.json', () => {});
  await download('사전', 'Easton');
  await told('설치 중…');
  // The app ends while the download is still waiting. The same dictionary must then install as if
  // nothing had begun.
  await app.restart();
  await search('사전', 'Easton', 'Amram');
  await search('백과', 'Nave', 'Lineage');
});

test('Bibles are installed after the consent, and go again', async () => {
  // The smallest Bible that can be installed: one book, one chapter, one verse.
  const content = [{ type: 'verse', number: 16, content: ['神爱世人'] }];
  const json = { books: [{ id: 'JHN', chapters: [{ chapter: { number: 3, content } }] }] };
  // The header lets the page read an answer that comes from another origin.
  await app.context.route('**/api/cmn_cu1/complete.json', (route) =>
    route.fulfill({ json, headers: { 'access-control-allow-origin': '*' } }),
  );
  await show('bible-versions');
  const consent = app.page.getByRole('dialog');
  // Consent is refused twice, by the button and by the Escape key, and each time the offer must
  // remain.
  await press('ASV', '설치');
  await consent.getByRole('button', { name: '취소' }).click();
  await press('ASV', '설치');
  await app.page.keyboard.press('Escape');
  // The next press has to wait until the dialog is gone.
  await consent.waitFor({ state: 'detached' });
  await press('ASV', '설치');
  await consent.getByRole('checkbox').click();
  await told('「ASV」를 설치했습니다');
  await press('Chinese Union', '설치');
  await told('(simplified)」를 설치했습니다');
  await press('Cze CSP', '설치');
  await told('인터넷 연결을 확인한 뒤');

  await press('ASV', '설교 본문');
  await told('영어: ASV');
  // The deleted Bible was the one chosen for sermons, so the app has to fall back to 개역한글 and say
  // so.
  await press('ASV', '삭제');
  await confirm('삭제');
  await told('설교에는 개역한글을 씁니다');
  await row('ASV').getByRole('button', { name: '설치', exact: true }).waitFor();
});

test('a module is exported, thrown away and brought back, and arrives in another profile inside a ZIP', async () => {
  await show('bible-versions');
  await press('Nave', '다른 컴퓨터로 옮길 파일로 저장');
  await told('자료 파일로 저장했습니다');
  await press('Nave', '삭제');
  await confirm('휴지통');
  await told('휴지통으로 옮겼습니다');
  await button('휴지통').click();
  await press('Nave', '되돌리기');
  // An empty trash shows that the module was moved back and not copied.
  await told('휴지통이 비어 있습니다');

  expect(await readdir(app.downloads)).toEqual(['nave.kvmodule']);
  const file = await readFile(join(app.downloads, 'nave.kvmodule'));
  // One file is whole and lies in a folder, the other lacks its last byte. The second has to fail
  // without spoiling the first.
  const zip = Buffer.from(
    zipSync({ 'a/nave.kvmodule': file, 'cut.kvmodule': file.subarray(0, -1) }, { level: 1 }),
  ).toString('base64');
  await withPreparingPage('tests/modulesPage', async (pages) => {
    const other = await openApp({
      pages,
      locale: 'en-US',
      // The language is set before the app starts, because the error expected below is matched in
      // English.
      before: () => localStorage.setItem('halvenmoor_app_locale', 'en'),
    });
    try {
      await other.page.goto(`${other.origin}/prepare/index.html`);
      await other.page.waitForFunction(() => window.modules);
      // The whole file yields its new code, the cut one its error as text, and last comes the
      // first headword read from storage.
      expect(await other.page.evaluate(importArchive, zip)).toEqual([
        'nave-2',
        expect.stringContaining('could not be opened'),
        'AARON',
      ]);
    } finally {
      await other.close();
    }
  });
});

/** Runs in the page. */
async function importArchive(base64: string): Promise<unknown[]> {
  // The function is sent to the page as source, so it may use only its argument and what the page
  // offers.
  const { portableModulesInArchive, importPortableModuleFile, storage } = window.modules;
  const archive = new File([Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))], 'modules.zip');
  const results: unknown[] = [];
  // A failed import becomes its error text, so the loop goes on to the next file and the results
  // keep the order of the archive.
  for await (const file of portableModulesInArchive(archive))
    results.push(await importPortableModuleFile(file).then(({ code }) => code, String));
  return [...results, (await storage.moduleDbDictionarySample('nave-2', 1))[0]?.headword];
}
