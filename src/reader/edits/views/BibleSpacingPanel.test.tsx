import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { announce } from '../../../platform';
import { I18nProvider } from '../../../platform/ui';
import { type KoreanVersion, listKoreanVersions } from '../koreanVersions';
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
