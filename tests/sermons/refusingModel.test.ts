/*
 * Has a scripted model write a sermon and its studies, then swaps the script for one that refuses,
 * and tries rewriting, studying and summarising again. After each refusal the message must appear
 * and the earlier content must still be there. The script is swapped on the same model while the
 * app runs, so the order of the assignments decides which answer a press gets. At the end a
 * restart shows whether the stored manuscript is unchanged too.
 */
import { expect, onTestFinished, test } from 'vitest';
import { openAppWithModel } from '../ai/appWithModel';
import { refusing, strong, worded } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { goTo, manuscriptOf, openFromList, pickJohn3, press, whenSaved } from '../sermonDesk';

test('a model that refuses is told as that at every task of the desk, costs little and changes nothing', async () => {
  const model = new ScriptedModel([
    { when: '원고를 써 주세요', answer: (prompt) => worded(prompt, { title: ['먼저 온 사랑'] }) },
    ...strong,
  ]);
  const app = await openAppWithModel(model);
  onTestFinished(app.close);
  const { page } = app;
  await goTo(page, '설교 작업실');
  await page
    .locator('.hv-start')
    .getByRole('button', { name: /^AI 작성/ })
    .click();
  await pickJohn3(page);
  await press(page, '자료 생성하기');
  await manuscriptOf(page).getByText('독생자를').first().waitFor();
  await whenSaved(page);

  // The studies follow the sermon, all at once.
  const keyVerses = page.locator('article', { hasText: '중요성' });
  await keyVerses.first().waitFor();
  // Saved a second time because the studies arrive after the manuscript; the text kept for
  // comparison should come from a desk at rest.
  await whenSaved(page);
  const text = await manuscriptOf(page).innerText();
  model.script = refusing;
  // Both limits below count from here: at most two requests after the rewriting and at most four
  // after the new study as well.
  const asked = model.prompts.length;
  await press(page, 'AI로 다시 쓰기');
  await page.getByRole('alertdialog').getByRole('button').last().click();
  await page.getByText('이렇게 답했습니다').first().waitFor();
  expect(model.prompts.length - asked).toBeLessThanOrEqual(2);
  await page.keyboard.press('Escape');

  await openFromList(page, '먼저 온 사랑');
  const studied = await keyVerses.allInnerTexts();
  await press(page, '다시 분석');
  await page.getByRole('alertdialog').getByRole('button').last().click();
  await page.getByText('이렇게 답했습니다').first().waitFor();
  expect(model.prompts.length - asked).toBeLessThanOrEqual(4);
  await page.keyboard.press('Escape');
  expect(await keyVerses.allInnerTexts()).toEqual(studied);

  model.script = strong;
  // The function in the page compares textContent, which can differ from the innerText in
  // `studied`, so this needs its own snapshot.
  const notes = await keyVerses.allTextContents();
  await press(page, '다시 분석');
  await page.getByRole('alertdialog').getByRole('button').last().click();
  // The way back is offered for a few seconds, in which a busy machine may not get a press done.
  await page.waitForFunction((before) => {
    // Search and click happen within one check in the page, without a round trip in between.
    const shown = new Set([...document.querySelectorAll('article')].map(({ textContent }) => textContent));
    const offers = [...document.querySelectorAll<HTMLElement>('.app-toast__action')];
    const wayBack = offers.find(({ textContent }) => textContent === '이전 연구로 되돌리기');
    // As long as every old article is still shown, the new study hasn't replaced them, and going
    // back would prove nothing.
    if (!wayBack || before.every((text) => shown.has(text))) return false;
    wayBack.click();
    return true;
  }, notes);
  await expect.poll(() => keyVerses.allInnerTexts()).toEqual(studied);

  await press(page, '요약 만들기');
  const summary = page.getByRole('dialog');
  model.script = strong;
  await summary.getByRole('button', { name: '요약 만들기' }).click();
  const written = summary.getByRole('textbox').last();
  await expect.poll(() => written.inputValue()).toMatch(/십니다/);
  // A summary changed by hand is the costliest to lose, so this is the text the refused attempt
  // must leave alone.
  await written.fill('내가 고친 요약');
  model.script = refusing;
  await summary.getByRole('button', { name: '다시 만들기' }).click();
  await page.getByText('이렇게 답했습니다').first().waitFor();
  await page.keyboard.press('Escape');
  expect(await written.inputValue()).toBe('내가 고친 요약');
  await page.keyboard.press('Escape');

  await app.restart();
  // The restart puts a new page into `app.page`; the `page` taken at the start belongs to the old
  // one.
  await openFromList(app.page, '먼저 온 사랑');
  expect(await manuscriptOf(app.page).innerText()).toBe(text);
  expect(app.errors).toEqual([]);
}, 300_000);
