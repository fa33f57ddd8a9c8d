import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { announce } from '../../../platform';
import { I18nProvider } from '../../../platform/ui';
import { loadOverrides, saveVerseEdit } from '../bibleTextOverrideStore';
import { type KoreanVersion, listKoreanVersions } from '../koreanVersions';
import { letterEdit } from '../verseEditAction';
import BibleSpacingPanel from './BibleSpacingPanel';

vi.mock(import('../koreanVersions'), () => ({ listKoreanVersions: vi.fn() }));

const version = (code: string, title: string): KoreanVersion => ({ code, title, isAuthorized: false });

test('a Bible that comes while the panel is open can be chosen', async () => {
  vi.mocked(listKoreanVersions).mockResolvedValue([version('krv', '개역한글')]);
  render(
    <I18nProvider>
      <BibleSpacingPanel />
    </I18nProvider>,
  );
  const chooser = await screen.findByRole('button', { name: /^역본/ });
  vi.mocked(listKoreanVersions).mockResolvedValue([version('krv', '개역한글'), version('mine', '내 번역')]);
  await act(async () => announce('halvenmoor-bible-catalog-updated'));
  fireEvent.click(chooser);
  fireEvent.click(await screen.findByRole('option', { name: '내 번역' }));
  expect(await screen.findByRole('button', { name: '역본: 내 번역' })).toBeTruthy();
});

test('a verse in the words of the user is deleted only when they agree', async () => {
  vi.mocked(listKoreanVersions).mockResolvedValue([version('krv', '개역한글')]);
  const place = { versionCode: 'krv', book: '요한복음', chapter: 3, verse: 16 };
  await saveVerseEdit(place, '하나님이 세상을', letterEdit(place, '하나님이 세상을', '하느님께서 온 세상을'));
  const confirm = vi.fn(() => false);
  vi.stubGlobal('confirm', confirm);
  render(<BibleSpacingPanel />, { wrapper: I18nProvider });
  const remove = await screen.findByRole('button', { name: '삭제' });
  const count = async () => (await loadOverrides('krv')).texts.size;
  fireEvent.click(remove);
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  expect(await count()).toBe(1);
  confirm.mockReturnValue(true);
  fireEvent.click(remove);
  await vi.waitFor(async () => expect(await count()).toBe(0));
  vi.unstubAllGlobals();
});
