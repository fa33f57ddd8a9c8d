// @vitest-environment node
import { expect, test } from 'vitest';
import * as aiSettings from './aiSettings';
import * as i18n from './index';
import { textTable } from './textTable';

test('a table gives its texts and lists in the asked language', () => {
  const table = textTable({
    save: ['저장', 'Save'],
    tags: [['칭의'], ['Justification', 'Peter']],
    menu: { home: ['홈', 'Home'] },
  });
  expect(table('en')).toEqual({ save: 'Save', tags: ['Justification', 'Peter'], menu: { home: 'Home' } });
  expect(table('ko').menu.home).toBe('홈');
});

const placeholders = (text: unknown) => (String(text).match(/\{\w+(?=\}| [^|}]+\|)/g) ?? []).sort();
function lostPlaceholders(korean: unknown, english: unknown, path: string): string[] {
  if (typeof korean !== 'object' || !korean || Array.isArray(korean))
    return `${placeholders(korean)}` === `${placeholders(english)}` ? [] : [path];
  return Object.entries(korean).flatMap(([key, text]) =>
    lostPlaceholders(text, (english as Record<string, unknown>)[key], `${path}.${key}`),
  );
}

test('both languages of a text hold the same placeholders', () => {
  const lost = Object.entries({ ...i18n, ...aiSettings }).flatMap(([name, table]) =>
    typeof table === 'function'
      ? lostPlaceholders(table('ko'), table('en'), name)
      : Object.entries(table).flatMap(([korean, english]) => lostPlaceholders(korean, english, korean)),
  );
  expect(lost).toEqual([]);
});
