import { type ReactNode, useEffect, useRef, useState } from 'react';

const OVERSCAN = 5;

interface WindowedListProps<Item> {
  items: readonly Item[];
  /** In pixels with text of the normal size. */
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
  const rows = (count: number) => `${(count * rowHeight) / 16}rem`;
  return (
    <div
      ref={box}
      className="hv-windowed kv-scroll"
      onScroll={({ currentTarget: { scrollTop, scrollHeight } }) =>
        setTopRow(Math.floor((scrollTop / scrollHeight) * items.length))
      }
    >
      <ol style={{ blockSize: rows(items.length), paddingBlockStart: rows(first), gridAutoRows: rows(1) }}>
        {items.slice(first, first + Math.ceil(height / rowHeight) + 2 * OVERSCAN).map((item) => children(item))}
      </ol>
    </div>
  );
}
