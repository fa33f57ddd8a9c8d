/*
 * Deletes a series through the panel, runs the undo action of the notice and checks that the
 * stored series is back.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { api } from '../../api';
import { onAppEvent } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import SermonSeriesPanel from './SermonSeriesPanel';

onThisDevice();

test('a deleted series comes back with its description', async () => {
  vi.stubGlobal('confirm', () => true);
  let undo = () => {};
  // Keeps the action of the latest notice that has one. The listener is removed when the test
  // finishes.
  onTestFinished(onAppEvent('halvenmoor-notify', ({ onAction = undo }) => (undo = onAction)));
  await api.saveSermonSeries({ title: '요한복음 강해', description: '빛으로 걷는 열두 주' });
  const before = (await api.getSermonSeriesList()).data;
  render(<SermonSeriesPanel active view="series" />, { wrapper: I18nProvider });
  fireEvent.click(await screen.findByRole('button', { name: /^시리즈 삭제/ }));
  await waitFor(() => expect(screen.queryByText('빛으로 걷는 열두 주')).toBeNull());
  undo();
  await screen.findByText('빛으로 걷는 열두 주');
  const after = (await api.getSermonSeriesList()).data;
  // Putting a series back is a new save, so only `updated_at` may differ. The id has to be the old
  // one.
  expect(after).toEqual(before.map((series) => ({ ...series, updated_at: expect.any(String) })));
});
