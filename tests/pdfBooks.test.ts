/*
 * Prints Bible verses to PDFs, feeds them to the running app and checks what can be read,
 * searched, corrected, trashed and restored. One app, one temporary folder and one pool of verses
 * serve the whole suite, and the tests depend on their order. The corrected copy is saved from the
 * page dialog that the folder test leaves open, and the trash test uses the book that the
 * correction test registers. Each expected message or search hit is awaited, so a step starts only
 * once the one before it has shown its result.
 */
import { execFileSync } from 'node:child_process';
import { copyFileSync, existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { PDFDocument } from '@cantoo/pdf-lib';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { lacks } from '../scripts/testPrograms';
import { type OpenedApp, openApp } from './app';
import { approveAndConvert, dropOnMethod, openImportScreen } from './importScreen';
import { openOfficePage } from './officePage';
import { krvVerses, printBook } from './printedBooks';

/**
 * This is resolved against the working directory, so the tests have to start in the project root.
 * Whether the folder exists decides if the last test runs.
 */
const SAMPLES = resolve('../shared/samples/office');
const folder = mkdtempSync(join(tmpdir(), 'pdf-books-'));
/**
 * The imported books take separate ranges of this list (0–200, 200–300, 400–560, 600–620,
 * 700–720), so no two of them share a verse by position.
 */
const verses = krvVerses();
let app: OpenedApp;

/**
 * A string has to match the whole label, so '백과' does not hit a longer label that contains it.
 */
const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
/**
 * Hidden elements with the same text are passed over, and a text that never shows fails the test
 * by timeout.
 */
const seen = (text: string | RegExp) => app.page.getByText(text).filter({ visible: true }).first().waitFor();
/**
 * The argument object becomes the event's detail as it is, so listeners on the window receive {
 * tab }.
 */
const goTo = (tab: string) =>
  app.page.evaluate((detail) => window.dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail })), { tab });

/**
 * The name may lead into a subfolder, which has to exist already. The app must be open too,
 * because its browser context does the printing.
 */
async function print(name: string, paragraphs: readonly string[]): Promise<string> {
  writeFileSync(join(folder, name), await printBook(app.context, paragraphs));
  return join(folder, name);
}

/** Searches everything on the device, as the study screen does. */
async function search(word: string): Promise<void> {
  await goTo('bible-research');
  await app.page.getByRole('textbox', { name: '검색어', exact: true }).fill(word);
  await app.page.keyboard.press('Enter');
}

/**
 * One and the same button has to hold both the title and the word, so a hit for the word in
 * another book does not count.
 */
async function findsIn(book: string, word: string): Promise<void> {
  await search(word);
  await app.page.getByRole('button').filter({ hasText: book }).filter({ hasText: word }).first().waitFor();
}

// qpdf encrypts and checks files below, and the printed pages need a font with Korean letters.
describe.skipIf(lacks('qpdf') || lacks('koreanFont'))('PDF books', () => {
  beforeAll(async () => {
    app = await openApp();
  });
  afterAll(async () => {
    // If the app failed to open there is nothing to close, and the folder is still removed.
    await app?.close();
    rmSync(folder, { recursive: true });
  });

  test('a book in two columns comes back syllable for syllable, its words whole, without its margins', async () => {
    const printed = verses.slice(0, verses.length / 10);
    // The argument of evaluate has to be serialised on its way into the page, so the bytes travel
    // as text.
    const base64 = (await printBook(app.context, printed)).toString('base64');
    const office = await openOfficePage();
    const text = await office.page
      .evaluate((file) => window.office.read('krv.pdf', file), base64)
      .finally(office.close);
    // Spaces and punctuation only separate words and drop out. Hangul and digits stay, so a
    // running header or page number left in the text would show up in the comparison below.
    const wordsOf = (prose: string) => prose.match(/[가-힣\d]+/g) ?? [];
    const [read, wanted] = [wordsOf(text), wordsOf(printed.join(' '))];
    // Joined up, the texts match only if no syllable is missing, added or moved. Where the words
    // begin and end plays no part yet.
    expect(read.join('')).toBe(wanted.join(''));
    // Describes each word by where it ends in the joined text and by its length. Words of 3 and 2
    // letters give "3 3" and "5 2"; if the first is torn into 1 and 2, the result is "1 1", "3 2"
    // and "5 2", and only the second word is still found.
    const spans = (words: string[]) => {
      let end = 0;
      return words.map(({ length }) => {
        end += length;
        return `${end} ${length}`;
      });
    };
    // Positions can be compared because the joined texts were found equal above. Fewer than one
    // word in fifty may be cut differently.
    const found = new Set(spans(read));
    const share = spans(wanted).filter((span) => found.has(span)).length / wanted.length;
    expect(share).toBeGreaterThan(0.98);
  }, 120_000);

  test('a folder is imported whatever it holds, and after a restart a word opens its page', async () => {
    const shelf = join(folder, 'shelf');
    mkdirSync(shelf);
    // A page of these needs more lines than a sheet of the corrected copy has.
    const shortSentences = verses.slice(0, 200).map((verse) => `${verse.slice(0, 17).trim()}다.`);
    // The added sentence holds the word that is searched for after the restart.
    const first = await print('shelf/가 백과.pdf', [...shortSentences, '무화과나무는 베다니에 많았다']);
    await print('shelf/나 백과.pdf', verses.slice(200, 300));
    // A copy with the same bytes under another name accounts for the one file that is skipped.
    copyFileSync(first, join(shelf, '가 백과 copy.pdf'));
    execFileSync('qpdf', ['--encrypt', 'secret', 'secret', '256', '--', first, join(shelf, 'locked.pdf')]);
    // It begins like a PDF but has no content that could be parsed.
    writeFileSync(join(shelf, 'damaged.pdf'), '%PDF-1.4 and nothing more');
    const scan = await PDFDocument.create();
    // The page holds a drawing and no text, so there is nothing to search in it.
    scan.addPage().drawRectangle({ width: 200, height: 200 });
    writeFileSync(join(shelf, 'scan.pdf'), await scan.save());

    await openImportScreen(app.page);
    await dropOnMethod(app.page, 1, shelf);
    await seen('6개 PDF를 선택했습니다');
    await button('PDF 변환 · 등록하기').click();
    // Six files come to 3 + 1 + 2: the two books and the scan are saved, the copy is skipped, and
    // the locked and damaged ones fail.
    await app.page.getByText('백과 PDF 저장 3건, 건너뜀 1건, 실패 2건').first().waitFor({ timeout: 200_000 });
    for (const text of ['스캔 PDF라 검색할 수 없습니다', '암호가 걸린 PDF입니다', 'PDF가 손상되어']) await seen(text);

    // After this the book can only come from what was stored on the device.
    await app.restart();
    await app.page.getByRole('textbox', { name: '본문 입력' }).fill('요 3:16');
    await app.page.keyboard.press('Enter');
    await button('백과').click();
    await app.page.getByRole('dialog').getByLabel('가 백과').check();
    await app.page.keyboard.press('Escape');
    const panel = app.page.getByRole('complementary');
    // Filling the focused input also checks that closing the dialog moved the focus into the
    // panel.
    await panel.locator('input:focus').fill('베다니');
    await app.page.keyboard.press('Enter');
    await panel.getByRole('button', { name: /^\d쪽/ }).first().click();
    // The dialog stays open on purpose: the next test reads its page count and saves from it.
    await app.page.getByRole('dialog', { name: '가 백과' }).locator('canvas').waitFor();
  }, 300_000);

  test('the corrected copy is a sound PDF with further sheets for long pages', async () => {
    // The counter shows the current page and the total around a slash, so "3 / 4" gives 4.
    const printedPages = Number((await app.page.getByRole('dialog').locator('.hv-num').innerText()).split('/')[1]);
    await button('교정본 저장').click();
    const saved = () => readdirSync(app.downloads).find((name) => name.endsWith('-교정본.pdf'));
    await expect.poll(saved, { timeout: 30_000 }).toBeDefined();
    const file = join(app.downloads, saved() ?? '');
    // A non-zero exit code makes this throw, so no further assertion is needed.
    execFileSync('qpdf', ['--check', file]);
    expect(Number(execFileSync('qpdf', ['--show-npages', file]))).toBeGreaterThan(printedPages);
    await button('프로그램으로 돌아가기').click();
  }, 60_000);

  test('what is corrected in the preview is registered, and the next book is corrected by itself, once', async () => {
    const body = app.page.getByLabel('교정·저장 본문');
    await openImportScreen(app.page);
    await goTo('bible-import');
    // The word to be replaced must occur just once on the first page, since the message below
    // counts one change on one page.
    await dropOnMethod(app.page, 1, await print('first.pdf', ['갈릴 호수 이야기', ...verses.slice(400, 560)]));
    await app.page.getByLabel('찾을 단어/구문').fill('갈릴');
    await app.page.getByLabel('바꿀 내용').fill('갈릴리');
    await button('일괄 수정 적용').click();
    await seen('1개 페이지에서 1개 항목을 수정했습니다.');
    await app.page.keyboard.press('ArrowRight');
    await seen(/^2 \/ \d$/);
    // This replaces the whole text of the second page, so the word can only be found later if the
    // edit by hand was registered.
    await body.fill('손으로 고친 겨자씨 비유');
    // An empty title is refused, and the form must keep the corrections for the second attempt.
    await app.page.getByLabel('도서 제목').fill('');
    await button('PDF 변환 · 등록하기').click();
    await seen('도서 제목을 입력해 주세요.');
    await app.page.getByLabel('도서 제목').fill('호숫가 핸드북');
    await button('PDF 변환 · 등록하기').click();
    await seen('등록이 최종 완료되었습니다');

    // The remembered replacement must turn 갈릴 into 갈릴리 but leave the word that is already right
    // alone, not make it 갈릴리리.
    await dropOnMethod(app.page, 1, await print('second.pdf', ['갈릴 바다와 갈릴리 사람', ...verses.slice(600, 620)]));
    await expect.poll(() => body.inputValue(), { timeout: 30_000 }).toContain('갈릴리 바다와 갈릴리 사람');
    await findsIn('호숫가 핸드북', '겨자씨');
    await findsIn('호숫가 핸드북', '갈릴리');
  }, 300_000);

  test('a trashed book leaves the lists and comes back whole', async () => {
    const book = app.page.getByRole('checkbox', { name: '호숫가 핸드북' });
    const manager = app.page.locator('.hv-card', { has: app.page.locator('.hv-modules__tools') });
    await goTo('bible-versions');
    await book.check();
    await manager.locator('.hv-modules__tools').getByRole('button', { name: '휴지통', exact: true }).click();
    await app.page.getByRole('alertdialog').getByRole('button', { name: '휴지통' }).click();
    await seen('휴지통으로 옮겼습니다');

    await app.restart();
    await button('백과').click();
    // Counting does not wait. Seeing the other book first proves that the list has loaded, so zero
    // means the trashed one is really absent.
    await app.page.getByRole('dialog').getByLabel('가 백과').waitFor();
    expect(await app.page.getByRole('dialog').getByLabel('호숫가 핸드북').count()).toBe(0);
    await app.page.keyboard.press('Escape');

    await goTo('bible-versions');
    await manager.getByRole('group').getByRole('button', { name: '휴지통' }).click();
    await book.check();
    await button('되돌리기').first().click();
    await seen('복원했습니다');
    // Finding the word again shows that the text came back, not just the title.
    await findsIn('호숫가 핸드북', '겨자씨');
  }, 300_000);

  test('a PDF also becomes a module with an entry for each page', async () => {
    await goTo('bible-import');
    await dropOnMethod(app.page, 2, await print('notes.pdf', ['고벨화는 엔게디의 꽃이다', ...verses.slice(700, 720)]));
    await approveAndConvert(app.page);
    await app.page.locator('.hv-import__row', { hasText: 'notes' }).first().waitFor();
    // Here the hit carries the name of the page's entry instead of a book title.
    await findsIn('Page 1', '고벨화');
  }, 60_000);

  test.skipIf(!existsSync(SAMPLES))(
    `documents are saved and found (skipped without ${SAMPLES})`,
    async () => {
      for (const [name, word] of [
        ['prose.hwp', '툴킷'],
        ['various.docx', 'footnote'],
      ] as const) {
        await goTo('bible-import');
        await dropOnMethod(app.page, 4, join(SAMPLES, name));
        await seen(`${name} · `);
        await button('도서관 자료에 저장').click();
        await seen('문서가 도서관 자료에 등록되었습니다.');
        // Everything from the first dot is cut off, so 'prose.hwp' is looked for as 'prose'.
        await findsIn(name.replace(/\..*/, ''), word);
      }
      expect(app.errors).toEqual([]);
    },
    90_000,
  );
});
