import { type ReactNode, useEffect, useRef, useState } from 'react';

const OVERSCAN = 5;

interface WindowedListProps<Item> {
  items: readonly Item[];
  rowHeight: number;
  children(item: Item): ReactNode;
}

/** Builds only the rows in sight. */
export function WindowedList<Item>({ items, rowHeight, children }: WindowedListProps<Item>) {
  const box = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState(480);
  const [topRow, setTopRow] = useState(0);
  useEffect(() => {
    const sizes = new ResizeObserver(([entry]) => setHeight(entry?.contentRect.height || 480));
    if (box.current) sizes.observe(box.current);
    return () => sizes.disconnect();
  }, []);
  const first = Math.max(0, Math.min(topRow, items.length) - OVERSCAN);
  return (
    <div
      ref={box}
      className="hv-windowed kv-scroll"
      onScroll={({ currentTarget }) => setTopRow(Math.floor(currentTarget.scrollTop / rowHeight))}
    >
      <ol
        style={{ blockSize: items.length * rowHeight, paddingBlockStart: first * rowHeight, gridAutoRows: rowHeight }}
      >
        {items.slice(first, first + Math.ceil(height / rowHeight) + 2 * OVERSCAN).map((item) => children(item))}
      </ol>
    </div>
  );
}
