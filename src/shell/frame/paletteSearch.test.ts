import { expect, test } from 'vitest';
import '../../features';
import { searchScreens } from './paletteSearch';

test.each([
  ['통계', 'ko', 'sermon-stats'],
  ['statistics', 'en', 'sermon-stats'],
  ['ㅅㄱ', 'ko', 'sermon'],
])('"%s" finds %s: %s', (query, locale, id) => expect(searchScreens(query, locale)[0]?.entry.id).toBe(id));
