import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as backup from '../backup';
import { I18nProvider } from '../platform/ui';
import { ApplyVersionDialog } from './ApplyVersionDialog';
import { getSyncStatus } from './engine';

vi.mock('../backup', async (load) => ({ ...(await load<object>()), isDeviceEmpty: vi.fn() }));
vi.mock('./engine', async (load) => ({
  ...(await load<object>()),
  getSyncController: async () => ({ willConflict: async () => true }),
}));

test.each([
  ['holds work', false, 1],
  ['is new, and only its empty databases have changed', true, 0],
])('a conflict copy is told of where the device %s', async (_, isEmpty, told) => {
  vi.mocked(backup.isDeviceEmpty).mockResolvedValue(isEmpty);
  render(<ApplyVersionDialog status={getSyncStatus()} onLater={() => {}} />, { wrapper: I18nProvider });
  await act(async () => {});
  expect(backup.isDeviceEmpty).toHaveBeenCalled();
  expect(screen.queryAllByText(/충돌 사본|conflict copy/)).toHaveLength(told);
});
