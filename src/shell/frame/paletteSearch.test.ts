import { expect, test } from 'vitest';
import '../../features';
import * as furtherNames from './furtherNames';
import { searchScreens } from './paletteSearch';

test.each([
  ['통계', 'ko', 'sermon-stats'],
  ['statistics', 'en', 'sermon-stats'],
  ['ㅅㄱ', 'ko', 'sermon'],
  ['기존 설교 분석', 'ko', 'sermon-analysis'],
  ['계정', 'ko', 'account'],
  ['언어 설정', 'ko', 'settings'],
  ['언어', 'ko', 'settings-display'],
  ['잠금', 'ko', 'settings-security'],
])('"%s" finds %s: %s', (query, locale, id) => expect(searchScreens(query, locale)[0]?.entry.id).toBe(id));

test.each([
  ['AI 대화방', 'ko', 'bible-chat'],
  ['챗', 'ko', 'bible-chat'],
  ['AI chat', 'en', 'bible-chat'],
  ['chat', 'en', 'bible-chat'],
  ['글자크기', 'ko', 'settings-display'],
  ['지난 설교', 'ko', 'sermon-db'],
  ['new computer', 'en', 'settings-data'],
])('the everyday words "%s" find %s: %s', (query, locale, id) =>
  expect(searchScreens(query, locale, furtherNames)[0]?.entry.id).toBe(id),
);

test('initials count only where nothing else was typed', () => {
  const ids = (query: string) => searchScreens(query, 'ko').map(({ entry }) => entry.id);
  expect(ids('백업')).toEqual(['settings-data']);
  expect(ids('ㅂㅇ')).toContain('settings-security');
});
