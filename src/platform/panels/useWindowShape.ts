import { type PointerEvent, type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { jsonReader, storedValue } from '../settings/storedValue';
import { isPlainObject } from '../values';
import { FLOATING_WINDOW_MARGIN, type PanelPosition, type PanelSize, storePanelPosition } from './panelMemory';
import { useDraggablePanel } from './useDraggablePanel';
import { type PanelResizeHandle, useResizablePanel } from './useResizablePanel';

export interface WindowShape {
  /** Holds the whole rectangle; with `keepsPlaceApart` the size and the place stand under keys of their own. */
  storageKey: string;
  keepsPlaceApart?: boolean;
  minWidth: number;
  minHeight: number;
  width: number;
  height: number;
  /** Where it opens the first time. */
  place?(size: PanelSize): PanelPosition;
}

interface ShapeOptions {
  anchorRect?: DOMRect;
  /** Keeps its place although it has an anchor. */
  stays?: boolean;
}

type Rectangle = Record<'x' | 'y' | 'w' | 'h', number>;

const MARGINS = 2 * FLOATING_WINDOW_MARGIN;
const FROM_ANCHOR = 8;

const storedRectangle = (key: string) =>
  storedValue<Rectangle | null>({
    key,
    read: jsonReader((value) =>
      isPlainObject(value) && [value.x, value.y, value.w, value.h].every(Number.isFinite)
        ? (value as Rectangle)
        : undefined,
    ),
    write: JSON.stringify,
    fallback: null,
  });

/** Below the anchor, or where there is room for it: what was pressed stays in sight. */
function besideAnchor({ left, right, top, bottom }: DOMRect, { width, height }: PanelSize): PanelPosition {
  const below = { x: left, y: bottom + FROM_ANCHOR };
  if (below.y + height + FLOATING_WINDOW_MARGIN <= innerHeight) return below;
  const above = top - FROM_ANCHOR - height;
  if (above >= FLOATING_WINDOW_MARGIN) return { x: left, y: above };
  const before = left - FROM_ANCHOR - width;
  return { x: before >= FLOATING_WINDOW_MARGIN ? before : right + FROM_ANCHOR, y: below.y };
}

/** Moves, resizes and remembers a window. With an anchor it stands beside that, unless it `stays`. */
export function useWindowShape(
  frame: RefObject<HTMLElement | null>,
  shape: WindowShape,
  { anchorRect, stays = false }: ShapeOptions = {},
) {
  const { storageKey, keepsPlaceApart = false } = shape;
  const stored = storedRectangle(storageKey);
  const positionKey = keepsPlaceApart ? `${storageKey}_pos` : null;
  const [last] = useState(() => (keepsPlaceApart ? null : stored.get()));
  /** While the left or the top edge is dragged, the opposite one stays. */
  const fixed = useRef<{ right?: number; bottom?: number }>({});

  function onInteractionEnd() {
    const wasPinned = fixed.current.right !== undefined || fixed.current.bottom !== undefined;
    fixed.current = {};
    if (positionKey) {
      if (wasPinned) storePanelPosition(positionKey, dragging.getResolvedPosition());
      return;
    }
    // After a key the new size isn't drawn yet.
    requestAnimationFrame(() => {
      const { x = 0, y = 0, width: w, height: h = 0 } = frame.current?.getBoundingClientRect() ?? {};
      if (w) stored.set({ x, y, w, h });
    });
  }
  const resizing = useResizablePanel({
    storageKey: keepsPlaceApart ? `${storageKey}_size` : null,
    defaultWidth: last?.w ?? shape.width,
    defaultHeight: last?.h ?? shape.height,
    minWidth: shape.minWidth,
    minHeight: shape.minHeight,
    maxHeight: () => innerHeight - MARGINS,
    onInteractionEnd,
  });
  const { size } = resizing;

  // Reckoned once, so that a window that was never moved doesn't slide away under the handle that resizes it.
  const [firstPlace, setFirstPlace] = useState(() => shape.place?.(size));
  const dragging = useDraggablePanel(frame, positionKey, keepsPlaceApart && firstPlace ? () => firstPlace : null, {
    panelSize: size,
    onInteractionEnd,
  });
  const placeAgain = useEffectEvent(() => {
    if (keepsPlaceApart) setFirstPlace(shape.place?.(resizing.getSize()));
  });
  useEffect(() => {
    const listener = () => placeAgain();
    window.addEventListener('resize', listener);
    return () => window.removeEventListener('resize', listener);
  }, []);

  const place = useEffectEvent((anchor?: DOMRect) => {
    const position = anchor ? besideAnchor(anchor, size) : (last ?? firstPlace);
    if (position && !stays && !keepsPlaceApart) dragging.setPanelPosition(position);
  });
  useLayoutEffect(() => place(anchorRect), [anchorRect]);

  const keepFixedEdges = useEffectEvent(({ width, height }: PanelSize) => {
    const { right, bottom } = fixed.current;
    if (right === undefined && bottom === undefined) return;
    const { x, y } = dragging.getResolvedPosition();
    dragging.setPanelPosition({
      x: right === undefined ? x : right - width,
      y: bottom === undefined ? y : bottom - height,
    });
  });
  useLayoutEffect(() => keepFixedEdges(size), [size]);

  return {
    style: { ...resizing.panelSizeStyle, ...dragging.panelStyle },
    dragging,
    handles: {
      onResizeKeyDown: resizing.onResizeKeyDown,
      onResizePointerDown(handle: PanelResizeHandle, event: PointerEvent) {
        const { x, y } = dragging.getResolvedPosition();
        fixed.current = {
          right: handle.includes('w') ? x + size.width : undefined,
          bottom: handle.startsWith('n') ? y + size.height : undefined,
        };
        resizing.onResizePointerDown(handle, event);
      },
    },
  };
}
