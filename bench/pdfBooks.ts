import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { dropOnMethod, openImportScreen } from '../tests/importScreen';
import { krvVerses, printBook } from '../tests/printedBooks';
import { median, millisecondsOf, type Speed } from './speed';

const KEYS = 15;
/** Short ones: twenty whole Bibles would take an hour. */
const SHELF_BOOKS = 20;
const SHELF_VERSES = 250;

async function readAllText(file: string): Promise<void> {
  const task = getDocument({ data: new Uint8Array(await readFile(file)) });
  const document = await task.promise;
  for (let page = 1; page <= document.numPages; page++) await (await document.getPage(page)).getTextContent();
  await task.destroy();
}

/** Milliseconds: until saving begins, until the end, and the longest that the page stood still. */
async function timeBatch({ page }: OpenedApp, file: string) {
  await page.getByRole('button', { name: /^방법 1/ }).click();
  await page.locator('.hv-pdf-import input[accept=".pdf"]').setInputFiles(file);
  return page.getByRole('button', { name: 'PDF 변환 · 등록하기' }).evaluate(async (start: HTMLElement) => {
    const shows = (text: string) => document.querySelector('.hv-pdf-import')?.textContent?.includes(text);
    const began = performance.now();
    const times = { read: 0, whole: 0, standstill: 0 };
    start.click();
    while (!shows('처리 완료')) {
      await new Promise((resolve) => setTimeout(resolve, 10));
      const now = performance.now() - began;
      times.standstill = Math.max(times.standstill, now - times.whole);
      times.whole = now;
      if (shows('검색 인덱스 작성 중')) times.read ||= now;
    }
    return times;
  });
}

async function timeKey({ page }: OpenedApp, file: string): Promise<number> {
  await dropOnMethod(page, 1, file);
  await page.getByLabel('찾을 단어/구문').fill('하나님', { timeout: 600_000 });
  await page.getByLabel('교정·저장 본문').focus();
  const times: number[] = [];
  for (let key = 0; key < KEYS; key++)
    times.push(
      await millisecondsOf(async () => {
        await page.keyboard.press('a');
        await page.evaluate(() => new Promise((painted) => requestAnimationFrame(() => setTimeout(painted))));
      }),
    );
  return median(times);
}

/** What the page itself holds once all that can go is gone; the databases lie outside of it. */
async function heapOf({ page, context }: OpenedApp): Promise<number> {
  const browser = await context.newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  await browser.detach();
  return usedSize;
}

async function importShelf({ page }: OpenedApp, files: string[]): Promise<void> {
  await page.locator('.hv-pdf-import input[accept=".pdf"]').setInputFiles(files);
  await page.getByRole('button', { name: 'PDF 변환 · 등록하기' }).click();
  await page.getByText(`백과 PDF 저장 ${files.length}건`).first().waitFor({ timeout: 240_000 });
}

async function memoryGrowth(app: OpenedApp, folder: string): Promise<number> {
  const verses = krvVerses();
  const files: string[] = [];
  for (let at = 0; at < SHELF_BOOKS; at++) {
    files.push(join(folder, `shelf ${at}.pdf`));
    await writeFile(
      files[at] ?? '',
      await printBook(app.context, verses.slice(at * SHELF_VERSES, (at + 1) * SHELF_VERSES)),
    );
  }
  await openImportScreen(app.page);
  await app.page.getByRole('button', { name: /^방법 1/ }).click();
  await importShelf(app, files.slice(0, 2));
  const early = await heapOf(app);
  await importShelf(app, files.slice(2));
  return (await heapOf(app)) / early;
}

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'pdf-bench-'));
  const app = await openApp();
  try {
    // First, since beside a whole Bible each of the twenty takes several times as long to store.
    const memory = await memoryGrowth(app, folder);
    await app.page.reload();
    const [book, booklet] = [join(folder, 'krv.pdf'), join(folder, 'booklet.pdf')];
    await writeFile(book, await printBook(app.context, krvVerses()));
    await writeFile(booklet, await printBook(app.context, krvVerses().slice(0, 250)));
    const reading = await millisecondsOf(() => readAllText(book));
    const keyIn = async (file: string) => {
      await app.page.reload();
      await openImportScreen(app.page);
      return timeKey(app, file);
    };
    // Both before the large import, which goes on storing in the background and would burden the first alone.
    const key = (await keyIn(book)) / (await keyIn(booklet));
    await app.page.reload();
    await openImportScreen(app.page);
    const { read, whole, standstill } = await timeBatch(app, book);
    return [
      { what: 'a book read and cleaned / its bare text', ratio: read / reading, atMost: 2 },
      { what: 'the longest standstill / the whole import', ratio: standstill / whole, atMost: 1 / 50 },
      {
        what: 'a key in the editor of a book / of a booklet',
        ratio: key,
        atMost: 2,
      },
      { what: 'memory after 20 books / after 2', ratio: memory, atMost: 1.5 },
    ];
  } finally {
    await app.close();
    await rm(folder, { recursive: true });
  }
}
