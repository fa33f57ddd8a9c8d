/*
 * Corrects verses in the running app by hand, by a replacement rule and by the spacing rules, and
 * checks the text, its mark and the way back. All tests share one app and its stored corrections,
 * so their order matters: the last one counts the correction of John 3:18 that the second leaves
 * behind. The text served to the app is altered at one place before it opens, to give the spacing
 * rules something to find.
 */
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp, pagesWithKrv } from '../app';

let app: OpenedApp;
beforeAll(async () => {
  // The real text gives the spacing rules nothing to do.
  const krv = await readFile('public/bible/krv/bible.json', 'utf8');
  // One space is put before a comma. The last test expects exactly this verse to be offered for
  // repair, and if the phrase were not found the text would stay as it is and that test would wait
  // in vain.
  app = await openApp({ pages: pagesWithKrv(krv.replace('삭굴, 세레뱌, 스바냐,', '삭굴 , 세레뱌, 스바냐,')) });
});
afterAll(() => app?.close());

async function read(passage: string): Promise<void> {
  const field = app.page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(passage);
  await field.press('Enter');
}

/**
 * The search stays inside one translation, because others on the page can show a verse with the
 * same number.
 */
const verse = (num: string) => app.page.getByRole('region', { name: '개역한글' }).locator(`[data-verse="${num}"]`);

test('a corrected verse is marked, survives a restart, and can be put back', async () => {
  await read('요 3:16-17');
  await verse('16').click({ button: 'right' });
  const text = app.page.getByLabel('고친 본문');
  // Only a space is added, so the mark has to name the spacing and not the letters.
  await text.fill((await text.inputValue()).replace('독생자를', '독생 자를'));
  await app.page.getByRole('button', { name: '저장' }).click();
  await verse('16').getByRole('img', { name: '띄어쓰기 고침' }).waitFor();
  expect(await verse('16').innerText()).toContain('독생 자를');

  await app.restart();
  await read('요 3:16-17');
  expect(await verse('16').innerText()).toContain('독생 자를');
  // This is a second way into the editor, through a list of verses instead of a right click.
  await app.page.getByRole('button', { name: '본문 고치기' }).click();
  await app.page.getByRole('button', { name: '16절 고치기' }).click();
  await app.page.getByRole('button', { name: '원본으로 되돌리기' }).click();
  await app.page.getByRole('dialog').getByRole('button', { name: '닫기' }).last().click();
  // The mark has to go together with the change.
  await verse('16').getByRole('img').waitFor({ state: 'detached' });
  expect(await verse('16').innerText()).toContain('독생자를');
});

test('other letters give way to corrected spacing only when the user agrees', async () => {
  await read('요 3:18');
  const { page } = app;
  const question = page.getByRole('alertdialog');
  const text = page.getByLabel('고친 본문');
  const save = page.getByRole('dialog').getByRole('button', { name: '저장' });
  await verse('18').click({ button: 'right' });
  // Both edits below start from this text, so the second contains nothing of the first.
  const original = await text.inputValue();
  // Letters can be changed only after a switch that asks for consent first.
  await page.getByRole('button', { name: '글자 수정' }).click();
  await question.getByRole('button', { name: '글자 수정' }).click();
  await text.fill(original.replace('심판', '재판'));
  await save.click();
  await verse('18').getByRole('img', { name: '사용자 수정됨' }).waitFor();

  await verse('18').click({ button: 'right' });
  // Against the original this is only a space, but the stored verse has other letters, and saving
  // would discard them. That is why a question follows.
  await text.fill(original.replace('심판을', '심 판을'));
  await save.click();
  // Declining keeps the stored letters and leaves the editor open, so the same save can be tried
  // again.
  await question.getByRole('button', { name: '취소' }).click();
  expect(await verse('18').innerText()).toContain('재판');
  await save.click();
  await question.getByRole('button', { name: '저장' }).click();
  // The mark changes its kind, as the verse now differs from the original in spacing alone.
  await verse('18').getByRole('img', { name: '띄어쓰기 고침' }).waitFor();
  expect(await verse('18').innerText()).toContain('심 판을');
});

/** Selects the first words of a verse, as a finger or the mouse would. */
const selectStart = (num: string, length: number) =>
  verse(num).evaluate((paragraph, end) => {
    // Text without Hangul, such as a verse number, is skipped, so the offsets count from the first
    // Korean text.
    const texts = document.createTreeWalker(paragraph, NodeFilter.SHOW_TEXT, (text) =>
      /[가-힣]/.test(text.nodeValue ?? '') ? NodeFilter.FILTER_ACCEPT : NodeFilter.FILTER_SKIP,
    );
    const text = texts.nextNode();
    if (text) getSelection()?.setBaseAndExtent(text, 0, text, end);
  }, length);

test('a correction rule changes what is shown and copied, until it is removed', async () => {
  await read('요 3:17');
  // The first four letters are 하나님이, which the rule then replaces with 하느님이.
  await selectStart('17', 4);
  await app.page.getByRole('button', { name: '교정 사전에 추가' }).click();
  await app.page.getByLabel('고친 글자').fill('하느님이');
  await app.page.getByRole('button', { name: '저장' }).click();
  await verse('17').getByText('하느님이 그 아들을').waitFor();

  // The test reads the clipboard back in the page, which needs permission as well as writing.
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.page.getByRole('button', { name: '이 역본 본문 복사' }).first().click();
  await expect.poll(() => app.page.evaluate(() => navigator.clipboard.readText())).toContain('17 하느님이 그 아들을');
  await app.page.getByRole('button', { name: '내보내기' }).click();
  await app.page.getByRole('menuitem', { name: '텍스트 복사' }).click();
  // The clipboard still holds the former copy, which also has the first words. Asking for KJV
  // after them, across line ends, tells the new copy from the old one.
  await expect
    .poll(() => app.page.evaluate(() => navigator.clipboard.readText()))
    .toMatch(/17 하느님이 그 아들을.*KJV/s);

  await app.page.keyboard.press('Control+k');
  await app.page.getByRole('combobox').fill('교정 사전');
  await app.page.keyboard.press('Enter');
  await app.page.getByText('성경 교정 사전').click();
  await app.page.getByRole('listitem').getByRole('button', { name: '삭제' }).click();
  await app.page.getByRole('alertdialog').getByRole('button', { name: '삭제' }).click();
  await app.page.getByText('아직 규칙이 없습니다.').waitFor();

  // The passage is still open and must show its own words again without being looked up anew.
  await app.page.getByRole('button', { name: '말씀 탐구' }).click();
  await verse('17').getByText('하나님이 그 아들을').waitFor();
});

test('the spacing rules show what they would change, and what they stored can be taken back as a whole', async () => {
  const { page } = app;
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  // The last button of the question is taken as the one that agrees.
  const agree = () => page.getByRole('alertdialog').getByRole('button').last().click();
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox').fill('교정 사전');
  await page.keyboard.press('Enter');
  await page.getByText('성경 띄어쓰기 보정').click();
  await press(/켜기$/);
  await agree();
  await page.getByLabel('제안 규칙 포함').check();
  await press('자동 보정 실행');
  // The verse passed over is John 3:18, corrected by hand in the second test.
  await page.getByText('수동 보정이라 건너뜀 1 ').waitFor();
  await page.getByText('삭굴, 세레뱌, 스바냐,').waitFor();
  await press('적용 (1절)');
  await agree();
  // Two are listed, the earlier one by hand and the one just applied. Taking back the batch must
  // leave the first, hence 1 below.
  await page.getByText('보정된 절 (2)').waitFor();
  await press('이 묶음 되돌리기');
  await agree();
  await page.getByText('보정된 절 (1)').waitFor();
});
