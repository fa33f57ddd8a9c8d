// @vitest-environment node
import i18next from 'i18next';
import { expect, test } from 'vitest';
import { getCurrentUiLang, getUiLocaleKoEn, pickUiText } from './currentUiLang';
import {
  getUiLanguageDef,
  isUiLang,
  matchUiLanguageTag,
  resolveUiLanguageTag,
  UI_LANG_CODES,
  UI_LANGUAGES,
} from './uiLanguages';

test.each([
  [' PT-br ', 'pt'],
  ['en-GB', 'en'],
  ['ar', 'ar'],
  ['portuguese', null],
  ['enx', null],
  ['', null],
])('the tag "%s" means %s', (tag, code) => {
  expect(matchUiLanguageTag(tag)).toBe(code);
  expect(resolveUiLanguageTag(tag)).toBe(code ?? 'en');
});

test('only the listed codes are languages, and others read as English', () => {
  expect(UI_LANGUAGES.map((language) => language.code)).toEqual(UI_LANG_CODES);
  expect(['ko', 'EN', '', undefined].filter(isUiLang)).toEqual(['ko']);
  expect(getUiLanguageDef('ar').rtl).toBe(true);
  expect(getUiLanguageDef('he')).toBe(UI_LANGUAGES[0]);
});

test('texts follow the catalog language, English before it has started', async () => {
  expect(pickUiText('성경', 'Bible')).toBe('Bible');
  await i18next.init({ lng: 'ko-KR' });
  expect([getCurrentUiLang(), pickUiText('성경', 'Bible'), getUiLocaleKoEn()]).toEqual(['ko', '성경', 'ko']);
  await i18next.changeLanguage('ja');
  expect([getCurrentUiLang(), pickUiText('성경', 'Bible'), getUiLocaleKoEn()]).toEqual(['ja', 'Bible', 'en']);
});
