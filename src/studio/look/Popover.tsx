/*
 * Provides a popup placed at a point or under a button, and a menu built on it. Popover shows
 * itself on mounting, takes the focus, and calls onClose on Escape or when a press or the focus
 * lands elsewhere; the parent must then stop rendering it. On unmounting it gives the focus back
 * to the opener if the focus was still inside. Movable popups share one stored position, which
 * PopupDragHandle writes and place reads.
 */
import { GripHorizontal, type LucideIcon } from 'lucide-react';
import {
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  type RefObject,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { Point } from '../../deck';
import { studioTexts } from '../../i18n';
import { classNames, moveWithArrows, useTexts } from '../../platform';
import { Tool } from '../controls';
import { placePopupAt, popupPosition } from './popupPosition';

/**
 * Unit steps; a key that is not listed gives undefined and is left alone.
 */
const ARROWS: Partial<Record<string, [number, number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

function PopupDragHandle({ popup, onReset }: { popup: RefObject<HTMLElement | null>; onReset(): void }) {
  const w = useTexts(studioTexts);
  // A position stored by an earlier drag counts too, so the reset button is there from the start.
  const [moved, setMoved] = useState(() => !!popupPosition.get());
  // Stores what placePopupAt returns, not the position asked for.
  function moveBy(dx: number, dy: number) {
    const { x, y } = popup.current!.getBoundingClientRect();
    popupPosition.set(placePopupAt(popup.current!, { x: x + dx, y: y + dy }));
    setMoved(true);
  }
  // The stored position must go first, because onReset places the popup again and would otherwise
  // read it back.
  function reset() {
    popupPosition.remove();
    setMoved(false);
    onReset();
  }
  // Where inside the popup the pointer was when the drag began.
  const grip = useRef<Point>({ x: 0, y: 0 });
  const offsetOf = ({ clientX, clientY }: PointerEvent) => {
    const { x, y } = popup.current!.getBoundingClientRect();
    return { x: clientX - x, y: clientY - y };
  };
  return (
    <div className="hv-line">
      <button
        type="button"
        className="hv-pw-grip"
        aria-label={w.popDragLabel}
        title={w.popDragLabel}
        onDoubleClick={reset}
        onPointerDown={(event) => {
          grip.current = offsetOf(event);
          // Capture keeps the moves coming when the pointer leaves the grip, and it marks a drag
          // as running. The browser releases it when the button goes up, so no handler is needed
          // to end the drag.
          if (event.button === 0) event.currentTarget.setPointerCapture(event.pointerId);
        }}
        onPointerMove={(event) => {
          const { x, y } = offsetOf(event);
          // Pressed at offset 10 and now at 40, the popup moves by 30, which brings the offset
          // back to 10.
          if (event.currentTarget.hasPointerCapture(event.pointerId)) moveBy(x - grip.current.x, y - grip.current.y);
        }}
        onKeyDown={(event) => {
          // 16 pixels per key press, or 48 with Shift.
          const [direction, step] = [ARROWS[event.key], event.shiftKey ? 48 : 16];
          if (!direction) return;
          // Keeps the arrow keys from scrolling the page as well.
          event.preventDefault();
          moveBy(direction[0] * step, direction[1] * step);
        }}
      >
        <GripHorizontal size={16} aria-hidden />
      </button>
      {moved && <Tool onClick={reset}>{w.popReset}</Tool>}
    </div>
  );
}

interface PopoverProps {
  label: string;
  /** A place in the window, or the button that it belongs to. */
  at: Point | RefObject<HTMLElement | null>;
  /** The user can drag it off what it covers. */
  movable?: boolean;
  testId?: string;
  onClose(): void;
  children: ReactNode;
}

const focusOn = (opener: Element | null) => opener instanceof HTMLElement && opener.focus({ preventScroll: true });

/** Until a press elsewhere, Escape, or Tab out of it. */
export function Popover({ label, at, movable, testId, onClose, children }: PopoverProps) {
  const popup = useRef<HTMLDivElement>(null);
  // Read during the first render, before the layout effect moves the focus into the popup.
  const [opener] = useState(() => document.activeElement);
  // The anchor button counts as part of the popup, so that its own click can toggle it. With a
  // plain point there is just the popup.
  const isOwn = (target: unknown) =>
    target instanceof Node && (popup.current?.contains(target) || ('current' in at && at.current?.contains(target)));
  function place() {
    // The 4 taken off here cancels the gap added below: a point at y 100 stays at 100, while a
    // button ending at 40 puts the popup at 44.
    const button = 'current' in at ? at.current!.getBoundingClientRect() : { ...at, bottom: at.y - 4 };
    placePopupAt(popup.current!, (movable && popupPosition.get()) || { x: button.x, y: button.bottom + 4 });
  }
  // Effect events see the latest props, so the effect need not run again, and move the focus
  // again, whenever the parent renders.
  const onPlace = useEffectEvent(place);
  const onElsewhere = useEffectEvent(({ target }: Event) => isOwn(target) || onClose());
  useLayoutEffect(() => {
    const shown = popup.current!;
    // Has to come before placing, since a popover that is not shown has no size to measure. The
    // optional call copes with an environment that lacks the method.
    shown.showPopover?.();
    onPlace();
    // A menu starts on its first enabled item; other content leaves the focus on the popup itself,
    // which tabIndex -1 makes focusable.
    (shown.querySelector<HTMLElement>('[role="menuitem"]:enabled') ?? shown).focus({ preventScroll: true });
    // Passed as the listener options: its signal property is what addEventListener reads, so one
    // abort removes all the listeners.
    const listeners = new AbortController();
    // Content can grow or shrink while open, for example when a list is filtered.
    const sizes = new ResizeObserver(() => onPlace());
    sizes.observe(shown);
    window.addEventListener('resize', () => onPlace(), listeners);
    for (const type of ['pointerdown', 'focusin'])
      document.addEventListener(type, (event) => onElsewhere(event), listeners);
    return () => {
      listeners.abort();
      sizes.disconnect();
      // A focus that has already gone elsewhere, say through a press on another field, is left
      // there.
      if (shown.contains(document.activeElement)) focusOn(opener);
      // The list that a menu reorders takes the focus from the button that it moves.
      if (document.activeElement === opener)
        queueMicrotask(() => document.activeElement === document.body && focusOn(opener));
    };
  }, [opener]);
  // A manual popover is not closed by the browser, so Escape is handled here.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    onClose();
  }
  return (
    <div
      ref={popup}
      popover="manual"
      className="hv-pw-popover"
      role="dialog"
      aria-label={label}
      tabIndex={-1}
      data-testid={testId}
      onKeyDown={onKeyDown}
    >
      {movable && <PopupDragHandle popup={popup} onReset={place} />}
      {children}
    </div>
  );
}

interface Action {
  /**
   * Also the React key, so labels must be unique within a menu.
   */
  label: string;
  icon: LucideIcon;
  run(): unknown;
  title?: string;
  keys?: string;
  testId?: string;
  disabled?: boolean;
  risk?: boolean;
}

export function PopoverMenu({ items, ...popover }: Omit<PopoverProps, 'children'> & { items: readonly Action[] }) {
  // Taken here as well, because the focus has to be back before the popover unmounts.
  const [opener] = useState(() => document.activeElement);
  return (
    <Popover {...popover}>
      <div role="menu" aria-label={popover.label} onKeyDown={moveWithArrows}>
        {items.map(({ label, icon: Icon, run, title, keys, testId, disabled, risk }) => (
          <button
            key={label}
            type="button"
            role="menuitem"
            className={classNames('hv-menu__item', risk && 'hv-risk')}
            title={title}
            data-testid={testId}
            disabled={disabled}
            onClick={() => {
              // First: a dialog that the action opens gives the focus back to where it was.
              focusOn(opener);
              // Closing and running happen in one click, so React can commit the menu's removal
              // together with a reordering by the action. That is the case in which the opener
              // loses the focus.
              popover.onClose();
              run();
            }}
          >
            <Icon size={16} aria-hidden />
            {label}
            {keys && <span className="hv-cap hv-end">{keys}</span>}
          </button>
        ))}
      </div>
    </Popover>
  );
}
