// @vitest-environment node
import { expect, test } from 'vitest';
import {
  compareLabels,
  defaultCountryForLanguage,
  isRtlLanguage,
  languageDisplayName,
  regionDisplayName,
  speechLanguageSlot,
  speechLocaleTag,
} from './languageNames';

test.each([
  ['', 'ko-KR', '기타'],
  ['', 'en', 'Other'],
  ['KOR', 'ko', '한국어'],
  ['yal', 'ko', 'Yalunka'],
  ['hbo', 'en', 'עברית'],
  ['xyz', 'en', 'XYZ'],
  ['xx_yy', 'en', 'XX_YY'],
  ['constructor', 'en', 'CONSTRUCTOR'],
])('names the language %j in %s', (code, locale, name) => expect(languageDisplayName(code, locale)).toBe(name));

test('names regions, and shows the code of one that nobody can name', () => {
  expect(['kr', '', 'qx', 'k_r'].map((code) => regionDisplayName(code, 'en'))).toEqual([
    'South Korea',
    '',
    'QX',
    'K_R',
  ]);
});

test.each([
  ['ko-KR', 'ko', false],
  ['kok', 'en', false],
  ['her', 'en', false],
  ['hbo', 'he', true],
  ['grc', 'gr', false],
  ['grn', 'en', false],
  ['ar-SA', 'en', true],
  ['arn', 'en', false],
  ['fas', 'en', true],
  ['ckb', 'en', true],
])('takes %s for the language that it is, not for one that begins alike', (code, slot, rtl) => {
  expect([speechLanguageSlot(code), isRtlLanguage(code)]).toEqual([slot, rtl]);
});

test('gives the speech engine a full locale', () => {
  const codes = ['kor', 'ko-KR', 'azb', 'ewe', 'xyz', 'x'];
  expect(codes.map(speechLocaleTag)).toEqual(['ko-KR', 'ko-KR', 'az-AZ', 'ew-GH', 'xy-XY', 'en-US']);
});

test('finds the usual country of a language', () => {
  expect(['eng-x', 'ben', 'bn', 'ko-KR', ''].map(defaultCountryForLanguage)).toEqual([
    'US',
    'IN',
    'BD',
    undefined,
    undefined,
  ]);
});

test('orders labels as people do', () => {
  expect(['시편 10', 'b', '시편 2', 'A'].sort((a, b) => compareLabels(a, b))).toEqual(['시편 2', '시편 10', 'A', 'b']);
});
