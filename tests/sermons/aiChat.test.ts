/*
 * Plays through the AI chat in a real window: a talk about a passage with a model that misbehaves
 * on demand, and then the room that notices leave for the input field. Each test opens its own
 * app, which is closed after it. In the long test the steps depend on each other, because the
 * answers are counted from the first question to the last.
 */
import { afterEach, expect, test } from 'vitest';
import { openAppWithModel, signIn } from '../ai/appWithModel';
import { talker } from '../ai/models';
import { type Faults, ScriptedModel } from '../ai/scriptedModel';
import { type OpenedApp, openApp } from '../app';
import { goTo } from '../sermonDesk';

let app: OpenedApp;
afterEach(() => app.close());

const chat = () => app.page.getByRole('region', { name: 'AI 대화' });
const press = (name: string | RegExp) => chat().getByRole('button', { name }).click();

async function ask(question: string) {
  // The send button has to be there before the next question is typed, so an answer still under
  // way is waited out.
  await chat().getByRole('button', { name: '보내기' }).waitFor();
  await chat().getByRole('textbox').fill(question);
  await app.page.keyboard.press('Enter');
}

async function openChat() {
  await app.page.getByRole('textbox', { name: '본문 입력' }).fill('요 3:16');
  await app.page.keyboard.press('Enter');
  await app.page.locator('[data-verse]').first().waitFor();
  await app.page.getByRole('tab', { name: /AI 대화방/ }).click();
}

test('a talk on the open passage survives bad models and a restart', async () => {
  const { said, answer } = talker();
  // It was asked for plain text.
  const model = new ScriptedModel([{ when: '이처럼 사랑하사', answer: (prompt) => `**${answer(prompt)}**` }]);
  // Counts from 0, so shows(4) wants the fifth answer. It first waits until the model has given
  // it, then for its first 12 characters to appear in the chat.
  const shows = async (at: number) => {
    await expect.poll(() => said.length).toBeGreaterThan(at);
    await chat().getByText(said[at]!.slice(0, 12)).waitFor();
  };
  app = await openAppWithModel(model);
  await openChat();
  // One question for each way of answering, the first without a fault; they fill `said` from 0 to
  // 4.
  const faults: Faults[] = [{}, { fence: true }, { thinking: true }, { cutAfter: 20 }, { dropAfter: 20 }];
  for (const [at, fault] of faults.entries()) {
    model.faults = fault;
    await ask('<천로역정>의 저자는 누구인가요?');
    await shows(at);
  }
  // Whoever looks at the passage meanwhile comes back to the talk.
  await app.page.getByRole('tab', { name: /^성경 보기/ }).click();
  // Without this wait, the chat that is still on screen could pass for the one that was returned
  // to.
  await chat().waitFor({ state: 'hidden' });
  await app.page.getByRole('tab', { name: /AI 대화방/ }).click();
  await shows(4);
  expect(model.prompts[0]).toContain('<천로역정>의 저자는');
  // Neither the model's thinking nor its code fences and asterisks may be shown.
  expect(await chat().getByRole('log').innerText()).not.toMatch(/생각해 보자|[`*]/);

  model.faults = { silence: true };
  await ask('오래 걸리는 질문');
  // Five earlier prompts and this one make 6. Stopping before the model has the question would not
  // test a request under way.
  await expect.poll(() => model.prompts.length).toBe(6);
  await press('멈춤');
  await chat().getByText('(중단됨)').waitFor();
  // The stop has to end the model's work too, not just the display.
  await expect.poll(() => model.running).toBe(0);

  await app.restart();
  await signIn(app);
  await openChat();
  await press('대화 기록');
  await press(/^<천로역정>/);
  // The answer was given before the restart, so it can only be shown from the stored talk.
  await shows(4);
  model.faults = { status: 404 };
  await ask('이어서');
  await chat().getByText('AI 서버에 이 모델이 없습니다').waitFor();
  // Cleared before the retry, or the same question would fail again.
  model.faults = {};
  await press('마지막 질문 다시 시도');
  // The stopped question and the refused one added no answer, so the retry gives index 5.
  await shows(5);
  // The model must be sent the talk from before the restart as well, not just the last question.
  expect(model.prompts.at(-1)).toContain(`assistant: ${said[0]}`);

  // In a low window the talk scrolls, not the field.
  await app.page.setViewportSize({ width: 640, height: 360 });
  await ask('그리고?');
  await shows(6);
  const footOfField = async () => {
    // A field without a box counts as infinitely low, so the poll below goes on until it is really
    // laid out.
    const { y = Infinity, height = 0 } = (await chat().getByRole('textbox').boundingBox()) ?? {};
    return y + height;
  };
  await expect.poll(footOfField).toBeLessThan(360);
}, 300_000);

test('notices leave the field of the AI assistant free in a window of any size', async () => {
  app = await openApp({ width: 1440, height: 900 });
  const { page } = app;
  await goTo(page, '직접 작성');
  await page.getByRole('button', { name: 'AI 도우미' }).click();
  await chat().getByRole('textbox').waitFor();
  for (const [width, height] of [
    [1440, 900],
    [1180, 720],
    [390, 844],
  ] as const) {
    await page.setViewportSize({ width, height });
    // The width in each title keeps notices left from an earlier size from being taken for the new
    // ones.
    const titles = [1, 2, 3].map((at) => `${width}: ${at}`);
    await page.evaluate((all) => {
      for (const title of all) dispatchEvent(new CustomEvent('halvenmoor-notify', { detail: { title } }));
    }, titles);
    for (const title of titles) await page.getByText(title, { exact: true }).waitFor();
    const [notices, field] = await Promise.all(
      ['.app-toasts', '.hv-chat__box'].map((at) => page.locator(at).boundingBox()),
    );
    // Notices from 20 to 120 are clear of a field that starts at 700. Where the heights overlap,
    // only notices that begin right of the field pass.
    const isApart = notices!.y + notices!.height <= field!.y || notices!.y >= field!.y + field!.height;
    expect(isApart || notices!.x >= field!.x + field!.width, `${width} × ${height}`).toBe(true);
  }
});
