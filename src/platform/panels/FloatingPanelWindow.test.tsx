import { act, fireEvent, render, screen } from '@testing-library/react';
import { type ComponentProps, useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../language/ui';
import { fakePage } from '../testing';
import { FloatingPanelWindow } from './FloatingPanelWindow';
import { useWindowShape } from './useWindowShape';

const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null');

function show(props: Partial<ComponentProps<typeof FloatingPanelWindow>> = {}) {
  const onClose = vi.fn();
  render(
    <FloatingPanelWindow open title="창" storageKey="w" modeless onClose={onClose} {...props}>
      {props.children ?? <textarea />}
    </FloatingPanelWindow>,
    { wrapper: I18nProvider },
  );
  return onClose;
}
const place = (name = '창') => {
  const { left, top, width, height } = screen.getByRole('dialog', { name }).style;
  return [left, top, width, height].map((length) => Number.parseFloat(length));
};
function drag(handle: string, dx: number, dy: number) {
  const grip = document.querySelector(`.panel-resize-handle--${handle}`) as Element;
  grip.setPointerCapture = () => {};
  fireEvent.pointerDown(grip, { button: 0, clientX: 500, clientY: 400 });
  fireEvent.pointerMove(window, { clientX: 500 + dx, clientY: 400 + dy });
  fireEvent.pointerUp(window);
}

test('opens in the middle until it is moved, and follows the size of the page', () => {
  fakePage({ width: 1280, height: 800 });
  show({ align: 'center' });
  expect(place()).toEqual([280, 140, 720, 520]);
  act(() => fakePage({ width: 500 }));
  expect(place()).toEqual([8, 140, 484, 520]);
  act(() => fakePage({ width: 1000 }));
  expect(place()).toEqual([140, 140, 720, 520]);
  // A window that was never moved stays put while its right edge is dragged.
  drag('e', -100, 0);
  expect(place()).toEqual([140, 140, 620, 520]);
  expect([stored('w_size'), stored('w_pos')]).toEqual([{ width: 620, height: 520 }, null]);
});

test('keeps the opposite edge in place at the left and at the top', () => {
  fakePage({ width: 1280, height: 800 });
  show({ align: 'center' });
  drag('nw', -100, -60);
  expect(place()).toEqual([180, 80, 820, 580]);
  expect(stored('w_pos')).toEqual({ x: 180, y: 80 });
});

test('never gets larger than the page, and can keep its shape as one rectangle', () => {
  fakePage({ width: 390, height: 700 });
  localStorage.setItem('w', '{"x":900,"y":20,"w":900,"h":900}');
  show({ keepsRectangle: true, minWidth: 480 });
  expect(place()).toEqual([8, 8, 374, 684]);
});

function Explanation({ word }: { word: DOMRect }) {
  const frame = useRef<HTMLDivElement>(null);
  const shape = { storageKey: 'e', minWidth: 100, minHeight: 100, width: 400, height: 400 };
  const { style } = useWindowShape(frame, shape, { anchorRect: word });
  return <div ref={frame} role="dialog" aria-label="창" style={style} />;
}

test.each([
  ['below', 100, [600, 128]],
  ['above', 700, [600, 292]],
  ['beside', 390, [192, 392]],
])('leaves the word in sight that it explains: %s', (_, top, expected) => {
  fakePage({ width: 1280, height: 800 });
  render(<Explanation word={new DOMRect(600, top, 80, 20)} />);
  expect(place().slice(0, 2)).toEqual(expected);
});

test('Escape closes the topmost window alone, and never while a syllable is composed', () => {
  const first = show({ title: '첫째' });
  const second = show({ title: '둘째', storageKey: 'v' });
  fireEvent.keyDown(document.body, { key: 'Escape', isComposing: true });
  expect(second).not.toHaveBeenCalled();
  fireEvent.pointerDown(screen.getByRole('dialog', { name: '첫째' }));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
});

test('gives the focus back to what opened it, but takes none from the page', () => {
  const page = (isOpen: boolean) => (
    <I18nProvider>
      <button type="button">열기</button>
      <input />
      <FloatingPanelWindow open={isOpen} title="창" storageKey="w" modeless onClose={() => {}}>
        <textarea />
      </FloatingPanelWindow>
    </I18nProvider>
  );
  const { rerender } = render(page(false));
  const opener = screen.getByRole('button', { name: '열기' });
  opener.focus();
  rerender(page(true));
  const [typed, inside] = screen.getAllByRole('textbox');
  inside?.focus();
  rerender(page(false));
  expect(document.activeElement).toBe(opener);
  rerender(page(true));
  typed?.focus();
  rerender(page(false));
  expect(document.activeElement).toBe(typed);
});

test('a press beside a modal window closes it, a drag that ends there does not', () => {
  const onClose = show({ modeless: false });
  const backdrop = document.querySelector('.hvi-backdrop') as Element;
  fireEvent.click(backdrop);
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop);
  expect(onClose).toHaveBeenCalledOnce();
});
