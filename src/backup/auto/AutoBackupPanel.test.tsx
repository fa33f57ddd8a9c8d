import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { AutoBackupPanel } from './AutoBackupPanel';
import { getAutoBackupRunner } from './autoBackupRunners';

test.each([
  ['', 20],
  ['2', 3],
  ['70', 50],
])('leaving the number of backups at "%s" keeps %d', (typed, kept) => {
  fakeCommandHost();
  const runner = getAutoBackupRunner();
  runner.saveConfig({ enabled: true, keep: 20 });
  const { unmount } = render(<AutoBackupPanel />, { wrapper: I18nProvider });
  const field = screen.getByRole('spinbutton');
  fireEvent.change(field, { target: { value: typed } });
  fireEvent.blur(field);
  expect(runner.getStatus().config.keep).toBe(kept);
  expect(field).toHaveProperty('value', String(kept));

  // Escape closes the page without leaving the field.
  fireEvent.change(field, { target: { value: '12' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(runner.getStatus().config.keep).toBe(12);
  fireEvent.change(field, { target: { value: '14' } });
  unmount();
  expect(runner.getStatus().config.keep).toBe(14);
});
