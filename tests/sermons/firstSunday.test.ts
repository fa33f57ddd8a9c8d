/*
 * Walks through one week of sermon work in a single test: looking up a passage, writing on it,
 * saving it as Word, PDF and PPTX, showing the slides and planning the next sermon. All steps
 * share the app opened in beforeAll, and each builds on what the former left, so they can't be
 * reordered. The exported files are read back with outside programs. Their text is compared by its
 * Hangul syllables alone, which makes line breaks and layout irrelevant.
 */
import { execFileSync } from 'node:child_process';
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { manuscriptOf, press, typeKorean, whenSaved } from '../sermonDesk';

/**
 * Written without spaces because it is compared with results of `letters`, which have none.
 */
const VERSE = '하나님이세상을이처럼사랑하사';
const SERMON = ['하나님의 사랑은 먼저 왔습니다.', '미워하던 한 사람을 찾아가십시오.'];

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp({
    atHome: true,
    firstStart: true,
    // With the picker gone, a saved file lands in `app.downloads`, where `wordsOf` looks for it.
    before: () => Reflect.set(window, 'showSaveFilePicker', undefined),
  });
});
// If opening fails, `app` is still unset here, and the optional call keeps a second error from
// covering the first.
afterAll(() => app?.close());

/**
 * Digits, Latin letters, spaces and punctuation go too: '하나님의 사랑은 먼저 왔습니다.' becomes
 * '하나님의사랑은먼저왔습니다'.
 */
const letters = (text: string) => text.replace(/[^가-힣]/g, '');
const fromRail = (name: string) => app.page.locator('.hv-rail').getByRole('button', { name, exact: true }).click();

/** As late as home shows it among the coming days. */
function inSixDays(): string {
  const day = new Date();
  // A day past the end of the month rolls over: from 29 January, 35 becomes 4 February.
  day.setDate(day.getDate() + 6);
  // Built from local parts, since toISOString would give the day in UTC, which can be another one.
  // Months count from 0, hence the 1 added.
  return [day.getFullYear(), day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
}

/** The words of the file with this ending, once it is whole. */
async function wordsOf(ending: string, read: (path: string) => string): Promise<string> {
  let words = '';
  // A missing folder, a missing file and a reader that throws all leave the words empty, which
  // means "ask again". A document without any Hangul would therefore time out and not return an
  // empty string.
  const isRead = async () => {
    const name = (await readdir(app.downloads).catch(() => [])).find((file) => file.endsWith(ending));
    try {
      words = name ? letters(read(join(app.downloads, name))) : '';
    } catch {
      // It is still being written.
    }
    return words !== '';
  };
  await expect.poll(isRead, { timeout: 90_000, interval: 500 }).toBe(true);
  return words;
}
/**
 * Takes the part first, so that the reader it returns fits `wordsOf`. Tags are cut without leaving
 * a space, which joins words that the document splits over several runs. unzip takes a pattern as
 * well, so 'slide*.xml' yields the text of all slides.
 */
const unzipped = (part: string) => (path: string) =>
  execFileSync('unzip', ['-p', path, part], { encoding: 'utf8', stdio: 'pipe' }).replace(/<[^>]*>/g, '');
/** As a reader finds them that knows only what each letter stands for, such as the app's own. */
async function runsOfPdf(): Promise<string[]> {
  // Needs a PDF that is already whole, which the `wordsOf` call for '.pdf' has waited for.
  const name = (await readdir(app.downloads)).find((file) => file.endsWith('.pdf'))!;
  const task = getDocument({ data: new Uint8Array(await readFile(join(app.downloads, name))) });
  const { items } = await (await (await task.promise).getPage(1)).getTextContent();
  await task.destroy();
  // Items that only mark structure have no `str` and count as empty.
  return items.map((item) => ('str' in item ? item.str : ''));
}
const printed = (path: string) => execFileSync('pdftotext', [path, '-'], { encoding: 'utf8', stdio: 'pipe' });

test.skipIf(lacks('unzip', 'pdftotext'))(
  'the first Sunday: from the passage to the pulpit and the next week, without an account or an AI',
  async () => {
    const { page } = app;
    await press(page, '계정 없이 계속');

    await fromRail('말씀 탐구');
    await page.getByRole('textbox', { name: '본문 입력' }).click();
    await typeKorean(page, '요 3:16-18');
    await page.keyboard.press('Enter');
    // Behind it home may show the same verse.
    await page.getByText('하나님이 세상을 이처럼 사랑하사').filter({ visible: true }).first().waitFor();
    await press(page, '역본 선택');
    await page
      .getByRole('dialog')
      .getByLabel(/SBLGNT/)
      .click();
    await press(page, '완료');
    await press(page, 'ἠγάπησεν');
    await page.getByRole('dialog', { name: "Strong's" }).getByText('사랑하다', { exact: true }).waitFor();
    await page.keyboard.press('Escape');

    await press(page, /^설교 쓰러 가기/);
    await press(page, /^직접 작성/);
    const manuscript = manuscriptOf(page);
    const lastVerse = manuscript.locator('p', { hasText: '벌써 심판을 받은 것이니라' });
    const { height } = (await lastVerse.boundingBox())!;
    // On its last line.
    await lastVerse.click({ position: { x: 60, y: height - 8 } });
    // End goes to the end of the visual line the caret is in. Had the click landed on an earlier
    // line of the verse, Enter would split the verse.
    await page.keyboard.press('End');
    for (const paragraph of SERMON) {
      await page.keyboard.press('Enter');
      await typeKorean(page, paragraph);
    }
    await page.getByRole('textbox', { name: '설교 제목', exact: true }).click();
    await typeKorean(page, '먼저 온 사랑');
    await press(page, '저장');
    await whenSaved(page);

    // `as const` keeps each row a tuple, so `read` is known to be a function and not a union with
    // string.
    for (const [item, ending, read] of [
      ['설교 Word 저장', '.docx', unzipped('word/document.xml')],
      ['설교 PDF 저장', '.pdf', printed],
    ] as const) {
      await press(page, '내보내기');
      await page.getByRole('menuitem', { name: item }).click();
      const words = await wordsOf(ending, read);
      for (const text of ['먼저 온 사랑', VERSE, ...SERMON]) expect(words).toContain(letters(text));
    }
    // `letters` drops digits, so the verse numbers need a check of their own: each has to be a
    // separate run of text on the first page.
    expect(await runsOfPdf()).toEqual(expect.arrayContaining(['16', '17', '18']));

    await fromRail('PPT');
    await page.getByTestId('ppt-tab-export').click();
    await press(page, 'PPTX 저장');
    const slides = await wordsOf('.pptx', unzipped('ppt/slides/slide*.xml'));
    for (const text of ['먼저 온 사랑', VERSE, ...SERMON]) expect(slides).toContain(letters(text));
    await press(page, '슬라이드쇼');
    const show = page.getByRole('dialog', { name: '슬라이드쇼' });
    await show.getByRole('img', { name: '먼저 온 사랑' }).first().waitFor();
    // While a slide still comes in, a press only ends its motion.
    async function slideAfterPress() {
      // The text is read before the key is pressed, so the poll judges the slide that was on
      // screen. Once the verse is there no key follows, and the show can't run past it.
      const shown = letters(await show.innerText());
      if (!shown.includes(VERSE)) await page.keyboard.press('ArrowRight');
      return shown;
    }
    await expect.poll(slideAfterPress, { interval: 1000 }).toContain(VERSE);
    await page.keyboard.press('Escape');
    // The next click is meant for the rail, which the show could still cover.
    await show.waitFor({ state: 'detached' });

    await fromRail('일정 관리');
    await press(page, '설교 일정 추가');
    const plan = page.getByRole('dialog');
    await plan.getByLabel('새 설교 제목', { exact: true }).click();
    await typeKorean(page, '거듭난 사람');
    await plan.getByLabel('설교일', { exact: true }).fill(inSixDays());
    await plan.getByRole('button', { name: '저장', exact: true }).click();
    await page.getByText('설교 일정을 저장했습니다.').first().waitFor();
    await fromRail('홈');
    await page
      .getByRole('main')
      .getByRole('button', { name: /거듭난 사람/ })
      .first()
      .waitFor();
    expect(app.errors).toEqual([]);
  },
  400_000,
);
