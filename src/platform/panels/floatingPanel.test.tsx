import { act, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { fakePage } from '../testing';
import { PanelResizeHandles } from './PanelResizeHandles';
import { useDraggablePanel } from './useDraggablePanel';
import { useResizablePanel } from './useResizablePanel';

const POSITION = 'test_pos';
const SIZE = 'test_size';
const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null');

function Panel({ onInteractionEnd }: { onInteractionEnd?(): void }) {
  const ref = useRef<HTMLDivElement>(null);
  const { size, panelSizeStyle, onResizePointerDown, onResizeKeyDown } = useResizablePanel({
    storageKey: SIZE,
    defaultWidth: 400,
    defaultHeight: 300,
    minWidth: 320,
    minHeight: 200,
    onInteractionEnd,
  });
  const { panelStyle, onDragHandleMouseDown, onDragHandleKeyDown, resetPosition } = useDraggablePanel(
    ref,
    POSITION,
    () => ({ x: 100, y: 100 }),
    { panelSize: size, onInteractionEnd },
  );
  return (
    <div ref={ref} data-testid="panel" style={{ ...panelStyle, ...panelSizeStyle }}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a handle for the mouse and the arrow keys */}
      <header tabIndex={0} onMouseDown={onDragHandleMouseDown} onKeyDown={onDragHandleKeyDown}>
        head
        <button type="button" onClick={resetPosition}>
          reset
        </button>
      </header>
      <PanelResizeHandles {...{ onResizePointerDown, onResizeKeyDown }} title="Resize" />
    </div>
  );
}

const place = () => {
  const { left, top, width, height } = screen.getByTestId('panel').style;
  return [left, top, width, height].map((length) => Number.parseFloat(length));
};

function resize(handle: string, dx: number, dy: number) {
  const grip = document.querySelector(`.panel-resize-handle--${handle}`) as Element;
  grip.setPointerCapture = () => {};
  fireEvent.pointerDown(grip, { button: 0, clientX: 500, clientY: 500 });
  fireEvent.pointerMove(window, { clientX: 500 + dx, clientY: 500 + dy });
  fireEvent.pointerUp(window);
}

test('drags by its head, stays in the window and remembers its place', () => {
  fakePage({ width: 1280, height: 800 });
  const ended = vi.fn();
  render(<Panel onInteractionEnd={ended} />);
  expect(place()).toEqual([100, 100, 400, 300]);
  fireEvent.mouseDown(screen.getByText('head'), { button: 0, clientX: 150, clientY: 110 });
  fireEvent.mouseMove(window, { clientX: 200, clientY: 130 });
  expect(place()).toEqual([150, 120, 400, 300]);
  expect(document.body.className).toBe('panel-drag-active');
  fireEvent.mouseMove(window, { clientX: -900, clientY: 9000 });
  fireEvent.mouseUp(window);
  expect(place()).toEqual([8, 492, 400, 300]);
  expect(stored(POSITION)).toEqual({ x: 8, y: 492 });
  expect([ended.mock.calls.length, document.body.className]).toEqual([1, '']);

  // Let go: the panel no longer follows.
  fireEvent.mouseMove(window, { clientX: 500, clientY: 500 });
  expect(place()).toEqual([8, 492, 400, 300]);
  fireEvent.click(screen.getByText('reset'));
  expect([place(), stored(POSITION)]).toEqual([[100, 100, 400, 300], null]);
});

test('a panel that was never moved stays in a window that shrinks', () => {
  fakePage({ width: 1280, height: 800 });
  render(<Panel />);
  act(() => fakePage({ width: 440, height: 360 }));
  expect(place()).toEqual([32, 52, 400, 300]);
  act(() => fakePage({ width: 1280, height: 800 }));
  expect(place()).toEqual([100, 100, 400, 300]);
});

test('a press on a button in the head is no drag', () => {
  render(<Panel />);
  fireEvent.mouseDown(screen.getByText('reset'), { button: 0, clientX: 0, clientY: 0 });
  fireEvent.mouseMove(window, { clientX: 50, clientY: 50 });
  expect(place()).toEqual([100, 100, 400, 300]);
});

test('comes back into the window, also when that shrinks, and returns to its place when that grows again', () => {
  fakePage({ width: 1280, height: 800 });
  localStorage.setItem(POSITION, '{"x":5000,"y":10}');
  render(<Panel />);
  expect(place()).toEqual([872, 10, 400, 300]);
  act(() => fakePage({ width: 700 }));
  expect(place()).toEqual([292, 10, 400, 300]);
  act(() => fakePage({ width: 1280 }));
  expect(place()).toEqual([872, 10, 400, 300]);
});

test('ignores a damaged place', () => {
  localStorage.setItem(POSITION, '{"x":"10","y":20}');
  localStorage.setItem(SIZE, '{"width":500}');
  render(<Panel />);
  expect(place()).toEqual([100, 100, 500, 300]);
});

test('resizes from every side within its limits and remembers its size', () => {
  fakePage({ width: 1280, height: 800 });
  render(<Panel />);
  resize('se', 50, 20);
  expect(place().slice(2)).toEqual([450, 320]);
  resize('nw', 10, -30);
  expect(place().slice(2)).toEqual([440, 350]);
  resize('e', -1000, 500);
  expect(place().slice(2)).toEqual([320, 350]);
  expect(stored(SIZE)).toEqual({ width: 320, height: 350 });
  // The least width gives way to a narrower window, and comes back with a wider one.
  act(() => fakePage({ width: 300, height: 260 }));
  expect(place().slice(2)).toEqual([284, 212]);
  act(() => fakePage({ width: 1280, height: 800 }));
  expect(place().slice(2)).toEqual([320, 350]);
});

test('the arrow keys move and resize a panel too', () => {
  fakePage({ width: 1280, height: 800 });
  render(<Panel />);
  fireEvent.keyDown(screen.getByText('head'), { key: 'ArrowDown' });
  fireEvent.keyDown(screen.getByText('reset'), { key: 'ArrowDown' });
  fireEvent.keyDown(screen.getByRole('button', { name: 'Resize' }), { key: 'ArrowLeft' });
  expect(place()).toEqual([100, 124, 376, 300]);
  expect([stored(POSITION), stored(SIZE)]).toEqual([
    { x: 100, y: 124 },
    { width: 376, height: 300 },
  ]);
});
