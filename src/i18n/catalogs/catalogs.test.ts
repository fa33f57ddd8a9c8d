// @vitest-environment node
import { expect, test } from 'vitest';
import { englishCatalog, koreanCatalog } from './koEn';

const english = englishCatalog();

/** Each text with its path; the length of a list counts as a text, so that a list too short or too long is seen. */
function texts(node: unknown, path = ''): [path: string, text: string][] {
  if (typeof node !== 'object' || !node) return [[path, String(node)]];
  const length: [string, string][] = Array.isArray(node) ? [[`${path}.length`, `${node.length}`]] : [];
  return [...length, ...Object.entries(node).flatMap(([key, inner]) => texts(inner, path ? `${path}.${key}` : key))];
}
const englishTexts = new Map(texts(english));

const placeholders = (text = '') => (text.match(/\{\{\w+\}\}/g) ?? []).sort().join();
const differs = (path: string, text: string) =>
  path.endsWith('.length')
    ? text !== englishTexts.get(path)
    : placeholders(text) !== placeholders(englishTexts.get(path));

/** "한국어" is how the language calls itself; the two words for baptism and the order of the sounds are Korean examples. */
const koreanExamples = /한국어|세례|침례/g;

const isSentence = (text: string) => /[a-z]+( [a-z']+){3}/i.test(text);
const staysEnglish = [
  'study.error_passage',
  'study.error_query',
  'settings.gemini_label',
  'guide.korvane_korvane_biblical_evangelical_research_to',
];

test.each(['ko', 'es', 'pt', 'zh', 'ja', 'ar', 'fr', 'de'])('%s says what English says', async (code) => {
  const catalog: typeof english = code === 'ko' ? koreanCatalog() : { ...(await import(`./${code}/index.ts`)) };
  const found = texts(catalog);
  const paths = (isFaulty: (path: string, text: string) => boolean) =>
    found.filter(([path, text]) => isFaulty(path, text)).map(([path, text]) => `${path}: ${text}`);

  expect(paths(differs), 'another placeholder or length than in English').toEqual([]);
  expect(
    paths((path, text) => isSentence(text) && text === englishTexts.get(path) && !staysEnglish.includes(path)),
    'left in English',
  ).toEqual([]);
  if (code !== 'ko')
    expect(
      paths((_, text) => /\p{Script=Hangul}/u.test(text.replace(koreanExamples, ''))),
      'Korean',
    ).toEqual([]);
  const reset = catalog.error_boundary;
  if (reset) expect(reset.full_reset_prompt).toContain(reset.full_reset_word);
});
