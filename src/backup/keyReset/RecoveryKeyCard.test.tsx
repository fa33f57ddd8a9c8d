import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { RecoveryKeyCard } from './RecoveryKeyCard';

vi.mock('../auto/AutoBackupPanel', () => ({
  useAutoBackupStatus: () => ({ keyFingerprint: '0a0a0a0a', phase: 'idle' }),
}));

test.each([
  ['', true],
  ['abab-'.repeat(16), true],
  ['a'.repeat(63), false],
])('beside a key of this device, a file can be saved of "%s": %s', (typed, canSave) => {
  render(<RecoveryKeyCard recoveryKey={typed} onRecoveryKeyChange={() => {}} />, { wrapper: I18nProvider });
  expect(screen.getByRole('button', { name: '키를 파일로 저장' })).toHaveProperty('disabled', !canSave);
});
