import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useCalendar } from './useCalendar';

afterEach(() => void vi.useRealTimers());

test('what is planned the next morning lands on that day, unless another was chosen', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 1, 28, 22) });
  const calendar = renderHook(useCalendar);
  const other = renderHook(useCalendar);
  act(() => other.result.current.select('2026-02-22'));
  vi.setSystemTime(new Date(2026, 2, 1, 7));
  for (const { rerender } of [calendar, other]) rerender();
  expect(calendar.result.current).toMatchObject({ selected: '2026-03-01', month: '2026-03-01' });
  expect(other.result.current).toMatchObject({ selected: '2026-02-22', month: '2026-02-01' });
});
