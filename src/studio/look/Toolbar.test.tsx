/*
 * Checks the keyboard behaviour of Toolbar: which controls Tab can reach, and how the arrow keys
 * and End move between them. One bar with a select, a text field and enabled and disabled buttons
 * is driven by key presses, and the Tab stops are compared after each.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { Toolbar } from './Toolbar';

const bar = (isBoldOff: boolean) => (
  <Toolbar aria-label="글">
    <select aria-label="글꼴" />
    <input aria-label="크기" />
    <button type="button" disabled={isBoldOff}>
      굵게
    </button>
    <button type="button" disabled>
      취소
    </button>
    <button type="button">색</button>
  </Toolbar>
);

test('a toolbar is one stop for Tab beside its text fields, and the arrows go through what is enabled', () => {
  const { rerender } = render(bar(false));
  // Lists what Tab would reach, by label or else by text; disabled controls are left out.
  const stops = () =>
    [...screen.getByRole('toolbar').querySelectorAll<HTMLElement>('button, select, input')]
      .filter((control) => control.tabIndex === 0 && !control.matches(':disabled'))
      .map((control) => control.getAttribute('aria-label') ?? control.textContent);
  // Sends the key from whatever has the focus, so each press builds on the one before.
  const press = (key: string) => {
    fireEvent.keyDown(document.activeElement!, { key });
    return stops();
  };
  expect(stops()).toEqual(['글꼴', '크기']);
  screen.getByRole('combobox').focus();
  // The text field stays a stop of its own, and the arrow passes over it to the first button.
  expect(press('ArrowRight')).toEqual(['크기', '굵게']);
  expect(press('ArrowRight')).toEqual(['크기', '색']);
  // Past the last enabled button the arrows wrap round to the select.
  expect(press('ArrowRight')).toEqual(['글꼴', '크기']);
  expect(press('End')).toEqual(['크기', '색']);
  expect(press('ArrowLeft')).toEqual(['크기', '굵게']);
  // Disables the button that is the current stop; the select must take over, or Tab could not
  // reach the buttons.
  rerender(bar(true));
  expect(stops()).toEqual(['글꼴', '크기']);
  screen.getByRole('combobox').focus();
  expect(press('End')).toEqual(['크기', '색']);
  screen.getByRole('textbox').focus();
  // An arrow pressed in the text field leaves the stops unchanged, as the field needs it for its
  // caret.
  expect(press('ArrowLeft')).toEqual(['크기', '색']);
});
