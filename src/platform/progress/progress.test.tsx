import { act, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../language/I18nProvider';
import { ProcessingProgress } from './ProcessingProgress';
import { ProgressBar } from './ProgressBar';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const percent = () => screen.getAllByRole('progressbar')[0]?.getAttribute('aria-valuenow');
const inApp = (children: ReactNode) => <I18nProvider>{children}</I18nProvider>;

test('an estimate goes through the stages, waits before the end, and starts afresh', async () => {
  const steps = [20, 60, 100].map((threshold) => ({ threshold, label: `${threshold}까지`, detail: '' }));
  const job = (active: boolean) => inApp(<ProcessingProgress active={active} title="분석" badge="AI" steps={steps} />);
  const { rerender } = render(job(true));
  const stage = () => screen.getByRole('status').querySelector('strong')?.textContent;
  expect([percent(), stage()]).toEqual(['8', '20까지']);
  await pass(44 * 1400);
  expect([percent(), stage()]).toEqual(['92', '100까지']);
  expect(screen.getByText('61s')).toBeTruthy();
  await pass(60_000);
  expect(percent()).toBe('92');
  rerender(job(false));
  expect(screen.queryByRole('progressbar')).toBeNull();
  rerender(job(true));
  expect(percent()).toBe('8');
});

test('a bar without figures never arrives; one with figures shows them', async () => {
  const { rerender } = render(<ProgressBar />);
  await pass(10_000);
  expect(percent()).toBe('90');
  rerender(<ProgressBar progress={40.4} />);
  expect(percent()).toBe('40');
  rerender(<ProgressBar />);
  expect(percent()).toBe('0');
});
