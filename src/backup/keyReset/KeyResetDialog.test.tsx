import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { useBackupAction } from '../parts';
import { noteBackupMade, writeKeyResetJournal } from './journal';
import { KeyResetDialog } from './KeyResetDialog';
import type { KeyResetOutcome } from './keyReset';

const [OLD, NEW] = ['0a0a0a0a', '0b0b0b0b'];

vi.mock('./keyTextFiles', () => ({ saveKeyFile: async () => 'saved', saveOldKeyFile: async () => 'saved' }));
vi.mock('../keys/keyStores', async (load) => ({
  ...(await load<object>()),
  loadAutoBackupKey: async () => 'a'.repeat(64),
}));
vi.mock('./keyReset', () => ({
  async startKeyReset(): Promise<KeyResetOutcome> {
    const numbers = { oldAutoFp: OLD, oldSyncFp: null, newFp: NEW };
    await writeKeyResetJournal({ v: 1, stage: 'swapped', ...numbers, syncWasOn: false, startedAt: 'now' });
    const backup = { ok: false, code: 'NETWORK' } as const;
    return { kind: 'swapped-backup-failed', oldFp: OLD, newFp: NEW, syncWasOn: false, backup };
  },
}));

test('the last step says that the first backup is missing only until there is one', async () => {
  render(<KeyResetDialog oldNo={OLD} onClose={() => {}} />, { wrapper: I18nProvider });
  const press = async (name: string) => {
    const button = screen.getByRole('button', { name });
    await waitFor(() => expect(button).toHaveProperty('disabled', false));
    fireEvent.click(button);
  };
  for (const name of ['다음', '예전 키를 파일로 저장', '다음']) await press(name);
  fireEvent.change(screen.getByLabelText(/초기화/), { target: { value: '초기화' } });
  for (const name of ['다음', '새 키 만들기', '새 키를 파일로 저장', '키 바꾸기']) await press(name);
  await screen.findByText(/첫 백업을 만들지 못했습니다/);
  await waitFor(() =>
    expect(screen.getByRole('button', { name: '첫 백업 다시 시도' })).toHaveProperty('disabled', false),
  );

  await noteBackupMade();
  await waitFor(() => expect(screen.queryByText(/첫 백업을 만들지 못했습니다/)).toBeNull());
  expect(screen.queryByRole('button', { name: '예전 키로 되돌리기' })).toBeNull();
  screen.getByText(new RegExp(`${OLD}에서 ${NEW}.*바꿨습니다`));
});

test('word of a failed backup stands until one is made', async () => {
  const { result } = renderHook(useBackupAction);
  await act(() => result.current.run(() => Promise.reject(new Error('offline'))));
  expect(result.current.message).toBe('offline');
  await act(noteBackupMade);
  expect(result.current.message).toBe('');
});
