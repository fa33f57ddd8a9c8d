import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../platform/ui';
import { ApplyVersionDialog } from './ApplyVersionDialog';
import { getSyncStatus } from './engine';

const willConflict = vi.hoisted(() => vi.fn());
vi.mock('./engine', async (load) => ({
  ...(await load<object>()),
  getSyncController: async () => ({ willConflict }),
}));

test.each([
  [true, 1],
  [false, 0],
])('a conflict copy is told of only where there will be one: %s', async (conflicts, told) => {
  willConflict.mockResolvedValue(conflicts);
  render(<ApplyVersionDialog status={getSyncStatus()} onLater={() => {}} />, { wrapper: I18nProvider });
  const isReady = () => !screen.getByRole<HTMLButtonElement>('button', { name: /지금 적용|Apply now/ }).disabled;
  expect(isReady()).toBe(false);
  await act(async () => {});
  expect(screen.queryAllByText(/충돌 사본|conflict copy/)).toHaveLength(told);
  expect(isReady()).toBe(true);
  render(<ApplyVersionDialog status={getSyncStatus()} onLater={() => {}} />, { wrapper: I18nProvider });
  expect(screen.getAllByRole('dialog')).toHaveLength(1);
});
