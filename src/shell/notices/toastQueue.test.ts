import { expect, test, vi } from 'vitest';
import { showToast, useToasts } from './toastQueue';

test('a repeated toast stands there once, for as long as a new one', () => {
  vi.useFakeTimers();
  const shown = () => useToasts.getState().toasts.map(({ title, type }) => [title, type]);
  showToast({ title: 'Saved', type: 'info' });
  showToast({ title: 'Copied' });
  vi.advanceTimersByTime(7000);
  showToast({ title: 'Saved', type: 'success' });
  expect(shown()).toEqual([
    ['Saved', 'success'],
    ['Copied', undefined],
  ]);
  vi.advanceTimersByTime(7000);
  expect(shown()).toEqual([['Saved', 'success']]);
  vi.advanceTimersByTime(1000);
  expect(shown()).toEqual([]);
});
