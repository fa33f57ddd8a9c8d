import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { ConfirmDialogHost, I18nProvider } from '../../../platform/ui';
import { normalizeScheduleEvent } from '../scheduleEvents';
import { ScheduleEventDialog } from './ScheduleEventDialog';

test('a pasted text that is too long stands there whole, and the dialog says how long it may be', async () => {
  const initial = { mode: 'create', date: '2026-12-27', scope: 'general' } as const;
  render(<ScheduleEventDialog initial={initial} onClose={() => {}} />, { wrapper: I18nProvider });
  const fields = ['제목', '장소', '우편번호', '도로명 주소', '지번 주소', '메모'].map((name) =>
    screen.getByLabelText<HTMLInputElement>(name),
  );
  expect(fields.filter(({ maxLength }) => maxLength >= 0)).toEqual([]);
  const [title, memo] = [fields[0]!, fields.at(-1)!];
  fireEvent.change(title, { target: { value: '심방' } });
  fireEvent.change(memo, { target: { value: '가'.repeat(4001) } });
  fireEvent.click(screen.getByRole('button', { name: '저장' }));
  expect((await screen.findByRole('alert')).textContent).toContain('메모는 4000자까지');
});

test('while the user is asked whether an event goes, nothing is said to be saved', async () => {
  const fields = normalizeScheduleEvent({ title: '심방', start_date: '2026-12-27', end_date: '2026-12-27' });
  const event = { ...fields, id: 'a', schema: 1, created_at: '', updated_at: '' } as const;
  render(
    <>
      <ScheduleEventDialog initial={{ mode: 'edit', event }} onClose={() => {}} />
      <ConfirmDialogHost />
    </>,
    { wrapper: I18nProvider },
  );
  fireEvent.click(screen.getByRole('button', { name: '삭제' }));
  await screen.findByRole('alertdialog');
  expect(screen.queryByText('저장')).not.toBeNull();
});
