import { render, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { formatByteSize } from './formatByteSize';
import { StorageInventoryModal } from './StorageInventoryModal';

test.each([
  [0, '0 B'],
  [1023, '1,023 B'],
  [1536, '1.5 KB'],
  [10240, '10 KB'],
  [3 * 1024 ** 3, '3 GB'],
])('%i bytes read "%s"', (bytes, text) => expect(formatByteSize(bytes, 'en')).toBe(text));

const report = {
  rootPath: 'sqlite',
  rootPathLabel: '기기',
  generatedAt: '2026-12-01T00:00:00Z',
  summary: { dbCount: 2, existingDbCount: 1, totalBytes: 1536, activeRecords: 3, trashRecords: 1 },
  databases: [
    { id: 'a', name: '설교', kind: 'core', exists: true, totalBytes: 1536, isEstimate: true, status: 'connected' },
    { id: 'b', name: '성경', kind: 'module', exists: false, totalBytes: 99, status: 'missing' },
  ],
  categories: [
    { id: '1', group: 'sermon', type: 'sermon', active: 2, trash: 0 },
    { id: '2', group: 'module', type: 'kjv', active: 1, trash: 0, moduleCode: 'kjv', verseCount: 31102 },
    { id: '3', group: 'sermon', type: 'older', active: 0, trash: 1 },
  ],
};

test('groups the kinds, marks estimates, and says when a later reading failed', async () => {
  const ask = vi.spyOn(api, 'getStorageInventory').mockResolvedValue({ data: report } as never);
  const window = (isOpen: boolean) => <StorageInventoryModal isOpen={isOpen} onClose={() => {}} />;
  const { rerender } = render(window(true), { wrapper: I18nProvider });
  const rows = within(await screen.findByRole('table', { name: '설교' })).getAllByRole('row');
  expect(rows.map(({ textContent }) => textContent).slice(1)).toEqual([
    expect.stringContaining('설교 원고'),
    expect.stringContaining('older'),
  ]);
  screen.getByText('약 1.5 KB');
  screen.getByText(/kjv · kjv · 성경 31,102절/);
  rerender(window(false));
  ask.mockRejectedValue(new Error('잠김'));
  rerender(window(true));
  expect((await screen.findByRole('alert')).textContent).toMatch(/이전 정보.*잠김/);
  screen.getByText('약 1.5 KB');
});
