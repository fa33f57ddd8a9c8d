import { type MouseEvent as PressEvent, useEffect, useRef, useState } from 'react';

const CONTROLS = 'button, input, textarea, select, a, label, [data-no-marquee]';
const DRAG_FROM_PIXELS = 4;

export const isOnControl = ({ target }: PressEvent): boolean =>
  target instanceof Element && target.closest(CONTROLS) !== null;

function idsTouching(container: Element, area: DOMRect): string[] {
  return [...container.querySelectorAll<HTMLElement>('[data-selectable-id]')].flatMap((element) => {
    const box = element.getBoundingClientRect();
    const isApart = box.right < area.left || box.left > area.right || box.bottom < area.top || box.top > area.bottom;
    return isApart ? [] : (element.dataset.selectableId ?? []);
  });
}

/** A selection among ids: by clicks, by ranges, and by a rectangle over the elements with `data-selectable-id`. */
export function useMarqueeSelection(ids: readonly string[]) {
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const [marqueeRect, setMarqueeRect] = useState<{ left: number; top: number; width: number; height: number } | null>(
    null,
  );
  const anchor = useRef('');
  const drag = useRef<AbortController | null>(null);
  /** For the owner, who ignores the click that ends a drag. */
  const didDragRef = useRef(false);
  useEffect(() => () => drag.current?.abort(), []);
  const selectedIds = new Set(chosen.filter((id) => ids.includes(id)));
  if (selectedIds.size < new Set(chosen).size) setChosen([...selectedIds]);
  const select = (added: readonly string[]) => setChosen([...selectedIds, ...added]);

  return {
    selectedIds,
    marqueeRect,
    didDragRef,
    select,
    toggleOne(id: string, { shift = false } = {}) {
      const [from, to] = [ids.indexOf(anchor.current), ids.indexOf(id)];
      anchor.current = id;
      if (shift && from >= 0 && to >= 0) select(ids.slice(Math.min(from, to), Math.max(from, to) + 1));
      else if (selectedIds.has(id)) setChosen(chosen.filter((each) => each !== id));
      else select([id]);
    },
    clearSelection() {
      anchor.current = '';
      setChosen([]);
    },
    onContainerMouseDown(press: PressEvent) {
      if (press.button !== 0 || isOnControl(press)) return;
      const { currentTarget: container, clientX: x, clientY: y } = press;
      const base = press.shiftKey || press.metaKey || press.ctrlKey ? [...selectedIds] : [];
      didDragRef.current = false;
      drag.current?.abort();
      drag.current = new AbortController();
      const move = ({ clientX, clientY }: MouseEvent) => {
        didDragRef.current ||= Math.hypot(clientX - x, clientY - y) >= DRAG_FROM_PIXELS;
        if (!didDragRef.current) return;
        const area = new DOMRect(
          Math.min(x, clientX),
          Math.min(y, clientY),
          Math.abs(clientX - x),
          Math.abs(clientY - y),
        );
        const { left, top } = container.getBoundingClientRect();
        setMarqueeRect({ left: area.left - left, top: area.top - top, width: area.width, height: area.height });
        setChosen([...base, ...idsTouching(container, area)]);
      };
      const release = () => {
        drag.current?.abort();
        setMarqueeRect(null);
      };
      window.addEventListener('mousemove', move, { signal: drag.current.signal });
      window.addEventListener('mouseup', release, { signal: drag.current.signal });
    },
  };
}
