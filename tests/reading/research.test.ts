import { afterAll, beforeAll, expect, test } from 'vitest';
import { openAppWithModel } from '../ai/appWithModel';
import { ScriptedModel } from '../ai/scriptedModel';
import type { OpenedApp } from '../app';
import { installFakes } from '../speechFakes';
import { analysisScript, refuseRecordWrites } from '../studyScripts';

let held: Promise<void> | undefined;
const model = new ScriptedModel(analysisScript(() => held));
let app: OpenedApp;
beforeAll(async () => {
  app = await openAppWithModel(model, { before: installFakes });
});
afterAll(() => app?.close());

const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
const tab = (name: string | RegExp) => app.page.getByRole('tab', { name }).click();
const seen = (text: string | RegExp) => app.page.getByText(text).filter({ visible: true }).first().waitFor();
const confirm = () => app.page.getByRole('alertdialog').getByRole('button').last().click();
const reader = () => app.page.locator('.research-reader');

async function enter(field: string, text: string) {
  await app.page.getByRole('textbox', { name: field, exact: true }).fill(text);
  await app.page.keyboard.press('Enter');
}

test('a passage is analysed while it is read, opens again for nothing, and gets and loses a picture', async () => {
  let release = () => {};
  held = new Promise((resolve) => (release = resolve));
  await enter('본문 입력', '요 3:16');
  await tab('심층 분석');
  await expect.poll(() => model.prompts).toHaveLength(3);
  await tab('성경 보기');
  await seen('독생자를 주셨으니');
  release();
  await seen('‘자료 보관함’에 넣었습니다');
  await enter('본문 입력', '롬 8');
  await enter('본문 입력', 'John 3:16');
  await tab('심층 분석');
  await seen('히스토리 저장 결과');
  await seen('<천로역정>처럼 길을 여십니다.');
  expect(model.prompts).toHaveLength(3);

  for (const name of ['예화 장면 실사 이미지 생성하기', '새로 그리기']) {
    await button(name).click();
    await button('이미지 생성').click();
    await button('새로 그리기').waitFor();
  }
  await button('후보 1').click();
  await app.page.getByRole('button', { name: '후보 1', pressed: true }).waitFor();
  await button('이미지 삭제').click();
  await confirm();
  await button('예화 장면 실사 이미지 생성하기').waitFor();
});

test('"Cancel" ends the request silently, and what a full store refuses is not called saved', async () => {
  held = new Promise(() => {});
  await enter('본문 입력', '시 23');
  await button('이 본문 분석하기').click();
  await expect.poll(() => model.prompts).toHaveLength(6);
  await app.page
    .locator('.kv-processing')
    .getByRole('button', { name: /취소|중단/ })
    .first()
    .click();
  await expect.poll(() => model.running).toBe(0);
  expect(await app.page.getByText('분석 실패').count()).toBe(0);

  held = undefined;
  await refuseRecordWrites(app.page, true);
  await button('이 본문 분석하기').click();
  await button('다시 저장').waitFor();
  expect(await app.page.getByText(/히스토리에 보관됨|자동 보관되었습니다|'시편.*저장되었습니다/).count()).toBe(0);
  await refuseRecordWrites(app.page, false);
  await button('다시 저장').click();
  await seen('히스토리에 보관됨');
});

test('an analysis is found by a word of its text, thrown away and brought back', async () => {
  await tab('히스토리');
  await app.page.getByRole('searchbox', { name: '제목이나 내용으로 찾기' }).fill('니고데모');
  await button('요한복음 3:16 관리').click();
  await app.page.getByRole('menuitem', { name: '삭제' }).click();
  await button('휴지통').click();
  await app.page.getByRole('checkbox', { name: '요한복음 3:16 선택' }).check();
  await button('선택 복원 (1)').click();
  await seen('휴지통이 비어 있습니다');
  await button('등록 자료').click();
  await button(/^요한복음 3:16 심층 분석/).click();
  await seen('히스토리 저장 결과');
});

test('words, passages and numbers are answered from the device, and a hit is heard', async () => {
  await tab('스트롱 코드');
  await enter('원어 번호로 찾기', 'g26');
  await app.page.getByRole('region', { name: '뜻 보기' }).getByText('ἀγάπη').first().waitFor();

  await tab(/^연구/);
  await enter('검색어', '회개');
  await button(/^마태복음 3:2 .*회개하라 천국이/).click();
  await button('음성 읽기').click();
  await expect.poll(() => app.page.evaluate(() => window.recorder.said.join())).toContain('ko-KR 회개하라');
  await reader().getByRole('button', { name: '읽기 정지' }).click();
  for (const [query = '', text = ''] of [
    ['시편 23편', '여호와의 집에 영원히'],
    ['G26', 'G0026 · ἀγάπη'],
  ]) {
    await enter('검색어', query);
    await reader().getByText(text).waitFor();
  }
  await enter('검색어', '요한복움 3:16');
  await button('요한복음 3:16 구절').click();
  await reader().getByText('독생자를 주셨으니').waitFor();
  expect(model.prompts).toHaveLength(9);
});

test('a search is renamed, thrown away, brought back, and run again after a restart', async () => {
  const entry = (query: string) => app.page.getByRole('dialog').getByRole('listitem').filter({ hasText: query });
  await button('검색 기록').click();
  await entry('회개').getByRole('button', { name: '수정' }).click();
  await enter('수정', '므두셀라');
  await entry('므두셀라').getByRole('button', { name: '이 항목 삭제' }).click();
  await confirm();
  await button('휴지통').click();
  await entry('므두셀라').getByRole('button', { name: '복원' }).click();
  await seen('휴지통이 비어 있습니다.');

  await app.restart();
  await tab(/^연구/);
  await button('검색 기록').click();
  await entry('므두셀라').getByRole('button', { name: '다시 검색', exact: true }).click();
  await reader().getByText('므두셀라').waitFor();
  // The browser also logs each refusal of our service.
  expect(app.errors).toEqual([]);
});
