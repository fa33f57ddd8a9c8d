import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { openAppWithModel } from '../ai/appWithModel';
import { methodScript } from '../ai/methodScript';
import { strong } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { goTo, manuscriptOf, openFromList, pickJohn3, press, typeKorean, whenSaved } from '../sermonDesk';

const PASSAGE = '요한복음 3:16-18';
const currentStep = (page: Page) => page.getByRole('dialog').locator('[aria-current=step]').innerText();

async function pressNext(page: Page, times: number): Promise<void> {
  for (let pressed = 0; pressed < times; pressed++) await press(page, '다음');
}

async function openApp() {
  const model = new ScriptedModel([...methodScript, ...strong]);
  const app = await openAppWithModel(model);
  onTestFinished(app.close);
  return { app, studies: () => model.prompts.filter((prompt) => prompt.includes('원포인트 강해설교를 위해')).length };
}

test('a big idea is left in the middle of a word, resumed after a restart, and approved twice without a loss', async () => {
  const { app, studies } = await openApp();
  await goTo(app.page, '직접 작성');
  await pickJohn3(app.page);
  await manuscriptOf(app.page).getByText('독생자').first().waitFor();
  await press(app.page, '빅아이디어 연구');
  await press(app.page, '본문 연구 시작');
  await app.page.getByRole('tab', { name: '기본 배경' }).waitFor();
  await pressNext(app.page, 1);
  await app.page.getByLabel('주제 직접 수정').click();
  await typeKorean(app.page, '사랑은 무엇을 하는가?');
  await app.page.keyboard.press('Escape');
  await expect.poll(() => app.page.getByRole('dialog').count()).toBe(0);

  const resume = async () => {
    await press(app.page, '저장한 연구');
    await press(app.page, '이어서 연구');
    await app.page.getByRole('dialog', { name: /본문 연구/ }).waitFor();
  };
  await resume();
  expect(await app.page.getByLabel('주제 직접 수정').inputValue()).toBe('사랑은 무엇을 하는가?');
  await app.page.getByLabel('대답 직접 수정').click();
  await typeKorean(app.page, '먼저 준다');
  // The window goes away with the wizard open.
  await app.context.newPage();
  const closed = app.page.waitForEvent('close');
  await app.page.close({ runBeforeUnload: true });
  await closed;
  await app.restart();
  await openFromList(app.page, PASSAGE);
  await resume();
  expect(await currentStep(app.page)).toContain('빅아이디어');
  expect(await app.page.getByLabel('대답 직접 수정').inputValue()).toBe('먼저 준다');

  for (let step = 3; step > 0; step--) await press(app.page, '이전');
  await pressNext(app.page, 4);
  await app.page.getByText('사랑은 내어 준다', { exact: true }).waitFor();
  await pressNext(app.page, 3);
  expect(studies()).toBe(1);
  await press(app.page, '승인하고 설교에 넣기');
  const text = () => manuscriptOf(app.page).innerText();
  await expect.poll(text).toContain('먼저 준다');
  await press(app.page, '닫기');
  await manuscriptOf(app.page).getByText('이곳에 설교 내용을 작성하세요.').first().click();
  await app.page.keyboard.press('End');
  await typeKorean(app.page, ' 내가 쓴 문단');
  await resume();
  await press(app.page, '승인하고 설교에 넣기');
  await expect.poll(async () => (await text()).split('빅아이디어 설교 작업 초안').length).toBe(3);
  expect(await text()).toContain('내가 쓴 문단');
  expect(app.errors).toEqual([]);
}, 300_000);

test("the preacher's own theology reaches the sermon, which is checked and scored, and stays a draft", async () => {
  const { app } = await openApp();
  const { page } = app;
  await goTo(page, '직접 작성');
  await pickJohn3(page);
  await manuscriptOf(page).getByText('독생자').first().waitFor();
  await press(page, '대지 설교');
  await press(page, '단락 연구');
  await press(page, '본문 연구 시작');
  await page.getByRole('tab', { name: '책의 문맥' }).waitFor();
  await pressNext(page, 2);
  await page
    .getByLabel('본문 신학 직접 쓰기')
    .fill('하나님은 우리가 사랑하기 전에 먼저 독생자를 보내어 우리를 사랑하신다');
  await press(page, '이 본문 신학으로 확정');
  await pressNext(page, 2);
  // By the keys alone: the first point goes to the second place.
  await page.getByRole('button', { name: '옮기기: 사랑은 내어 준다' }).focus();
  const isAt = (place: number) =>
    page.getByText(`사랑은 내어 준다: 3개 중 ${place}번째`, { exact: true }).waitFor({ state: 'attached' });
  await page.keyboard.press('Space');
  await isAt(1);
  await page.keyboard.press('ArrowDown');
  await isAt(2);
  await page.keyboard.press('Space');
  await expect
    .poll(() => page.getByRole('list', { name: '고른 대지' }).locator('b').allInnerTexts())
    .toEqual(['사랑은 살린다', '사랑은 내어 준다', '사랑은 부른다']);
  await pressNext(page, 2);
  await press(page, '승인하고 설교에 넣기');
  await page.getByRole('tab', { name: '평가' }).click();
  await press(page, '설교 평가하기');
  await page.getByText('80/100').waitFor();
  await page.getByRole('tab', { name: '연구 점검' }).click();
  await press(page, '연구 점검하기');
  await page.getByText('연구가 모든 점검을 통과했습니다.').waitFor();
  await whenSaved(page);
  await page.getByText('초안', { exact: true }).first().waitFor();
  expect(app.errors).toEqual([]);
}, 300_000);
