/*
 * Fills one profile with many kinds of work, saves it to a backup file, restores that on a second
 * profile and compares the two. The comparison is made twice: by what is stored, through
 * `inventoryOf`, and by what the screens in `SCREENS` show. Stored lines may be missing only if a
 * pattern in `OF_THE_DEVICE` lets them off, so a new kind of data that the backup leaves out makes
 * the test fail. The words that `makeOneOfEverything` types are the ones that `SCREENS` looks for,
 * so the two have to be changed together.
 */
import { readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { openAppWithModel } from '../ai/appWithModel';
import { methodScript } from '../ai/methodScript';
import { worded } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { type OpenedApp, openApp } from '../app';
import { approveAndConvert, dropOnMethod, openImportScreen } from '../importScreen';
import { krvVerses, printBook } from '../printedBooks';
import { goTo, manuscriptOf, pickJohn3, press, whenSaved } from '../sermonDesk';
import { showView } from '../studyScripts';
import { confirmRestore, LONG, pickBackup, storeKey } from './backupSteps';
import { inventoryOf } from './inventory';

/** What a new device has of its own, or makes again. Whatever else is not in a backup must be told to the user. */
const OF_THE_DEVICE = [
  // its identity, its connections, and how its own backups and copies stand
  /^setting (halvenmoor:|vellicord\.|halvenmoor\.(bibleEdits|work-copy|mobile\.backupStatus))/,
  // lists of what is installed, which each start brings up to date
  /^setting halvenmoor\.bible_registry_index/,
  /^table book\.db (resources|app_meta|sqlite_sequence)/,
  // the program's own Bibles and lexicon, and caches
  /^record korvane_modules_v2\/module_dbs\/(krv|kjv|wlc|sblgnt): /,
  /^table book\.db strongs_/,
  /^record (halvenmoor_module_summaries_v2|korvane_bible_bundles_v1)/,
  /^setting (hv\.weather\.nowCache|halvenmoor\.home-?[gG]reeting\.)/,
  // the marks by which the program's copy follows the browser
  /\/changes for the copy\/| (checksum|stamp): /,
];

/** Each screen, with words that it shows only when the work is there. */
const SCREENS = {
  'sermon-db': '요한복음 3:16-18',
  series: '요한복음 강해',
  schedule: '수련회',
  'sermon-idea-bank': '새벽의 생각',
  library: '겨자씨',
  dictionary: '겨자씨',
  'bible-versions': '나의번역',
  ppt: '요한복음 3:16-18',
};

/**
 * These answers supply words that the test waits for later: 빚 문서 among the illustrations, and 겨자씨
 * in the dictionary and the library.
 */
const model = new ScriptedModel([
  { when: '설교 예화 자료', answer: (prompt) => worded(prompt, { title: ['빚 문서'] }) },
  { when: '겨자씨', answer: (prompt) => worded(prompt, { term: ['겨자씨'] }) },
  ...methodScript,
]);

/**
 * Works through the app in a single page, so each step starts from the view that the one before
 * has left. The waits for a notice or a picture keep a step from leaving a view before its work is
 * there.
 */
async function makeOneOfEverything({ page, context, downloads }: OpenedApp) {
  // A field of the same name may be in the page without being shown, so only visible ones count.
  const field = (name: string) => page.getByRole('textbox', { name, exact: true }).filter({ visible: true }).first();
  const seen = (text: string | RegExp) => page.getByText(text).filter({ visible: true }).first().waitFor(LONG);
  async function enter(name: string, text: string) {
    await field(name).fill(text);
    await page.keyboard.press('Enter');
  }

  await enter('본문 입력', '요 3:16');
  const verse = page.getByRole('region', { name: '개역한글' }).locator('[data-verse="16"]');
  await verse.click({ button: 'right' });
  const text = page.getByLabel('고친 본문');
  // Only a space is added, so the verse must get the mark for corrected spacing. If the verse did
  // not hold 독생자를, nothing would change and the wait for the mark would run out.
  await text.fill((await text.inputValue()).replace('독생자를', '독생 자를'));
  await press(page, '저장');
  await verse.getByRole('img', { name: '띄어쓰기 고침' }).waitFor();
  await page.getByRole('tab', { name: /^연구/ }).click();
  await enter('검색어', '회개');
  await page.getByRole('button', { name: /^마태복음 3:2 .*회개하라 천국이/ }).waitFor(LONG);

  await showView(page, 'dictionary');
  await press(page, '겨자씨');
  await seen('자동으로 보관되었습니다');
  await press(page, '묘사된 실사 이미지 생성하기');
  await press(page, '이미지 생성');
  await seen('이미지 생성 완료');
  await showView(page, 'image-studio');
  await field('이미지 설명').fill('갈릴리 호수');
  await press(page, '이미지 만들기');
  await press(page, '자료 보관함에 저장');
  await showView(page, 'illustrations');
  await enter('주제', '용서');
  await seen('빚 문서');

  await showView(page, 'sermon-idea-bank');
  await field('제목').fill('새벽의 생각');
  // The picture comes from the fake camera that the browser flags of the test switch on.
  await press(page, '카메라');
  await press(page, '사진 찍기');
  await page.locator('figure img[src^="blob:"]').first().waitFor();
  await showView(page, 'series');
  await press(page, '새 시리즈 만들기');
  await field('제목').fill('요한복음 강해');
  await press(page, '저장');
  await showView(page, 'dashboard');
  await page.getByText('통계와 할 일').filter({ visible: true }).first().click();
  await page.getByPlaceholder('할 일을 적으세요').fill('심방');
  await page.keyboard.press('Enter');
  await seen('심방');

  await showView(page, 'schedule');
  // Counted from zero, so this is the ninth day shown.
  await page.locator('.hv-day').nth(8).press('Shift+Enter');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^교회 일정/ })
    .press('Enter');
  await enter('제목', '수련회');
  await press(page, '설교 일정 추가');
  await enter('새 설교 제목', '빛으로');
  await seen('설교 일정을 저장했습니다.');
  await goTo(page, '설교 자료');
  // The sermon just planned is deleted again, so that the profile has a deletion to carry over as
  // well.
  await page.getByRole('checkbox', { name: /빛으로/ }).check();
  await press(page, '선택 삭제 (1)');
  await page.getByRole('alertdialog').getByRole('button').last().click();

  await goTo(page, '직접 작성');
  await pickJohn3(page);
  // The passage has to be in the manuscript before the study starts and before anything is typed
  // there.
  await manuscriptOf(page).getByText('독생자').first().waitFor();
  await press(page, '빅아이디어 연구');
  await press(page, '본문 연구 시작');
  await page.getByRole('tab', { name: '기본 배경' }).waitFor(LONG);
  await page.keyboard.press('Escape');
  // The click on the manuscript has to wait until the dialog no longer lies over it.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await manuscriptOf(page).click();
  await page.keyboard.insertText('은혜로 사는 사람들');
  await whenSaved(page);
  await showView(page, 'ppt');
  await page.getByTestId('ppt-stage').waitFor(LONG);

  // Both files lie beside the download folder, which is left to what the app itself saves.
  const bible = join(downloads, '..', '나의번역.json');
  const book = join(downloads, '..', '베다니 백과.pdf');
  // Two verses, which is the count that the notice 절 2개 must give below.
  writeFileSync(bible, JSON.stringify({ '룻1:1': '나의 번역입니다.', '룻1:2': '둘째 절입니다.' }));
  writeFileSync(book, await printBook(context, krvVerses().slice(0, 60)));
  await openImportScreen(page);
  await dropOnMethod(page, 2, bible);
  await approveAndConvert(page);
  await page.getByRole('dialog').getByRole('checkbox').click();
  await seen(/넣었습니다: 절 2개/);
  // Until then the screen takes no other file.
  await page.locator('.hv-import__news[data-running]').waitFor({ state: 'detached' });
  await dropOnMethod(page, 1, book);
  await press(page, 'PDF 변환 · 등록하기');
  await seen('책을 넣었습니다');
  await showView(page, 'bible-versions');
  await page
    .getByRole('button', { name: /설교 본문/ })
    .filter({ visible: true })
    .last()
    .click();
  await page.getByText('성경 교정 사전', { exact: true }).click();
  await press(page, '규칙 추가');
  await field('바꿀 글자').fill('하나넘');
  await field('고친 글자').fill('하나님');
  await press(page, '저장');
  await seen('하나넘');
}

/**
 * `innerText` leaves out what is hidden by style, so this is the text that a user would see.
 */
async function screenOf({ page }: OpenedApp, view: string): Promise<string> {
  await showView(page, view);
  return page.getByRole('main').first().innerText();
}

test.skipIf(lacks('sqlite3'))(
  'one of everything comes back on a new device: every screen shows the same, and nothing that the profile holds is missing',
  async () => {
    // Chromium then offers a made-up camera and grants its use without asking.
    const browserArgs = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
    const old = await openAppWithModel(model, { browserArgs });
    onTestFinished(old.close);
    await makeOneOfEverything(old);
    // So that it shows what it has kept, and no result of just now.
    await old.restart();
    await storeKey(old);
    await old.page.getByLabel(/가져온 자료 포함/).check();
    await press(old.page, '백업 파일 저장');
    await old.page.getByText('백업이 완료되었습니다').waitFor(LONG);
    await press(old.page, '확인');
    await old.page.keyboard.press('Escape');
    const backup = readdirSync(old.downloads).find((name) => name.endsWith('.hvbak')) ?? '';

    const fresh = await openApp();
    onTestFinished(fresh.close);
    // The same key as on the old device. It has to be stored before the file is picked, as no key
    // is typed in afterwards.
    await storeKey(fresh);
    await pickBackup(fresh, join(old.downloads, backup));
    await fresh.page.getByRole('button', { name: '이 백업 불러오기' }).waitFor(LONG);
    await confirmRestore(fresh);
    await fresh.page.keyboard.press('Escape');

    // `had` is taken once, while `has` grows with each poll. A line that the new device has shown
    // once therefore counts as restored, even if the app changes that value later.
    const [had, has] = [await inventoryOf(old), new Set<string>()];
    // What came back is written to the databases a moment later.
    const missing = async () => {
      for (const line of await inventoryOf(fresh)) has.add(line);
      // Looks one way only: what the new device has in addition does not matter. A line contains
      // its value or digest, so a setting that came back with another value counts as missing.
      return had.filter((line) => !has.has(line) && !OF_THE_DEVICE.some((own) => own.test(line)));
    };
    await expect.poll(missing, LONG).toEqual([]);
    // The reverse check: a device identity that is the same on both sides would mean that the
    // backup had copied it, and two devices would then pass for one.
    expect(had.filter((line) => /device(Id)?\.v1/.test(line) && has.has(line))).toEqual([]);
    for (const [view, words] of Object.entries(SCREENS)) {
      // The old device must show the words first, or two screens that are both empty would pass as
      // equal.
      await expect.poll(() => screenOf(old, view), LONG).toContain(words);
      // Both may still be drawing.
      const differs = async () => {
        const [before, after] = [await screenOf(old, view), await screenOf(fresh, view)];
        // Gives both texts when they differ, so that a failed poll prints them.
        return before === after ? '' : `${before}\n\n${after}`;
      };
      await expect.poll(differs, LONG).toBe('');
    }
  },
  900_000,
);
