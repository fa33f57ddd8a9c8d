import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openAppWithModel } from '../ai/appWithModel';
import { png } from '../ai/media';
import { worded } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import type { OpenedApp } from '../app';
import { readBeside, showScreen } from '../originalScreens';

const JOHN_1 = { rawText: ['Ἐν ἀρχῇ ἦν ὁ λόγος'], original: ['λόγος'], lang: ['greek'], strong: [''] };
const HESED = {
  term: ['헤세드'],
  originalWord: ['חֶסֶד'],
  strongsNumber: ['H2617'],
  definition: ['언약 관계 안에서 끝까지 지켜지는 신실한 사랑입니다.'],
  reference: ['창세기 24:12'],
  originalForm: ['חֶסֶד'],
  contextualMeaning: ['아브라함의 종이 주인에게 은혜를 베푸시기를 구합니다.'],
  translationMatchKo: ['은혜'],
};
const model = new ScriptedModel([
  { when: 'rawText', answer: (prompt) => worded(prompt, JOHN_1) },
  { when: '헤세드', answer: (prompt) => worded(prompt, HESED) },
  { when: '겨자씨', answer: (prompt) => worded(prompt, { term: ['겨자씨'] }) },
]);
let app: OpenedApp;
beforeAll(async () => {
  app = await openAppWithModel(model);
});
afterAll(() => app?.close());

const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
const popover = () => app.page.getByRole('dialog', { name: "Strong's" });

async function enter(field: RegExp, text: string) {
  await app.page.getByRole('textbox', { name: field }).fill(text);
  await app.page.keyboard.press('Enter');
}

test('a word of the Greek beside the Korean is explained, heard and searched for, by mouse and by keys', async () => {
  const { page } = app;
  await readBeside(page, '요 3:16', /SBLGNT/);
  await button('ἠγάπησεν').click();
  await expect.poll(() => popover().textContent()).toMatch(/G0025.*아가파오.*agapaō.*V-AAI-3S.*사랑하다/);
  await button('원어 듣기 AI').click();
  await expect.poll(() => model.spoken).toMatchObject([{ input: 'ἀγαπάω' }]);
  for (const [query, first] of [
    ['love', 'G0025'],
    ['logos', 'G3056'],
    ['사랑', 'G0025'],
    ['H430', 'H0430'],
  ] as const) {
    await enter(/스트롱 코드 검색/, query);
    await button('원문 단어로 돌아가기').waitFor();
    await popover().locator('article').first().getByText(first, { exact: true }).waitFor();
  }
  await page.keyboard.press('Escape');
  await popover().waitFor({ state: 'hidden' });

  await button('Οὕτως').press('ArrowRight');
  await page.keyboard.press('Enter');
  await popover().getByText('왜냐하면', { exact: true }).waitFor();
  await page.keyboard.press('Escape');
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('γὰρ');
});

test('the screen shows passages word by word and reads a photo, or says that the model cannot', async () => {
  const { page } = app;
  await showScreen(page, '원어');
  for (const [reference, labels] of [
    ['창세기 1:31-2:3', ['1:31', '2:1', '2:2', '2:3']],
    ['요한일서 4:8', ['08']],
    ['예레미야애가 3:22', ['22']],
  ] as const) {
    await enter(/성경 구절 입력/, reference);
    await expect.poll(() => page.locator('.tagged-verse__num').allInnerTexts()).toEqual(labels);
  }
  async function addPhoto() {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('이미지 넣기').click()]);
    await chooser.setFiles({ name: 'john.png', mimeType: 'image/png', buffer: png() });
  }
  await addPhoto();
  await button(/^λόγος G3056/).click();
  await popover().getByText('말씀, 말', { exact: true }).waitFor();
  expect(model.photos).toEqual([`data:image/png;base64,${png().toString('base64')}`]);

  model.faults = { status: 404 };
  await button('원어 듣기 AI').click();
  await popover().getByText('AI 음성을 만들 수 있는 서버가 연결되어 있지 않습니다.').waitFor();
  await page.keyboard.press('Escape');
  model.faults = { blind: true };
  await addPhoto();
  await page.getByRole('alert').getByText('이 AI 모델은 사진을 읽지 못합니다').waitFor();
  model.faults = {};
});

test('a term is answered from evidence, keeps its own picture, and is there after a restart', async () => {
  const headword = (name: string) => app.page.getByRole('heading', { level: 2, name });
  const picture = () => app.page.locator('.dictionary-pictures img[src^="blob:"]');
  const isSaved = () => app.page.getByText('자동으로 보관되었습니다').waitFor();
  await showScreen(app.page, 'AI 사전');
  await button('겨자씨').click();
  await isSaved();
  await enter(/인명, 동·식물/, '헤세드');
  await app.page.getByRole('region', { name: '원어 출처와 근거' }).getByText('H2617').waitFor();
  await app.page.locator('.dictionary-verse mark').getByText('은혜').waitFor();

  let handOver = () => {};
  model.beforePicture = () => new Promise<void>((resolve) => (handOver = resolve));
  await button('묘사된 실사 이미지 생성하기').click();
  await button('이미지 생성').click();
  await expect.poll(() => model.drawn).toHaveLength(1);
  await app.page.getByRole('tab', { name: /히스토리/ }).click();
  await button(/^겨자씨 사전/).click();
  await headword('겨자씨').waitFor();
  handOver();
  await app.page.getByText('‘헤세드’ 그림을 이 기록에 넣었습니다').waitFor();
  expect(await picture().count()).toBe(0);

  const asked = model.prompts.length;
  await app.restart();
  await showScreen(app.page, 'AI 사전');
  await button('헤세드').click();
  await button('저장 결과 보기').click();
  await picture().waitFor();
  await button('내보내기').click();
  await app.page.getByRole('menuitem', { name: 'TXT로 저장' }).click();
  const saved = async () => readFile(join(app.downloads, (await readdir(app.downloads))[0] ?? ''), 'utf8');
  await expect
    .poll(saved)
    .toMatch(
      /정의\n언약 관계 안에서.*H2617.*24장 12절 · [^\u0591-\u05af]{5}\n.*- 창세기 24장 12절 AI 문맥 해설 · 아브라함의 종이/s,
    );
  expect(model.prompts).toHaveLength(asked);
});
