import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ConfirmDialogHost } from './ConfirmDialogHost';
import { showAlertDialog, showConfirmDialog } from './confirmDialogs';
import { dismissTopConfirmDialog, hasPendingConfirmDialog } from './dialogQueue';

afterEach(() => void vi.unstubAllGlobals());

/** As after a click on the message: the focus is in the box, on no button. */
const leaveButtons = () => screen.getByRole('alertdialog').focus();
const press = (key: string, init = {}) => act(async () => void fireEvent.keyDown(document.body, { key, ...init }));
const click = (name: string) => act(async () => void fireEvent.click(screen.getByRole('button', { name })));

test('questions are asked one after another, and each asker gets its own answer', async () => {
  render(
    <>
      <button type="button">설교</button>
      <ConfirmDialogHost />
    </>,
  );
  screen.getByText('설교').focus();
  const answers: string[] = [];
  await act(async () => {
    for (const name of ['첫째', '둘째']) showConfirmDialog(name).then((yes) => answers.push(`${name} ${yes}`));
    showAlertDialog({ title: '알림', message: '첫 줄\n둘째 줄' }).then((nothing) => answers.push(`알림 ${nothing}`));
  });
  expect(screen.getByRole('alertdialog').textContent).toContain('첫째');
  await click('확인');
  await press('Escape');
  expect(answers).toEqual(['첫째 true', '둘째 false']);
  expect(screen.getByRole('alertdialog', { name: '알림' }).textContent).toContain('첫 줄\n둘째 줄');
  expect(screen.queryByRole('button', { name: '취소' })).toBeNull();
  leaveButtons();
  await press('Enter');
  expect(answers).toHaveLength(3);
  expect(document.activeElement?.textContent).toBe('설교');
});

test('a dangerous question starts on Cancel, and Enter alone confirms nothing', async () => {
  render(<ConfirmDialogHost />);
  let answer: Promise<boolean> | undefined;
  await act(async () => {
    answer = showConfirmDialog({ message: '삭제할까요?', tone: 'danger', confirmLabel: '휴지통으로' });
  });
  await waitFor(() => expect(document.activeElement?.textContent).toBe('취소'));
  leaveButtons();
  await press('Enter', { repeat: true });
  expect(hasPendingConfirmDialog()).toBe(true);
  await press('Enter');
  expect(await answer).toBe(false);
});

test('the phone’s back button and a closing window count as cancelled', async () => {
  const { unmount } = render(<ConfirmDialogHost />);
  const answers = Promise.all(['하나', '둘', '셋'].map((name) => showConfirmDialog(name)));
  await act(async () => void dismissTopConfirmDialog());
  unmount();
  expect(await answers).toEqual([false, false, false]);
  expect(dismissTopConfirmDialog()).toBe(false);
});

test('without a dialog host the window itself asks', async () => {
  const confirm = vi.fn(() => true);
  vi.stubGlobal('confirm', confirm);
  expect(await showConfirmDialog({ title: '백업', message: '지금 할까요?' })).toBe(true);
  expect(confirm).toHaveBeenCalledWith('백업\n\n지금 할까요?');
  vi.stubGlobal('confirm', undefined);
  expect(await showConfirmDialog('지금 할까요?')).toBe(false);
});
