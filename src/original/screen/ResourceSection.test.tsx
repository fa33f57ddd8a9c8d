import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { moduleDbInsertDictionaryBatch } from '../../storage';
import { SMALL_LEXICON, serveBibleFiles } from '../testing/bibleFiles';
import { ResourceSection } from './ResourceSection';
import { lookupInResource } from './resourceLookup';

const installed = [
  { kind: 'dictionary', code: 'first', title: '첫 사전' },
  { kind: 'dictionary', code: 'second', title: '둘째 사전' },
  { kind: 'commentary', code: 'notes', title: '주석' },
] as const;

test('each pane answers for itself, under the title of the book that was searched', async () => {
  await moduleDbInsertDictionaryBatch('first', [{ headword: '은혜', body: '거저 주시는 호의' }]);
  render(<ResourceSection installed={installed} view="compare" onView={() => {}} field={{ current: null }} />, {
    wrapper: I18nProvider,
  });
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '은혜' } });
  fireEvent.click(screen.getByRole('button', { name: '조회' }));
  const answerOf = (name: string) => screen.getByRole('region', { name }).textContent;
  await waitFor(() => expect(answerOf('주석')).toContain('관련된 주석을 찾지 못했습니다'), { timeout: 20_000 });

  fireEvent.click(screen.getByRole('button', { name: /왼쪽 등록 자료 선택/ }));
  fireEvent.click(screen.getByRole('option', { name: '둘째 사전' }));
  expect(answerOf('첫 사전')).toContain('거저 주시는 호의');
});

test("a Strong's number finds its own entry, however many zeros either has", async () => {
  await moduleDbInsertDictionaryBatch('numbers', [
    { headword: 'G26', body: '사랑. G25에서 유래' },
    { headword: 'G0025', body: '사랑하다' },
  ]);
  const firstOn = async (query: string) =>
    (await lookupInResource({ kind: 'dictionary', code: 'numbers', title: '' }, query)).articles[0]?.heading;
  expect([await firstOn('G0026'), await firstOn('g 25')]).toEqual(['G26', 'G0025']);
});

test('a commentary answers for each passage of a sermon, as it is written there', async () => {
  const comments = ['마태복음 5:1', '누가복음 6:20'].map((headword) => ({ headword, body: `${headword} 풀이` }));
  await moduleDbInsertDictionaryBatch('comments', comments);
  const articlesOn = async (query: string) =>
    (await lookupInResource({ kind: 'commentary', code: 'comments', title: '' }, query)).articles;
  expect(await articlesOn('마 5:1-2; 눅 6:20')).toEqual([
    { heading: '마태복음 5:1-2', text: '5:1\n마태복음 5:1 풀이' },
    { heading: '누가복음 6:20', text: '6:20\n누가복음 6:20 풀이' },
  ]);
  expect(await articlesOn('누가복음 6장 20절 말씀')).toEqual([{ text: '6:20\n누가복음 6:20 풀이' }]);
});

test('an original word is found without its accents and points', async () => {
  serveBibleFiles(SMALL_LEXICON);
  await moduleDbInsertDictionaryBatch('words', [{ headword: 'G26', body: 'ἀγάπη 아가페' }]);
  const { articles } = await lookupInResource({ kind: 'dictionary', code: 'words', title: '' }, 'αγαπη');
  expect(articles.map(({ heading }) => heading)).toEqual(['G26']);
});

test('who has no dictionary yet reads where one comes from, once that is known', () => {
  const section = (none?: []) => (
    <ResourceSection installed={none} view="single" onView={() => {}} field={{ current: null }} />
  );
  const { rerender } = render(section(), { wrapper: I18nProvider });
  expect(screen.queryByText(/‘사전’에서 내려받으면/)).toBeNull();
  rerender(section([]));
  expect(screen.getByText(/‘사전’에서 내려받으면/)).toBeTruthy();
});
