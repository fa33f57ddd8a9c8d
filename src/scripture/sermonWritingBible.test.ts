import { expect, test } from 'vitest';
import {
  readSermonWritingBiblePreference,
  readSermonWritingBiblePreferences,
  type SermonWritingBible,
  sermonBibleLanguageForOption,
  writeSermonWritingBiblePreference,
} from './sermonWritingBible';

const asv: SermonWritingBible = {
  id: 'import-asv',
  code: 'asv',
  title: 'American Standard Version',
  language: 'en',
  source: 'user-module',
  sourceFile: 'local:ASV',
  kvCode: 'ASV',
};
const krv: SermonWritingBible = { id: 'krv', code: 'krv', title: '개역한글', language: 'ko', source: 'bundled' };

test('keeps one Bible for each language', () => {
  writeSermonWritingBiblePreference(krv, 'ko');
  writeSermonWritingBiblePreference(asv, 'en');
  expect(readSermonWritingBiblePreferences()).toEqual({ ko: krv, en: asv });
  expect(readSermonWritingBiblePreference()).toEqual(krv);

  writeSermonWritingBiblePreference(null, 'en');
  expect(readSermonWritingBiblePreferences()).toEqual({ ko: krv, en: null });
});

test('takes over the single Bible of an earlier release, in its own language', () => {
  const { kvCode, ...old } = asv;
  localStorage.setItem('halvenmoor-sermon-writing-bible-v1', JSON.stringify(old));
  expect(readSermonWritingBiblePreferences()).toEqual({ ko: null, en: { ...old, kvCode } });
});

test.each(['{broken', '"text"', '{"ko":{"id":"krv"}}'])('reads %s as no choice', (text) => {
  localStorage.setItem('halvenmoor-sermon-writing-bibles-v2', text);
  expect(readSermonWritingBiblePreferences()).toEqual({ ko: null, en: null });
});

test.each([
  [{ language: 'ko-KR', code: 'x', title: 'x' }, 'ko'],
  [{ language: '', code: 'eng_web', title: 'x' }, 'en'],
  [{ language: '', code: 'x', title: '새한글' }, 'ko'],
  [{ language: 'gr', code: 'sblgnt', title: 'SBLGNT (Greek NT)' }, null],
])('knows the language of %j', (option, slot) => expect(sermonBibleLanguageForOption(option)).toBe(slot));
