// @vitest-environment node
import { describe, expect, test } from 'vitest';
import { repairDevotionalPageText } from './books/devotionalPages';
import { repairHandbookMapText } from './books/handbookMaps';
import { repairHandbookPrefaceText } from './books/handbookPrefaces';
import { repairTestimonyPageText } from './books/testimonyPages';
import { repairBrokenHangul } from './brokenHangul';
import { attachKoreanParticles, joinBrokenLines } from './brokenLines';
import { splitLeadingConjunctions } from './knownWordSpacing';
import { applyOcrLearnedCorrections } from './learnedCorrections';
import { repairKoreanOcrCore, repairKoreanOcrText } from './ocrRepair';
import * as examples from './ruleExamples';
import { segmentKoreanWord } from './segmentation';
import { repairKoreanSpacing } from './spacing';
import { applyKoreanSpacingRules } from './spacingRules';

// The user sees these pairs as what the rules do.
describe.each([
  ['broken syllables', repairBrokenHangul, examples.BROKEN_HANGUL_EXAMPLES],
  ['spacing', repairKoreanSpacing, examples.KOREAN_SPACING_EXAMPLES],
  ['handbook maps', repairHandbookMapText, examples.HANDBOOK_MAP_EXAMPLES],
  ['devotional pages', repairDevotionalPageText, examples.DEVOTIONAL_PAGE_EXAMPLES],
  ['testimony pages', repairTestimonyPageText, examples.TESTIMONY_PAGE_EXAMPLES],
  ['handbook prefaces', repairHandbookPrefaceText, examples.HANDBOOK_PREFACE_EXAMPLES],
  ['the core rules', repairKoreanOcrCore, examples.KOREAN_OCR_CORE_EXAMPLES],
])('shown for %s', (_, repair, pairs) => {
  test.each(pairs)('$before', ({ before, after }) => {
    expect(repair(before)).toBe(after);
    expect(repairKoreanOcrText(before)).toBe(after);
  });
});

test.each([
  [repairBrokenHangul, '밀음과 하□님', '믿음과 하나님'],
  [repairBrokenHangul, '누구인가? □ 예수?', '누구인가? □ 예수?'],
  [repairBrokenHangul, '누구인가?라는 물음, 그리?도', '누구인가?라는 물음, 그리스도'],
  [applyKoreanSpacingRules, '먹어서가면서보다 끝날까지도', '먹어서가면서 보다 끝날까지도'],
  [splitLeadingConjunctions, '그리고세상 그리고가장놀라운', '그리고 세상 그리고가장놀라운'],
  [attachKoreanParticles, '우리의 성 경', '우리의 성 경'],
  [attachKoreanParticles, '사람 들이, 성 경', '사람들이, 성경'],
  [joinBrokenLines, '우리는 하나\n님을 믿는다.\n \n다음\nline', '우리는 하나님을 믿는다.\n\n다음 line'],
  [repairKoreanSpacing, '그의 책<천로역정>은 하<b>나</b>님', '그의 책<천로역정>은 하나님'],
  [repairHandbookMapText, '(20 : 8) 요 3:16 말씀 1,000 년', '(20:8) 요 3:16 말씀 1,000년'],
])('%o gives "%s" as "%s"', (repair, text, repaired) => expect(repair(text)).toBe(repaired));

test('a run without blanks is split only where its words are known', () => {
  expect(segmentKoreanWord('성경말씀')).toBe('성경 말씀');
  expect(segmentKoreanWord('우리들은')).toBeNull();
  expect(segmentKoreanWord('갸갹갼걀걈걉')).toBeNull();
});

test.each([
  ['하나닝은 사랑이시라. 하나닝', '하나님은 사랑이시라. 하나님'],
  ['우주만물, 하나닝구 주일 1장', '우주만물, 하나닝구 주일 1장'],
  ['예수님과 주 예수님', '주 예수님과 주 예수님'],
  ['Jesas and Jesasx', 'Jesus and Jesasx'],
])('corrections of the user mend whole words: %s', (text, corrected) => {
  const corrections = new Map(
    Object.entries({ 하나닝: '하나님', 주: '주님', 1: 'l', 예수님: '주 예수님', Jesas: 'Jesus' }),
  );
  expect(applyOcrLearnedCorrections(text, corrections)).toBe(corrected);
});

test('a word that was read in two is learned whole, and joins no words that only touch', () => {
  const corrections = new Map(Object.entries({ '하나 님': '하나님', '인 애굽': '인애굽', '인 애': '인애' }));
  expect(applyOcrLearnedCorrections('하나 님은 그 주인 애굽 사람과 하나 님프를', corrections)).toBe(
    '하나님은 그 주인 애굽 사람과 하나 님프를',
  );
});
