import { expect, onTestFinished, test } from 'vitest';
import { openAppWithModel } from '../ai/appWithModel';
import { refusing, strong, worded } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { goTo, manuscriptOf, openFromList, pickJohn3, press, whenSaved } from '../sermonDesk';

test('a model that refuses to write a sermon anew is told as that, costs one request and changes nothing', async () => {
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
  const text = await manuscriptOf(page).innerText();

  await expect.poll(() => model.running).toBe(0);
  model.script = refusing;
  const asked = model.prompts.length;
  await press(page, 'AI로 다시 쓰기');
  await page.getByRole('alertdialog').getByRole('button').last().click();
  await page.getByText('답하기를 거절했습니다').first().waitFor();
  expect(model.prompts.length - asked).toBe(1);
  await page.keyboard.press('Escape');
  await app.restart();
  await openFromList(app.page, '먼저 온 사랑');
  expect(await manuscriptOf(app.page).innerText()).toBe(text);
  expect(app.errors).toEqual([]);
}, 300_000);
