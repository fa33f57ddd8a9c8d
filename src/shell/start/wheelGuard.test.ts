import { expect, test } from 'vitest';
import { keepNumbersFromWheel } from './wheelGuard';

test.each([
  ['number', false],
  ['text', true],
])('the wheel over a focused %s field leaves it the focus: %s', (type, keepsFocus) => {
  keepNumbersFromWheel();
  const field = document.body.appendChild(Object.assign(document.createElement('input'), { type }));
  field.focus();
  field.dispatchEvent(new WheelEvent('wheel', { bubbles: true }));
  expect(document.activeElement === field).toBe(keepsFocus);
  field.remove();
});
