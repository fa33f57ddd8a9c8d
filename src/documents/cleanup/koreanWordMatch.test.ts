// @vitest-environment node
import { expect, test } from 'vitest';
import {
  buildKoreanLikePatterns,
  findKoreanWordMatches,
  particleFitsStem,
  splitKoreanStemAndParticles,
  tokenizeQuery,
} from './koreanWordMatch';

test.each([
  ['빛', '빛이 있으라 하시니', ['빛이']],
  ['빛', '빛으로부터, "빛을" 빛', ['빛으로부터', '빛을', '빛']],
  ['빛', '빛나는 햇빛이', []],
  ['물', '물로 세례를, 물론', ['물로']],
  ['종', '종들에게 종을', ['종들에게', '종을']],
  ['빛', '하나님은 빛이시라. 나는 빛이다', ['빛이시라', '빛이다']],
  ['돌', '돌이켜 보니 돌입니다', ['돌입니다']],
  ['빛', '빛A', ['빛']],
  ['빛을', '빛이 빛을 비추다', ['빛을']],
  ['나', '나는 나를', ['나는', '나를']],
  ['말씀', '말씀이', []],
])('%s in "%s"', (query, text, found) =>
  expect(findKoreanWordMatches(text, query).map(({ start, end }) => text.slice(start, end))).toEqual(found),
);

test('particles follow the last syllable of a word', () => {
  expect([particleFitsStem('책', '은'), particleFitsStem('책', '는'), particleFitsStem('말씀', '을')]).toEqual([
    true,
    false,
    true,
  ]);
  expect(splitKoreanStemAndParticles(' 빛으로? ')).toEqual({ stem: '빛', particleSuffix: '으로' });
  expect(['빛는', '말씀', 'light', ''].map(splitKoreanStemAndParticles)).toEqual([null, null, null, null]);
});

test('a query falls into words without its punctuation', () => {
  expect(tokenizeQuery(' "In the , Beginning" ! ')).toEqual(['in', 'the', 'beginning']);
  expect(tokenizeQuery(' ? ')).toEqual([]);
});

test('patterns for a search in a database', () => {
  expect(buildKoreanLikePatterns('빛')).toEqual(['%빛%']);
  expect(buildKoreanLikePatterns('빛을')).toEqual(expect.arrayContaining(['%빛을%', '%빛 %', '%빛에서%']));
  expect(buildKoreanLikePatterns('50% 은혜')).toEqual(['%50\\% 은혜%', '%50\\%%은혜%', '%50\\%%', '%은혜%']);
  expect(buildKoreanLikePatterns(' ')).toEqual([]);
});
