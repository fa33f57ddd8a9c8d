import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ConfirmDialogHost, I18nProvider } from '../../../platform/ui';
import type { WorkspaceSermon } from '../../workspaceSermons';
import type { SermonScheduling } from '../sermonChanges';
import { SermonScheduleDialog } from './SermonScheduleDialog';

test('a new date is not lost unasked when the sermon is opened from its dialog', async () => {
  const sermon = {
    id: 'a',
    title: '복음의 진보',
    sermon_date: '2027-01-04',
  } as Partial<WorkspaceSermon> as WorkspaceSermon;
  const onClose = vi.fn();
  render(
    <>
      <SermonScheduleDialog date="2027-01-04" sermons={[]} changes={{} as SermonScheduling} {...{ sermon, onClose }} />
      <ConfirmDialogHost />
    </>,
    { wrapper: I18nProvider },
  );
  fireEvent.change(screen.getByLabelText('설교일'), { target: { value: '2027-01-06' } });
  fireEvent.click(screen.getByRole('button', { name: '설교 열기' }));
  await screen.findByRole('alertdialog');
  expect(onClose).not.toHaveBeenCalled();
});

test('a sermon is found by a title that prints another apostrophe than the keyboard has', () => {
  const sermons = [
    { id: 'a', title: 'God’s Word' },
    { id: 'b', title: 'Grace' },
  ] as WorkspaceSermon[];
  render(
    <SermonScheduleDialog date="2027-01-04" changes={{} as SermonScheduling} {...{ sermons }} onClose={vi.fn()} />,
    {
      wrapper: I18nProvider,
    },
  );
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: "god's" } });
  expect(screen.getByRole('button', { name: /God’s Word/ })).toBeTruthy();
  expect(screen.queryByRole('button', { name: /Grace/ })).toBeNull();
});
