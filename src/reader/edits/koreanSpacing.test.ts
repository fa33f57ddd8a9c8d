import { expect, test } from 'vitest';
import { correctKoreanSpacing, defaultSpacingRuleIds, type SpacingRule } from './koreanSpacing';

const AUTO = defaultSpacingRuleIds();
const ALL = defaultSpacingRuleIds(true);

test.each<[string, string, SpacingRule[], (readonly SpacingRule[])?]>([
  ['태초에  하나님이 .', '태초에 하나님이.', ['collapse-space', 'no-space-before-punct']],
  ['이르시되,빛이', '이르시되, 빛이', ['space-after-punct']],
  ['3:16과 1,000과 a.b와 가.b', '3:16과 1,000과 a.b와 가.b', []],
  ['( 가 )', '(가)', ['no-space-inside-bracket', 'no-space-before-punct']],
  ['( 1 )', '( 1 )', []],
  [' 태초에 ', '태초에', ['trim-space']],
  ['\t태초에\u00A0하나님이', '\t태초에 하나님이', ['collapse-space'], ['collapse-space']],
  ['하 나님이 가라사대', '하나님이 가라사대', ['join-split-word'], ALL],
  ['하 나님이', '하 나님이', []],
  ['하 나 님', '하 나 님', [], ALL],
  ['큰하 나님', '큰하 나님', [], ALL],
  ['하\t나님', '하 나님', ['collapse-space'], ALL],
  ['하\t나님', '하나님', ['join-split-word'], ['join-split-word']],
  [' \t', ' \t', []],
  ['', '', []],
])('%j becomes %j', (text, expected, by, rules = AUTO) => {
  expect(correctKoreanSpacing(text, rules)).toEqual({ text: expected, rules: by });
});
