import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { PDFDocument } from '@cantoo/pdf-lib';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { dropOnMethod, openImportScreen } from '../importScreen';
import { openOfficePage } from '../officePage';
import { krvVerses, printBook } from '../printedBooks';

const folder = mkdtempSync(join(tmpdir(), 'pdf-books-'));
const verses = krvVerses();
let app: OpenedApp;

const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
const seen = (text: string | RegExp) => app.page.getByText(text).filter({ visible: true }).first().waitFor();

async function print(name: string, paragraphs: readonly string[]): Promise<string> {
  writeFileSync(join(folder, name), await printBook(app.context, paragraphs));
  return join(folder, name);
}

describe.skipIf(lacks('qpdf') || lacks('koreanFont'))('PDF books', () => {
  beforeAll(async () => {
    app = await openApp();
  });
  afterAll(async () => {
    await app?.close();
    rmSync(folder, { recursive: true });
  });

  test('a book in two columns comes back syllable for syllable, its words whole, without its margins', async () => {
    const printed = verses.slice(0, verses.length / 10);
    const base64 = (await printBook(app.context, printed)).toString('base64');
    const office = await openOfficePage();
    const text = await office.page
      .evaluate((file) => window.office.read('krv.pdf', file), base64)
      .finally(office.close);
    const wordsOf = (prose: string) => prose.match(/[가-힣\d]+/g) ?? [];
    const [read, wanted] = [wordsOf(text), wordsOf(printed.join(' '))];
    expect(read.join('')).toBe(wanted.join(''));
    const spans = (words: string[]) => {
      let end = 0;
      return words.map(({ length }) => {
        end += length;
        return `${end} ${length}`;
      });
    };
    const found = new Set(spans(read));
    const share = spans(wanted).filter((span) => found.has(span)).length / wanted.length;
    expect(share).toBeGreaterThan(0.98);
  }, 300_000);

  test('a folder is imported whatever it holds, and after a restart a word opens its page', async () => {
    const shelf = join(folder, 'shelf');
    mkdirSync(shelf);
    // A page of these needs more lines than a sheet of the corrected copy has.
    const shortSentences = verses.slice(0, 200).map((verse) => `${verse.slice(0, 17).trim()}다.`);
    const first = await print('shelf/가 백과.pdf', [...shortSentences, '무화과나무는 베다니에 많았다']);
    await print('shelf/나 백과.pdf', verses.slice(200, 300));
    copyFileSync(first, join(shelf, '가 백과 copy.pdf'));
    execFileSync('qpdf', ['--encrypt', 'secret', 'secret', '256', '--', first, join(shelf, 'locked.pdf')]);
    writeFileSync(join(shelf, 'damaged.pdf'), '%PDF-1.4 and nothing more');
    const scan = await PDFDocument.create();
    scan.addPage().drawRectangle({ width: 200, height: 200 });
    writeFileSync(join(shelf, 'scan.pdf'), await scan.save());

    await openImportScreen(app.page);
    await dropOnMethod(app.page, 1, shelf);
    await seen('6개 PDF를 선택했습니다');
    await button('PDF 변환 · 등록하기').click();
    await app.page.getByText('백과 PDF 저장 3건, 건너뜀 1건, 실패 2건').first().waitFor({ timeout: 200_000 });
    for (const text of ['스캔 PDF라 검색할 수 없습니다', '암호가 걸린 PDF입니다', 'PDF가 손상되어']) await seen(text);

    await app.restart();
    await app.page.getByRole('textbox', { name: '본문 입력' }).fill('요 3:16');
    await app.page.keyboard.press('Enter');
    await button('백과').click();
    await app.page.getByRole('dialog').getByLabel('가 백과').check();
    await app.page.keyboard.press('Escape');
    const panel = app.page.getByRole('complementary');
    await panel.locator('input:focus').fill('베다니');
    await app.page.keyboard.press('Enter');
    await panel.getByRole('button', { name: /^\d쪽/ }).first().click();
    await app.page.getByRole('dialog', { name: '가 백과' }).locator('canvas').waitFor();
  }, 300_000);

  test('the corrected copy is a sound PDF with further sheets for long pages', async () => {
    const printedPages = Number((await app.page.getByRole('dialog').locator('.hv-num').innerText()).split('/')[1]);
    const file = join(folder, 'corrected.pdf');
    const [download] = await Promise.all([app.page.waitForEvent('download'), button('교정본 저장').click()]);
    expect(download.suggestedFilename()).toMatch(/-교정본\.pdf$/);
    await download.saveAs(file);
    execFileSync('qpdf', ['--check', file]);
    expect(Number(execFileSync('qpdf', ['--show-npages', file]))).toBeGreaterThan(printedPages);
    await button('프로그램으로 돌아가기').click();
  });
});
