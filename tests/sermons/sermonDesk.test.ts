/*
 * Tests the sermon desk in a running app: typing and pasting, picking a passage, saving,
 * importing, exporting, pictures and drafts from a scripted model. Each test opens its own app and
 * talks to it through the shared desk helpers. Many of them check the order of title, passage and
 * typed words with a pattern over the whole text. Where something must last, the app is restarted
 * and the sermon opened again from the list, so that only stored content can pass.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { type AppPages, builtPages } from '../../host/server/appFiles';
import { lacks } from '../../scripts/testPrograms';
import { openAppWithModel, signIn } from '../ai/appWithModel';
import { strong, strongAnswer } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { openApp } from '../app';
import { startHttpsServer } from '../httpsServer';
import {
  exportedFile,
  goTo,
  manuscriptOf,
  openFromList,
  paste,
  pickJohn3,
  press,
  typeKorean,
  whenSaved,
} from '../sermonDesk';

const SAMPLES = '../shared/samples';
/**
 * Only white space goes, so punctuation and digits are still compared.
 */
const letters = (text: string) => text.replace(/\s/g, '');

test('Korean is typed around the passage, and the last open syllable outlives every way out', async () => {
  const app = await openApp();
  onTestFinished(app.close);
  // Reads `app.page` at each call, because a restart puts another page there.
  const text = () => manuscriptOf(app.page).innerText();
  await goTo(app.page, '직접 작성');
  await typeKorean(app.page, '은혜로');
  await pickJohn3(app.page);
  // The words were typed before the passage was picked, yet it has to land above them. The s flag
  // lets the pattern run over line breaks.
  await expect.poll(text).toMatch(/요한복음 3:16-18.*독생자.*은혜로/s);
  await manuscriptOf(app.page).getByText('은혜로').click();
  await app.page.keyboard.press('End');
  for (const line of ['1. 믿음', '2. 소망']) {
    await app.page.keyboard.press('Enter');
    await typeKorean(app.page, line);
  }
  // Verses 16 to 18 make three lines. The typed lines begin with numbers as well and must not be
  // taken for verses.
  expect(await manuscriptOf(app.page).locator('.sermon-bible-verse-line').count()).toBe(3);
  // Each round of the poll undoes one step and reads the text, until the first typed word is gone.
  // The passage has to survive that, as the next check shows.
  await expect
    .poll(async () => app.page.keyboard.press('Control+z').then(text), { interval: 1 })
    .not.toContain('은혜로');
  expect(await text()).toContain('독생자');

  // The last syllable is left in composition each time, and the sermon is then left in three ways:
  // by opening it from the list, by a reload and by closing the page.
  await typeKorean(app.page, '첫째말', { leavesOpen: true });
  await openFromList(app.page, '요한복음 3:16-18');
  await typeKorean(app.page, ' 둘째말', { leavesOpen: true });
  expect(await text()).toContain('둘째말');
  await app.page.reload();
  await openFromList(app.page, '요한복음 3:16-18');
  // The second words were typed straight after opening, so finding them in this order also shows
  // that the caret stood at the end.
  await expect.poll(text).toContain('첫째말 둘째말');
  await typeKorean(app.page, ' 셋째말', { leavesOpen: true });
  // Leaves the context another page when the first one closes.
  await app.context.newPage();
  // A close that runs the unload handlers doesn't wait for the page to be gone, so the event is
  // awaited, and listened for beforehand.
  const closed = app.page.waitForEvent('close');
  await app.page.close({ runBeforeUnload: true });
  await closed;
  await app.restart();
  await openFromList(app.page, '요한복음 3:16-18');
  await expect.poll(text).toContain('첫째말 둘째말 셋째말');
  expect(app.errors).toEqual([]);
}, 300_000);

test('who waits in an empty manuscript for the passage writes below it', async () => {
  const built = builtPages(['dist', 'public']);
  // The promise below runs its function at once, so the real resolver is in place before the app
  // makes a request. The empty function only gives the variable a value until then.
  let arrive = () => {};
  const bible = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const serve: AppPages['serve'] = async (request, response) => {
    // Holds back the file with the Bible text alone. Once `arrive` has been called, later requests
    // for it pass without waiting.
    if (request.url === '/bible/krv/bible.json') await bible;
    return built.serve(request, response);
  };
  const app = await openApp({ atHome: true, pages: { ...built, serve } });
  onTestFinished(app.close);
  const text = () => manuscriptOf(app.page).innerText();
  await goTo(app.page, '직접 작성');
  await pickJohn3(app.page);
  await manuscriptOf(app.page).click();
  // Shows that the passage is really still on its way while the caret already stands in the empty
  // text.
  expect(await text()).not.toContain('독생자');
  arrive();
  await expect.poll(text).toContain('독생자');
  await typeKorean(app.page, '은혜로');
  expect(await text()).toMatch(/요한복음 3:16-18.*독생자.*은혜로/s);

  // The title leads on to the text, and so does a click on the empty page below it.
  await app.page.locator('.hv-paper__title').fill('먼저 온 사랑');
  await app.page.keyboard.press('Enter');
  await typeKorean(app.page, '오직');
  // The zeros only satisfy the type for a box that isn't there.
  const { x = 0, y = 0, width = 0, height = 0 } = (await app.page.locator('.hv-paper__scroll').boundingBox()) ?? {};
  // Aims at the middle of the sheet, ten pixels above its lower edge, where no text stands. The
  // caret has to go to the end of the manuscript.
  await app.page.mouse.click(x + width / 2, y + height - 10);
  await typeKorean(app.page, '삽니다');
  // Enter in the title led to the start of the own words and the click to their end, so '오직'
  // stands before '은혜로' and '삽니다' after it. Both stay below the passage.
  expect(await text()).toMatch(/독생자.*오직은혜로삽니다/s);
});

test('the text by itself begins as large as it is written, also where all texts are large', async () => {
  const app = await openApp({ before: () => localStorage.setItem('halvenmoor.ui.textSize', '125') });
  onTestFinished(app.close);
  await goTo(app.page, '직접 작성');
  await press(app.page, '본문만 보기');
  await app.page.getByRole('toolbar', { name: '본문만 보기' }).getByText('21px').waitFor();
  // Who enlarges it reads on with Page Down.
  await press(app.page, '글자 크게');
  // The press would normally leave the focus on the button, and Page Down would then not reach the
  // text.
  expect(await manuscriptOf(app.page).evaluate((text) => text === document.activeElement)).toBe(true);
  // The lines pass beside the microphone, not under it.
  const text = await manuscriptOf(app.page).boundingBox();
  const microphone = await app.page.locator('.hv-dictate .hv-voice-input').boundingBox();
  // Compares the left edge of the microphone with the right edge of the text: for a text that
  // starts at 100 and is 600 wide, it has to begin at 700 or beyond.
  expect(microphone!.x).toBeGreaterThanOrEqual(text!.x + text!.width);
});

test('a phone shows the text by itself from the line that is being read, and goes back to it', async () => {
  const { page, close } = await openApp();
  onTestFinished(close);
  await goTo(page, '직접 작성');
  // The paragraphs are numbered from 0 to 59, so number 40 lies far below the first screen.
  await paste(page, { 'text/html': Array.from({ length: 60 }, (_, at) => `<p>${at}째 줄입니다.</p>`).join('') });
  await page.setViewportSize({ width: 390, height: 844 });
  const line = manuscriptOf(page).getByText('40째 줄입니다.');
  await line.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  // Both directions are checked: switching the view on and off each change the layout and could
  // lose the place.
  for (const name of ['본문만 보기', '본문만 보기 해제']) {
    await press(page, name);
    // The position is taken as a share of the window height: in a window of 844 the line has to
    // begin between about 169 and 760. It is polled because scrolling may come after the press.
    await expect
      .poll(() => line.evaluate((element) => element.getBoundingClientRect().top / innerHeight))
      .toSatisfy((height: number) => height > 0.2 && height < 0.9);
  }
});

test('the ranges of a passage stand beside each other without the arrows of the steps below them', async () => {
  const { page, close } = await openApp();
  onTestFinished(close);
  await goTo(page, '직접 작성');
  await page.locator('.hv-sermons .hv-picker button').first().click();
  const picker = page.getByRole('dialog');
  await picker.getByRole('option', { name: /요한복음/ }).click();
  // The order matters: chapter 3, verse 16, then the button for several ranges, then verse 18,
  // which gives two ranges. Without `exact`, '3' would also match numbers such as 13.
  for (const name of ['3', '16', /여러 구간/, '18', '완료'])
    await picker.getByRole('button', { name, exact: true }).click();
  const ranges = page.locator('.hv-sermons .hv-picker__ranges li');
  await ranges.last().waitFor();
  // The computed content is 'none' where no ::before box is made. Two entries are expected because
  // two ranges were picked.
  expect(await ranges.evaluateAll((all) => all.map((range) => getComputedStyle(range, '::before').content))).toEqual([
    'none',
    'none',
  ]);
});

/**
 * Asks which element lies on top at a point in the title field. It is false when a bar covers the
 * field and also when it has scrolled away, since elementFromPoint then returns null, which no
 * element contains.
 */
const isTitleInSight = (page: Page) =>
  page.locator('.hv-paper__title').evaluate((title) => {
    const { left, top, height } = title.getBoundingClientRect();
    return title.contains(document.elementFromPoint(left + 5, top + height / 2));
  });

test('who picks the passage first still sees the title field, and what is typed stands below the passage', async () => {
  const { page, close } = await openApp({ width: 1366, height: 680 });
  onTestFinished(close);
  await goTo(page, '직접 작성');
  await pickJohn3(page);
  // The focus moves into the text, which may scroll the sheet; the title has to stay in sight in
  // this low window all the same.
  await expect.poll(() => manuscriptOf(page).evaluate((text) => text === document.activeElement)).toBe(true);
  expect(await isTitleInSight(page)).toBe(true);
  await typeKorean(page, '은혜로');
  expect(await manuscriptOf(page).innerText()).toMatch(/독생자.*은혜로/s);
});

test('a sermon begun in the reader shows its title field, is stored with its first word, and keeps its passage until then', async () => {
  const { page, errors, close } = await openApp({ width: 1366, height: 680 });
  await page.getByPlaceholder('요 3:16').first().fill('시 121');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: /^설교 쓰러 가기/ }).click();
  await page
    .locator('.hv-start')
    .getByRole('button', { name: /^직접 작성/ })
    .click();
  await manuscriptOf(page).locator('.sermon-bible-verse-line').first().waitFor();
  const isInSight = await isTitleInSight(page);
  expect(isInSight).toBe(true);
  await goTo(page, '설교 자료');
  // Waits for either an entry or the notice of an empty list. Counting sooner would find 0 just
  // because the list is still loading.
  await page.locator('.hvi-empty, .hv-entry__open').first().waitFor();
  expect(await page.locator('.hv-entry__open').count()).toBe(0);
  // Nothing has been typed and nothing is in the list, yet on return the passage has to be there.
  await goTo(page, '직접 작성');
  await manuscriptOf(page).locator('.sermon-bible-verse-line').first().waitFor();
  expect(await isTitleInSight(page)).toBe(true);
  expect(errors).toEqual([]);
  await close();
});

test('a sermon begun for a day of the calendar keeps that day while its passage is looked up', async () => {
  const { page, close } = await openApp({ atHome: true, width: 1366, height: 680 });
  onTestFinished(close);
  // Looked up anew at each use, so it also finds the field after the desk has been left and opened
  // again.
  const date = page.getByLabel('설교일', { exact: true });
  await press(page, '일정 관리');
  const day = page.locator('.hv-day').nth(20);
  const isoDate = (await day.getAttribute('data-day')) ?? '';
  await day.click();
  await press(page, '이 날짜에 새 설교 쓰기');
  await expect.poll(() => date.inputValue()).toBe(isoDate);
  await press(page, '말씀 탐구');
  await page.getByPlaceholder('요 3:16').first().fill('눅 15:8-10');
  await page.keyboard.press('Enter');
  await press(page, /^설교 쓰러 가기/);
  await press(page, /^직접 작성/);
  // The date is compared only once the verses are there, because placing them is the step that
  // could replace the sermon and its day.
  await manuscriptOf(page).locator('.sermon-bible-verse-line').first().waitFor();
  expect(await date.inputValue()).toBe(isoDate);
  // "새 설교" is another one.
  await press(page, '새 설교');
  await expect.poll(() => date.inputValue()).toBe('');
});

test('a series begun at the desk has the open sermon as its first', async () => {
  const { page, errors, close } = await openApp();
  onTestFinished(close);
  await goTo(page, '직접 작성');
  await typeKorean(page, '물길');
  await press(page, '시리즈: 없음');
  await page.getByRole('option', { name: '새 시리즈 만들기' }).click();
  // typeKorean writes to whatever has the focus, so choosing the option has to put the caret in
  // the field for the name.
  await typeKorean(page, '다시 걷다');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: '시리즈: 다시 걷다' }).waitFor();
  expect(await manuscriptOf(page).innerText()).toContain('물길');
  expect(errors).toEqual([]);
}, 300_000);

test('text stays under the mouse: who clicks it three times takes that paragraph, wherever it lies', async () => {
  const app = await openApp({ width: 1366, height: 768 });
  onTestFinished(app.close);
  const { page } = app;
  await goTo(page, '직접 작성');
  const lines = Array.from({ length: 40 }, (_, at) => `${at + 1}번째 문단입니다.`);
  await paste(page, { 'text/plain': lines.join('\n') });
  await manuscriptOf(page).getByText(lines.at(-1)!).waitFor();
  // The first and the last that can be seen whole, close to the bars.
  const seen = await manuscriptOf(page)
    .locator('p')
    .evaluateAll((paragraphs) =>
      paragraphs.flatMap((paragraph) => {
        // Tests one point just inside the upper edge and one just inside the lower edge, nine
        // pixels from the left. A paragraph half under a bar fails one of them and is left out.
        const { left, top, bottom } = paragraph.getBoundingClientRect();
        const isSeen = [top + 1, bottom - 1].every((y) => paragraph.contains(document.elementFromPoint(left + 9, y)));
        return isSeen ? [{ text: paragraph.textContent, x: left + 9, y: (top + bottom) / 2 }] : [];
      }),
    );
  // With one paragraph the first and the last would be the same, and the test would say nothing
  // about the edges.
  expect(seen.length).toBeGreaterThan(3);
  for (const { text, x, y } of [seen[0]!, seen.at(-1)!]) {
    // The first of the three clicks gives the text the focus. If anything shifted the lines at
    // that moment, the other two would hit another paragraph and the selection would differ.
    await page.mouse.click(x, y, { clickCount: 3 });
    await expect.poll(() => page.evaluate(() => String(getSelection()).trim())).toBe(text);
  }
});

test('a draft of the AI is corrected and keeps the correction; its outline gets a picture', async () => {
  // Keeps the usual answer but fixes the title, by which the sermon is found in the list later.
  const model = new ScriptedModel([
    { when: '원고를 써 주세요', answer: (prompt) => ({ ...Object(strongAnswer(prompt)), title: '먼저 온 사랑' }) },
    ...strong,
  ]);
  const app = await openAppWithModel(model);
  onTestFinished(app.close);
  // Assigned again after each restart, which opens another page.
  let { page } = app;
  await goTo(page, '설교 작업실');
  await page
    .locator('.hv-start')
    .getByRole('button', { name: /^AI 작성/ })
    .click();
  await pickJohn3(page);
  // A model that stays silent keeps the request open, so there is something to cancel. The prompt
  // has to have reached it before the press.
  model.faults = { silence: true };
  await press(page, '자료 생성하기');
  await expect.poll(() => model.prompts.length).toBeGreaterThan(0);
  await press(page, '취소');
  model.faults = {};
  await press(page, '자료 생성하기');
  await manuscriptOf(page)
    .getByText(/새벽에 .*십니다/)
    .first()
    .click();
  // A click into the draft must simply place the caret, without a dialog getting between the
  // reader and the text.
  expect(await page.getByRole('dialog').or(page.getByRole('alertdialog')).count()).toBe(0);
  await typeKorean(page, '고친말');
  await press(page, '저장');
  await whenSaved(page);
  // Compared as HTML, so the structure and formatting have to come back from storage along with
  // the words.
  const corrected = await manuscriptOf(page).innerHTML();
  await app.restart();
  page = app.page;
  await openFromList(page, '먼저 온 사랑');
  expect(corrected).toContain('고친말');
  expect(await manuscriptOf(page).innerHTML()).toBe(corrected);

  await press(page, '대지 설교');
  await press(page, '형식 바꾸기');
  await expect.poll(() => manuscriptOf(page).innerHTML()).not.toBe(corrected);
  await whenSaved(page);
  // The earlier manuscript is fetched only after a restart, so it has to come from storage and not
  // from the memory of the page.
  await app.restart();
  page = app.page;
  await openFromList(page, '먼저 온 사랑');
  await press(page, '이전 원고');
  await page.getByText('이전 원고로 되돌렸습니다').waitFor();
  await expect.poll(() => manuscriptOf(page).innerHTML()).toBe(corrected);

  await signIn(app);
  await press(page, '대지 설교');
  await press(page, '형식 바꾸기');
  await press(page, '구조');
  await press(page, 'AI로 예화 그림 그리기');
  await press(page, '이미지 생성');
  await page.locator('.hv-point-picture img').waitFor();
  // Only the outline scrolls: a wheel that turns over the bars above it would take the whole screen away.
  expect(await page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
  await whenSaved(page);
}, 300_000);

test.skipIf(lacks('pandoc', 'pdftoppm') || !existsSync(SAMPLES))(
  'documents are pasted, imported, found and exported (needs the samples)',
  async () => {
    const app = await openApp();
    onTestFinished(app.close);
    const { page } = app;
    await goTo(page, '직접 작성');
    const html = execFileSync('pandoc', [`${SAMPLES}/office/various.docx`, '-t', 'html'], { encoding: 'utf8' });
    // The picture can't be decoded, so its onerror would run, and the script stands beside it.
    // Both would set the title to 'ran', which is checked after all the pastes.
    await paste(page, {
      'text/html': `${html}<img src="data:image/png;base64,x" onerror="document.title='ran'"><script>document.title='ran'</script>`,
    });
    // A document made by DOMParser runs no scripts and gives the plain text that the manuscript
    // should hold. It is made from the HTML without the added picture and script.
    const wanted = await page.evaluate(
      (source) => new DOMParser().parseFromString(source, 'text/html').body.textContent ?? '',
      html,
    );
    expect(letters((await manuscriptOf(page).textContent()) ?? '')).toBe(letters(wanted));
    for (const name of readdirSync(`${SAMPLES}/studio`).filter((file) => file.endsWith('.txt'))) {
      const sermon = readFileSync(`${SAMPLES}/studio/${name}`, 'utf8');
      // Selecting everything makes each paste replace the sermon before it; otherwise the texts
      // would pile up and the comparison would fail.
      await page.keyboard.press('Control+a');
      await paste(page, { 'text/plain': sermon });
      expect(letters((await manuscriptOf(page).textContent()) ?? '')).toBe(letters(sermon));
    }
    expect(await page.title()).not.toBe('ran');

    await goTo(page, '설교 자료');
    await page.getByRole('tab', { name: '가져오기' }).click();
    await page
      .locator('.hv-sermons input[type=file]')
      .last()
      .setInputFiles(['password.docx', 'prose.hwp'].map((name) => `${SAMPLES}/office/${name}`));
    await page.locator('.hv-sermons .hv-page .btn-primary').click();
    // The rows keep the order of the chosen files: the one with a password fails, the other is
    // imported.
    await expect
      .poll(() => page.locator('.hv-imported .hvi-badge').allInnerTexts())
      .toEqual([expect.stringContaining('실패'), expect.stringContaining('가져옴')]);
    // Trying again has to update the failed row, not add one, so the list still holds exactly two.
    await page.getByRole('region', { name: '가져오지 못한 파일' }).getByRole('button', { name: '다시 시도' }).click();
    await expect
      .poll(() => page.locator('.hv-imported').allInnerTexts())
      .toEqual([expect.stringMatching(/password.*\s.*암호/), expect.stringContaining('prose')]);
    await page.getByRole('tab', { name: '보관함' }).click();
    await page.getByRole('searchbox', { name: /^검색어/ }).fill('prose');
    await expect.poll(() => page.locator('.hv-entry').allInnerTexts()).toEqual([expect.stringContaining('prose')]);
    await page.locator('.hv-entry__open').click();
    await manuscriptOf(page).getByText('툴킷').first().waitFor();
    const words = (await manuscriptOf(page).innerText()).split(/\s+/).filter(Boolean);

    const texts = [
      readFileSync(await exportedFile(app, 'TXT', '.txt'), 'utf8'),
      execFileSync('pandoc', [await exportedFile(app, 'Word', '.docx'), '-t', 'plain'], { encoding: 'utf8' }),
    ];
    // Both the words and the exports are free of white space, so a line break in a file does no
    // harm. On failure the result lists the missing words.
    for (const text of texts.map(letters)) expect(words.filter((word) => !text.includes(word))).toEqual([]);
    execFileSync('pdftoppm', [
      '-gray',
      '-r',
      '40',
      await exportedFile(app, 'PDF', '.pdf'),
      join(app.downloads, 'page'),
    ]);
    // With `-gray`, pdftoppm writes one .pgm file for each page.
    const pages = readdirSync(app.downloads).filter((name) => name.endsWith('.pgm'));
    // Each page must contain something darker than 200, so none is blank. The first 20 bytes are
    // skipped because they hold the header, whose ASCII bytes are all below 200 and would pass for
    // ink. Without any page the set is empty, and that fails too.
    expect(
      new Set(
        pages.map((name) =>
          readFileSync(join(app.downloads, name))
            .subarray(20)
            .some((grey) => grey < 200),
        ),
      ),
    ).toEqual(new Set([true]));
    await press(page, '내보내기');
    // The listener for the print page is set up before the click, or the page could open
    // unnoticed.
    const [printed] = await Promise.all([
      app.context.waitForEvent('page'),
      page.getByRole('menuitem', { name: '인쇄' }).click(),
    ]);
    await printed.getByRole('heading', { name: 'prose' }).waitFor();
  },
  180_000,
);

test('words typed or pasted beside a picture stand on lines of their own, and only the title of a printed sermon is centred', async () => {
  const app = await openApp();
  onTestFinished(app.close);
  const { page } = app;
  await goTo(page, '직접 작성');
  await page.locator('.hv-paper__title').fill('빈 그물');
  await page.keyboard.press('Enter');
  const picture =
    '<img src="data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7" width="90" height="60">';
  await paste(page, { 'text/html': `<h1>붙인 제목</h1><p>${picture}</p><p>끝</p>` });
  // Gives one string for each block of the manuscript, with '[]' for a picture. A picture and
  // words in the same block would show as 'above[]'.
  const lines = () =>
    manuscriptOf(page)
      .locator('> *')
      .evaluateAll((blocks) =>
        blocks.map((block) => block.textContent + (block.querySelector('img[src]') ? '[]' : '')),
      );
  // For a picture that begins at 200 and is 90 wide, the click goes to 201 on the left or 330 on
  // the right, at half its height. On the left the click lands on the picture itself, so the arrow
  // key has to take the caret in front of it.
  const goBeside = async (side: 'left' | 'right') => {
    const { x, y, width, height } = (await manuscriptOf(page).locator('img[src]').boundingBox())!;
    await page.mouse.click(side === 'left' ? x + 1 : x + width + 40, y + height / 2);
    if (side === 'left') await page.keyboard.press('ArrowLeft');
  };
  await goBeside('right');
  // Key code 229 with the key 'Process' is what a page gets while an input method handles the key.
  // It tells nothing of the letter, so the new line has to be made without knowing it.
  const keyboard = await page.context().newCDPSession(page);
  // An input method takes the key first.
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Process', windowsVirtualKeyCode: 229 });
  await typeKorean(page, '밑에');
  // The typed words get a block of their own between the picture and the paragraph that followed
  // it.
  await expect.poll(lines).toEqual(['붙인 제목', '[]', '밑에', '끝']);
  await goBeside('left');
  await page.keyboard.type('above');
  await expect.poll(lines).toEqual(['붙인 제목', 'above', '[]', '밑에', '끝']);
  await goBeside('right');
  await paste(page, { 'text/plain': '붙인 말' });
  // Pasted words go directly below the picture and push the earlier ones down, rather than joining
  // them.
  await expect.poll(lines).toEqual(['붙인 제목', 'above', '[]', '붙인 말', '밑에', '끝']);

  await press(page, '내보내기');
  const [printed] = await Promise.all([
    app.context.waitForEvent('page'),
    page.getByRole('menuitem', { name: '인쇄' }).click(),
  ]);
  await printed.getByRole('heading', { name: '붙인 제목' }).waitFor();
  const alignments = await printed
    .locator('h1')
    .evaluateAll((titles) => titles.map((title) => `${title.textContent} ${getComputedStyle(title).textAlign}`));
  // Both are h1 headings, so centring by tag name alone would catch the pasted one as well.
  expect(alignments).toEqual(['빈 그물 center', '붙인 제목 start']);
  expect(app.errors).toEqual([]);
});

test('a picture of the web is fetched once and kept; no server hears when a sermon is opened', async () => {
  // Collects the address of each request to the picture server; it is emptied once the sermon has
  // been saved.
  const asked: string[] = [];
  const picture = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64');
  const server = await startHttpsServer(({ url = '' }, response) => {
    asked.push(url);
    // Only open.gif may be read by pages of another origin, so only that one can be turned into
    // data. For the other address the value is false, and spreading false adds no header.
    const forAll = url === '/open.gif' && { 'Access-Control-Allow-Origin': '*' };
    response.writeHead(200, { 'Content-Type': 'image/gif', ...forAll }).end(picture);
  });
  onTestFinished(server.close);
  const app = await openApp({ outside: `127.0.0.1:${server.port}` });
  onTestFinished(app.close);
  await goTo(app.page, '직접 작성');
  await manuscriptOf(app.page).click();
  const images = ['open', 'closed'].map((name) => `<img src="https://pictures.example/${name}.gif">`);
  await paste(app.page, { 'text/html': `<p>두 그림 ${images.join('')}</p>` });
  const kept = () => manuscriptOf(app.page).locator('img[src^="data:image/gif"]').count();
  const onWeb = () => manuscriptOf(app.page).getByText('웹에 있는 그림').count();
  // Both counts are read in one poll: the readable picture is held as data, and the other is
  // replaced by a note that it is on the web.
  await expect.poll(async () => [await kept(), await onWeb()]).toEqual([1, 1]);
  await whenSaved(app.page);
  // The requests made while pasting are expected. From here on, only those caused by the restart
  // and by opening the sermon count.
  asked.length = 0;
  await app.restart();
  await openFromList(app.page, '제목 없는 설교');
  await expect.poll(async () => [await kept(), await onWeb()]).toEqual([1, 1]);
  expect(asked.filter((url) => url.endsWith('.gif'))).toEqual([]);

  await manuscriptOf(app.page).evaluate(
    (editor, bytes) => {
      const dataTransfer = new DataTransfer();
      dataTransfer.items.add(new File([new Uint8Array(bytes)], 'photo.gif', { type: 'image/gif' }));
      const { left: clientX, top: clientY } = editor.getBoundingClientRect();
      // The event has to bubble to reach handlers further up, and be cancelable so that a handler
      // can stop the browser from opening the file.
      editor.dispatchEvent(new DragEvent('drop', { dataTransfer, clientX, clientY, bubbles: true, cancelable: true }));
    },
    [...picture],
  );
  // Counts data of any image type, so the check doesn't depend on the format in which the dropped
  // picture is kept. The second one is the picture fetched before.
  await expect.poll(() => manuscriptOf(app.page).locator('img[src^="data:image/"]').count()).toBe(2);
});
