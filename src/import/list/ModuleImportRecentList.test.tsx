import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { announceBook } from '../../documents/encyclopedia/registration';
import { useI18n } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import { sqliteDocumentLibrarySaveDoc } from '../../storage';
import { ModuleImportRecentList } from './ModuleImportRecentList';

function EnglishButton() {
  const { setLocale } = useI18n();
  return (
    <button type="button" onClick={() => setLocale('en', false)}>
      English
    </button>
  );
}

test('the trash opens over a title that is being typed only when the user gives it up', async () => {
  const book = { id: 'grace', title: '은혜', categories: ['general_book'], sourceFile: '은혜.txt' };
  await sqliteDocumentLibrarySaveDoc(book, []);
  await announceBook(book);
  const mayClose = vi.fn(() => false);
  vi.stubGlobal('confirm', mayClose);
  onTestFinished(() => void vi.unstubAllGlobals());
  render(<ModuleImportRecentList />, { wrapper: I18nProvider });
  fireEvent.click(await screen.findByRole('button', { name: '이름 수정' }));
  fireEvent.change(await screen.findByDisplayValue('은혜'), { target: { value: '은혜의 글' } });
  const openTrash = () => fireEvent.click(screen.getByRole('button', { name: '휴지통' }));
  openTrash();
  await vi.waitFor(() => expect(mayClose).toHaveBeenCalledOnce());
  expect(screen.getByDisplayValue('은혜의 글')).toBeTruthy();
  mayClose.mockReturnValue(true);
  openTrash();
  await screen.findByRole('button', { name: '목록 보기' });
  expect(screen.queryByDisplayValue('은혜의 글')).toBeNull();
});

test('what became of a resource is told in the language that is chosen next', async () => {
  const book = { id: 'hope', title: '소망', categories: ['general_book'], sourceFile: '소망.txt' };
  await sqliteDocumentLibrarySaveDoc(book, []);
  await announceBook(book);
  vi.stubGlobal('confirm', () => true);
  onTestFinished(() => void vi.unstubAllGlobals());
  render(
    <>
      <EnglishButton />
      <ModuleImportRecentList />
    </>,
    { wrapper: I18nProvider },
  );
  const row = (await screen.findByRole('button', { name: '소망' })).closest('li') as HTMLElement;
  fireEvent.click(within(row).getByRole('button', { name: '휴지통으로 이동' }));
  await screen.findByText('「소망」을 휴지통으로 이동했습니다.');
  fireEvent.click(screen.getByText('English'));
  await screen.findByText('Moved "소망" to trash.');
});

test('the open details stay while a rectangle is drawn, so that no row moves under it', async () => {
  const book = { id: 'faith', title: '믿음', categories: ['general_book'], sourceFile: '믿음.txt' };
  await sqliteDocumentLibrarySaveDoc(book, []);
  await announceBook(book);
  render(<ModuleImportRecentList />, { wrapper: I18nProvider });
  const title = await screen.findByRole('button', { name: '믿음' });
  const row = title.closest('li') as HTMLElement;
  fireEvent.click(title);
  const details = await within(row).findByText('원본 파일');
  fireEvent.mouseDown(row);
  fireEvent.mouseMove(window, { clientX: 10, clientY: 10 });
  expect([within(row).getByRole<HTMLInputElement>('checkbox').checked, details.isConnected]).toEqual([true, true]);
  fireEvent.mouseUp(window);
  expect(details.isConnected).toBe(false);
});

test('a range holds the rows between its ends, not what was imported between them into another group', async () => {
  const books = [
    ['요한 설교집', 'general_book'],
    ['성경 백과', 'encyclopedia'],
    ['시편 설교집', 'general_book'],
  ] as const;
  for (const [importDate, [title, category]] of books.entries()) {
    const book = { id: `range-${importDate}`, title, categories: [category], sourceFile: `${title}.txt`, importDate };
    await sqliteDocumentLibrarySaveDoc(book, []);
    await announceBook(book);
  }
  render(<ModuleImportRecentList />, { wrapper: I18nProvider });
  fireEvent.click(await screen.findByRole('checkbox', { name: '선택: 시편 설교집' }));
  fireEvent.click(screen.getByRole('checkbox', { name: '선택: 요한 설교집' }), { shiftKey: true });
  const selected = screen.getAllByRole('checkbox', { checked: true }).map((box) => box.getAttribute('aria-label'));
  expect(selected).toEqual(['선택: 시편 설교집', '선택: 요한 설교집']);
});
