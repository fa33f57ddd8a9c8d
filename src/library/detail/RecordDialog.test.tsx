import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { I18nProvider } from '../../platform/ui';
import type { LibraryList } from '../list/listState';
import type { LibraryItem } from '../records/libraryItems';
import RecordDialog from './RecordDialog';

test('while a correction is being stored its form stays, with what is typed meanwhile', async () => {
  const item = { id: 'a', type: 'memo', query: '은혜', content: '처음', created_at: '2026-01-01T00:00:00Z' };
  vi.spyOn(api, 'getRecords').mockResolvedValue({ data: [item] } as never);
  let store = () => {};
  const update = vi.spyOn(api, 'updateRecord').mockReturnValue(
    new Promise((resolve) => {
      store = () => resolve({ data: {} } as never);
    }),
  );
  const list = { items: [item], actionsOf: () => ['edit'], set: vi.fn() } as unknown as LibraryList;
  render(<RecordDialog list={list} item={item as unknown as LibraryItem} startsEditing />, { wrapper: I18nProvider });
  const type = (value: string) => fireEvent.change(screen.getByDisplayValue(/처음/), { target: { value } });
  type('처음과 둘째');
  fireEvent.click(screen.getByRole('button', { name: '저장' }));
  await vi.waitFor(() => expect(update).toHaveBeenCalled());
  for (const name of ['취소', '닫기']) for (const way of screen.getAllByRole('button', { name })) fireEvent.click(way);
  type('처음과 둘째와 셋째');
  store();
  await vi.waitFor(() => expect(screen.getByRole<HTMLButtonElement>('button', { name: '저장' }).disabled).toBe(false));
  fireEvent.click(screen.getByRole('button', { name: '저장' }));
  await vi.waitFor(() =>
    expect(update).toHaveBeenLastCalledWith('a', expect.objectContaining({ content: '처음과 둘째와 셋째' })),
  );
  expect(list.set).not.toHaveBeenCalled();
});

test('a correction begins with the record as it is stored, also before the list has followed the last one', async () => {
  const item = { id: 'a', type: 'memo', query: '은혜', content: '처음', created_at: '2026-01-01T00:00:00Z' };
  vi.spyOn(api, 'getRecords').mockResolvedValue({ data: [{ ...item, content: '고친 글' }] } as never);
  const list = { items: [item], actionsOf: () => ['edit'], set: vi.fn() } as unknown as LibraryList;
  render(<RecordDialog list={list} item={item as unknown as LibraryItem} startsEditing={false} />, {
    wrapper: I18nProvider,
  });
  fireEvent.click(screen.getByRole('button', { name: '수정' }));
  await screen.findByDisplayValue('고친 글');
});

test('a table in a saved answer is a table', () => {
  const answer = '두 본문입니다.\n\n| 절 | 뜻 |\n|---|---|\n| 16 | **사랑** |';
  const content = JSON.stringify([
    { id: 'q', role: 'user', content: '표로' },
    { id: 'a', role: 'assistant', content: answer },
  ]);
  const item = { id: 'a', type: 'bible_chat', query: '표로', content, created_at: '2026-01-01T00:00:00Z' };
  vi.spyOn(api, 'getRecords').mockResolvedValue({ data: [item] } as never);
  const list = { items: [item], actionsOf: () => [], set: vi.fn() } as unknown as LibraryList;
  render(<RecordDialog list={list} item={item as unknown as LibraryItem} startsEditing={false} />, {
    wrapper: I18nProvider,
  });
  expect(screen.getAllByRole('cell').map((cell) => cell.textContent)).toEqual(['16', '사랑']);
});

test('a saved analysis shows each word with its root and its picture', () => {
  const word = {
    word: '사랑',
    original: 'ἀγάπη',
    meaning: '거저 주는 사랑',
    etymology: 'ἀγαπάω',
    image: '품을 여는 아버지',
  };
  const content = JSON.stringify({ passageText: '요 3:16', wordStudies: [word] });
  const item = { id: 'a', type: 'bible_analyze', query: '요 3:16', content, created_at: '2026-01-01T00:00:00Z' };
  vi.spyOn(api, 'getRecords').mockResolvedValue({ data: [item] } as never);
  const list = { items: [item], actionsOf: () => [], set: vi.fn() } as unknown as LibraryList;
  render(<RecordDialog list={list} item={item as unknown as LibraryItem} startsEditing={false} />, {
    wrapper: I18nProvider,
  });
  screen.getByText(/ἀγαπάω/);
  screen.getByText(/품을 여는 아버지/);
});

test("what the AI says about a verse doesn't stand in quotation marks, as the words of the verse would", () => {
  const verses = [
    { ref: '요한복음 13:35', text: '예수께서 서로 사랑하라고 당부하십니다.' },
    { ref: '요한복음 15:9', text: '' },
  ];
  const content = JSON.stringify({ term: '아가페', definition: '사랑', verses });
  const item = { id: 'a', type: 'dictionary', query: '아가페', content, created_at: '2026-01-01T00:00:00Z' };
  vi.spyOn(api, 'getRecords').mockResolvedValue({ data: [item] } as never);
  const list = { items: [item], actionsOf: () => [], set: vi.fn() } as unknown as LibraryList;
  render(<RecordDialog list={list} item={item as unknown as LibraryItem} startsEditing={false} />, {
    wrapper: I18nProvider,
  });
  expect(screen.getByRole('heading', { name: '관련 구절' }).parentElement?.textContent).toBe(
    '관련 구절요한복음 13:35예수께서 서로 사랑하라고 당부하십니다.요한복음 15:9',
  );
});
