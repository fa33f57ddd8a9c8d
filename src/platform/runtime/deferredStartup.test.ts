/*
 * Gives scheduleDeferredStartup one task that rejects and one that throws synchronously, and
 * expects each to end as a warning that carries the original error.
 */
import { expect, test, vi } from 'vitest';
import { scheduleDeferredStartup } from './deferredStartup';

test('runs the work that can wait and only logs its failures', async () => {
  const log = vi.spyOn(console, 'warn').mockReturnValue();
  const failure = new Error('broken');
  scheduleDeferredStartup(() => Promise.reject(failure));
  scheduleDeferredStartup(() => {
    throw failure;
  });
  await vi.waitFor(() => expect(log).toHaveBeenCalledTimes(2));
  expect(log).toHaveBeenCalledWith('[deferredStartup]', failure);
});
