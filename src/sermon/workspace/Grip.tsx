/*
 * Turns pointer drags and key presses on a separator line into sizes between `min` and `max`,
 * while the parent owns the size: it hears of it through `onChange` and hands it back as `value`.
 */
import { type KeyboardEvent, type PointerEvent, useRef } from 'react';

interface GripProps {
  className: string;
  label: string;
  /** The direction in which it moves. */
  axis: 'x' | 'y';
  value: number;
  min: number;
  max: number;
  /** The size that is on the screen now, where that may differ from `value`. */
  measure?(): number | undefined;
  onChange(size: number): void;
}

/** A divider that is dragged, or moved with the arrow keys. */
export function Grip({ className, label, axis, value, min, max, measure, onChange }: GripProps) {
  // Size minus pointer position at the press, null when nothing is dragged. A size of 300 grabbed
  // at 280 gives 20, so a move to 310 asks for 330.
  const offset = useRef<number | null>(null);
  const set = (size: number) => onChange(Math.round(Math.min(max, Math.max(min, size))));
  const pointerAt = (event: PointerEvent) => (axis === 'x' ? event.clientX : event.clientY);

  function onKeyDown(event: KeyboardEvent) {
    const [size, step] = [measure?.() ?? value, event.shiftKey ? 48 : 16];
    const [less, more] = axis === 'x' ? ['ArrowLeft', 'ArrowRight'] : ['ArrowUp', 'ArrowDown'];
    const wanted = { [less]: size - step, [more]: size + step, Home: min, End: max }[event.key];
    // Other keys, Tab among them, keep their usual effect.
    if (wanted === undefined) return;
    event.preventDefault();
    set(wanted);
  }

  function onPointerDown(event: PointerEvent) {
    if (event.button) return;
    event.preventDefault();
    // Capture keeps the moves coming once the pointer has left the thin line; losing it ends the
    // drag.
    event.currentTarget.setPointerCapture(event.pointerId);
    offset.current = (measure?.() ?? value) - pointerAt(event);
  }

  return (
    <hr
      {...{ className, onKeyDown, onPointerDown }}
      tabIndex={0}
      title={label}
      aria-label={label}
      aria-orientation={axis === 'x' ? 'vertical' : 'horizontal'}
      aria-valuenow={value}
      aria-valuemin={min}
      aria-valuemax={max}
      onPointerMove={(event) => offset.current !== null && set(offset.current + pointerAt(event))}
      onLostPointerCapture={() => {
        offset.current = null;
      }}
    />
  );
}
