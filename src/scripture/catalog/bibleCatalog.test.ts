import { afterEach, expect, test, vi } from 'vitest';
import {
  catalogEntryOf,
  getBibleTranslationCatalog,
  groupCatalogEntries,
  isTranslationApplicable,
  passagePickerGroup,
} from './bibleCatalog';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['he', 'ot', '원어'],
  ['grc', 'nt', '원어'],
  ['he', 'all', '기타'],
  ['el', 'nt', '기타'],
  ['ko-KR', 'all', '한글성경'],
  ['kok', 'all', '기타'],
  ['eng', 'nt', '영문성경'],
] as const)('a Bible in %s with the testament scope "%s" stands in %s', (language, scope, group) => {
  expect(passagePickerGroup(language, scope)).toBe(group);
});

test('the groups of the passage picker', () => {
  const own = catalogEntryOf({ code: 'import-a', title: 'Alte Bibel', language: 'de' }, 'en');
  const sections = groupCatalogEntries([...getBibleTranslationCatalog('en'), own], 'en');
  expect(sections.map(({ group, items }) => [group, ...items.map(({ code }) => code)])).toEqual([
    ['원어', 'sblgnt', 'wlc'],
    ['한글성경', 'krv'],
    ['영문성경', 'asv', 'darby', 'kjv', 'oeb', 'web', 'ylt'],
    ['Central Kurdish', 'ckb_bib'],
    ['Chinese · China', 'cmn_cu1', 'cuv'],
    [expect.stringMatching(/^Czech · /), 'czecsp'],
    [expect.stringMatching(/^French · /), 'segond'],
    [expect.stringMatching(/^German · /), 'import-a', 'luther'],
    [expect.stringMatching(/^Japanese · /), 'jap_kougo', 'jap_denmo'],
    [expect.stringMatching(/^Latin/), 'vulgate'],
    [expect.stringMatching(/^Russian · /), 'synodal'],
    [expect.stringMatching(/^Spanish · /), 'rv1909'],
  ]);
});

test('the KJV is in no list of the United Kingdom', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  expect(getBibleTranslationCatalog().map(({ code }) => code)).not.toContain('kjv');
});

test('a Bible of one testament has no book of the other', () => {
  const has = (code: string, book: string) =>
    getBibleTranslationCatalog().some((bible) => bible.code === code && isTranslationApplicable(bible, book));
  expect([has('wlc', '창세기'), has('wlc', '마태복음')]).toEqual([true, false]);
  expect([has('sblgnt', '창세기'), has('sblgnt', '마태복음')]).toEqual([false, true]);
  expect([has('krv', '창세기'), has('krv', '마태복음')]).toEqual([true, true]);
});
