// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { gatherBundledDictionaryEvidence, resolveKoreanGloss, searchStrongsEntries } from '../../src/original';
import { SPELLINGS } from './spellings';

beforeAll(() => {
  vi.stubGlobal('fetch', async (address: string) => {
    const path = `public${decodeURIComponent(new URL(address, location.href).pathname)}`;
    return readFile(path).then(
      (content) => new Response(content),
      () => new Response('', { status: 404 }),
    );
  });
});
afterAll(() => vi.unstubAllGlobals());

const firstNumber = async (text: string) => (await searchStrongsEntries(text, 1))[0]?.strong;

test('Greek and Hebrew words are found as sermon books spell them', async () => {
  const missed: string[] = [];
  for (const { spelling, numbers } of SPELLINGS) {
    const found = (await firstNumber(spelling)) ?? 'nothing';
    if (!numbers.includes(found)) missed.push(`${spelling}: ${found}`);
  }
  expect(missed.length, missed.join(', ')).toBeLessThanOrEqual(SPELLINGS.length / 20);
}, 120_000);

test.each([
  ['λόγον', 'G3056'],
  ['σάρκα', 'G4561'],
  ['ἠγάπησεν', 'G0025'],
  ['ηγαπησεν', 'G0025'],
  ['בראשית', 'H7225'],
  ['הָאָרֶץ', 'H0776'],
  ['ξξξ', undefined],
])('the form %s leads to %s', async (form, number) => expect(await firstNumber(form)).toBe(number));

const SUBJECTS =
  '사랑 은혜 믿음 구원 소망 죄 회개 바다 하늘 땅 빛 어둠 물 불 피 떡 포도주 양 목자 비둘기 나귀 사자 왕 제사장 선지자 천사 성전 제단 율법 언약 안식일 할례 세례 기도 찬양 ' +
  '감사 기쁨 평안 진리 지혜 영광 거룩 의 심판 부활 십자가 복음 교회 사도 제자 종 아들 아버지 어머니 형제 베드로 바울 모세 아브라함 다윗 예루살렘 베들레헴 애굽 바벨론 삼위일체 부흥회 신앙 시련 ' +
  'love grace faith hope sin dove sea heaven earth light bread wine lamb shepherd king priest prophet angel temple altar law covenant Sabbath baptism prayer joy peace truth wisdom glory Peter Paul Moses Abraham David Jerusalem Trinity rapture revival';

test('the evidence for a word is about that word', async () => {
  const wrong: string[] = [];
  const without: string[] = [];
  for (const subject of SUBJECTS.split(' ')) {
    const evidence = await gatherBundledDictionaryEvidence(subject);
    if (!evidence) {
      without.push(subject);
      continue;
    }
    const { glossKo } = await resolveKoreanGloss(evidence.strong);
    const [entry] = await searchStrongsEntries(evidence.strong);
    const meant = `${glossKo} ${entry?.gloss}`.toLowerCase();
    if (!meant.includes(subject.toLowerCase())) wrong.push(`${subject}: ${meant}`);
  }
  expect(wrong).toEqual([]);
  expect(without.length, without.join(' ')).toBeLessThan(15);
}, 120_000);

test.each([
  ['마르다', 'G3136'],
  ['입다', 'H3316'],
  ['우리', 'H0587'],
  ['그룹', 'H3742'],
  ['사함', 'G0859'],
  ['사사', 'G2923'],
])('the evidence for %s, which is a name and another word, is that of %s', async (term, number) =>
  expect((await gatherBundledDictionaryEvidence(term))?.strong).toBe(number),
);

test.each([
  ['하나님', 'G2316'],
  ['말씀', 'G3056'],
  ['나라', 'G0932'],
])('the evidence for %s is that of its common word, %s', async (term, number) =>
  expect((await gatherBundledDictionaryEvidence(term))?.strong).toBe(number),
);
