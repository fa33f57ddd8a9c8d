import { type PointerEvent, type RefObject, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  isPlainObject,
  jsonReader,
  type PanelPosition,
  type PanelResizeHandle,
  storedValue,
  useDraggablePanel,
  useResizablePanel,
} from '../../platform';

export interface WindowShape {
  storageKey: string;
  minWidth: number;
  minHeight: number;
  width: number;
  height: number;
  /** Where it opens the first time. */
  place?(): PanelPosition;
}

type Rectangle = Record<'x' | 'y' | 'w' | 'h', number>;

const MARGINS = 16;
const BELOW_ANCHOR = 8;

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

/** Moves, resizes and remembers a window as one rectangle. With an anchor it stands below that, unless it `stays`. */
export function useWindowShape(
  frame: RefObject<HTMLElement | null>,
  shape: WindowShape,
  { anchorRect, stays }: { anchorRect?: DOMRect; stays: boolean },
) {
  const stored = storedRectangle(shape.storageKey);
  const [last] = useState(stored.get);
  /** While the left edge is dragged. */
  const rightEdge = useRef<number | null>(null);

  function onInteractionEnd() {
    rightEdge.current = null;
    // After a key the new size isn't drawn yet.
    requestAnimationFrame(() => {
      const { x = 0, y = 0, width: w, height: h = 0 } = frame.current?.getBoundingClientRect() ?? {};
      if (w) stored.set({ x, y, w, h });
    });
  }
  const resizing = useResizablePanel({
    defaultWidth: last?.w ?? shape.width,
    defaultHeight: last?.h ?? shape.height,
    minWidth: shape.minWidth,
    minHeight: shape.minHeight,
    maxHeight: () => innerHeight - MARGINS,
    onInteractionEnd,
  });
  const dragging = useDraggablePanel(frame, null, null, { panelSize: resizing.size, onInteractionEnd });

  const place = useEffectEvent((anchor?: DOMRect) => {
    const position = anchor ? { x: anchor.left, y: anchor.bottom + BELOW_ANCHOR } : (last ?? shape.place?.());
    if (position && !stays) dragging.setPanelPosition(position);
  });
  useLayoutEffect(() => place(anchorRect), [anchorRect]);

  const keepRightEdge = useEffectEvent((width: number) => {
    if (rightEdge.current !== null)
      dragging.setPanelPosition({ ...dragging.getResolvedPosition(), x: rightEdge.current - width });
  });
  useLayoutEffect(() => keepRightEdge(resizing.size.width), [resizing.size.width]);

  return {
    style: { ...resizing.panelSizeStyle, ...dragging.panelStyle },
    dragging,
    handles: {
      onResizeKeyDown: resizing.onResizeKeyDown,
      onResizePointerDown(handle: PanelResizeHandle, event: PointerEvent) {
        if (handle.includes('w')) rightEdge.current = dragging.getResolvedPosition().x + resizing.size.width;
        resizing.onResizePointerDown(handle, event);
      },
    },
  };
}
