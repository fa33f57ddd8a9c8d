import { expect, test } from 'vitest';
import '../../features';
import { storageReportTexts } from '../../i18n';
import { mentionsAiProvider } from './helpFilter';
import { selectHelpContent } from './useHelpContent';

const textsOf = (node: unknown): string[] =>
  typeof node === 'object' && node ? Object.values(node).flatMap(textsOf) : [String(node)];

test.each([
  ['Ask ChatGPT', true],
  ['your API  Key', true],
  ['API키', true],
  ['Nano banana', true],
  ["the AI server's key", false],
  ['', false],
])('"%s" names a provider: %s', (text, expected) => expect(mentionsAiProvider(text, undefined)).toBe(expected));

test.each(['ko', 'en'] as const)('the help in %s is whole, and its filter hides nothing of it', (locale) => {
  const help = selectHelpContent(locale);
  const texts = textsOf(help);
  expect(texts.filter((text) => mentionsAiProvider(text))).toEqual([]);
  expect(texts.filter((text) => !text.trim() || /\{\w+\}(?!\})/.test(text))).toEqual([]);
  if (locale === 'en') expect(texts.filter((text) => /\p{Script=Hangul}/u.test(text))).toEqual([]);

  expect(help.FAQ_ITEMS).toHaveLength(25);
  const ids = help.FAQ_ITEMS.map(({ id }) => id);
  expect(new Set(ids).size).toBe(ids.length);
  const withoutQuestion = help.FAQ_CATEGORIES.filter(
    ({ id }) => !help.FAQ_ITEMS.some(({ category }) => category === id),
  );
  expect(withoutQuestion).toEqual([]);
  // Every store of the storage window is explained.
  const { root, ...stores } = storageReportTexts(locale);
  expect(help.DB_TRIPLE.map(({ name }) => name).sort()).toEqual(Object.values(stores).sort());
});
