import { expect, test } from 'vitest';
import { localizePhrase } from './phrases';

test.each([
  ['en', '월', 'Month'],
  ['en', '월 ', '월 '],
  ['en', 'toString', 'toString'],
  ['ko', '월', '월'],
])('with the language %s the phrase "%s" reads "%s"', (locale, phrase, shown) => {
  localStorage.setItem('halvenmoor_app_locale', locale);
  expect(localizePhrase(phrase)).toBe(shown);
});
