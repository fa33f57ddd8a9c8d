import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ButtonHelpPopup } from './ButtonHelpPopup';

const save = vi.fn();
beforeEach(() => {
  vi.useFakeTimers();
  save.mockClear();
  render(
    <>
      <button type="button" onClick={save}>
        저장
      </button>
      <ButtonHelpPopup />
    </>,
  );
});
afterEach(() => void vi.useRealTimers());

const control = () => screen.getByText('저장', { selector: 'button' });
const pass = (ms: number) => act(async () => void vi.advanceTimersByTime(ms));
const hold = () => fireEvent.pointerDown(control(), { clientX: 50, clientY: 50 });

test('holding a control explains it and does not run it; a tap runs it', async () => {
  hold();
  await pass(1500);
  expect(screen.getByRole('dialog', { name: '저장' })).toBeTruthy();
  fireEvent.click(control());
  expect(save).not.toHaveBeenCalled();
  // Lifting the finger long after the help came up clicks what now lies under it.
  await pass(600);
  const backdrop = document.querySelector('.hvi-backdrop') as Element;
  fireEvent.click(backdrop, { detail: 1 });
  expect(screen.queryByRole('dialog')).toBeTruthy();
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop, { detail: 1 });
  expect(screen.queryByRole('dialog')).toBeNull();
  fireEvent.click(control());
  expect(save).toHaveBeenCalledOnce();
});

test.each([
  { moved: 12, shown: true },
  { moved: 13, shown: false },
])('a hold that moves $moved pixels shows help: $shown', async ({ moved, shown }) => {
  hold();
  fireEvent.pointerMove(control(), { clientX: 50 + moved, clientY: 50 });
  await pass(1500);
  expect(screen.queryByRole('dialog') !== null).toBe(shown);
});

test('a hold that has opened something else by then shows no help over it', async () => {
  vi.spyOn(document, 'elementFromPoint').mockReturnValueOnce(document.body);
  hold();
  await pass(1500);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('the menu key explains the focused control', () => {
  fireEvent.keyDown(control(), { key: 'F10', shiftKey: true });
  expect(screen.getByRole('dialog', { name: '저장' })).toBeTruthy();
});
