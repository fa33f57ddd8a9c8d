import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { dropOnMethod, openImportScreen } from '../tests/importScreen';
import { krvVerses, printBook } from '../tests/printedBooks';
import { median, millisecondsOf, type Speed } from './speed';

const KEYS = 15;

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

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'pdf-bench-'));
  const app = await openApp();
  try {
    const [book, booklet] = [join(folder, 'krv.pdf'), join(folder, 'booklet.pdf')];
    await writeFile(book, await printBook(app.context, krvVerses()));
    await writeFile(booklet, await printBook(app.context, krvVerses().slice(0, 250)));
    const reading = await millisecondsOf(() => readAllText(book));
    await openImportScreen(app.page);
    const { read, whole, standstill } = await timeBatch(app, book);
    const keyIn = async (file: string) => {
      await app.page.reload();
      await openImportScreen(app.page);
      return timeKey(app, file);
    };
    return [
      { what: 'a book read and cleaned / its bare text', ratio: read / reading, atMost: 2 },
      { what: 'the longest standstill / the whole import', ratio: standstill / whole, atMost: 1 / 50 },
      {
        what: 'a key in the editor of a book / of a booklet',
        ratio: (await keyIn(book)) / (await keyIn(booklet)),
        atMost: 2,
      },
    ];
  } finally {
    await app.close();
    await rm(folder, { recursive: true });
  }
}
