import {
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useLatest } from '../widgets/useLatest';
import { followPointer } from './followPointer';
import { arrowTravel } from './panelKeys';
import { type PanelKey, type PanelSize, readStoredPanelSize, storePanelSize } from './panelMemory';

/** The edge or corner that is dragged, by compass. */
export type PanelResizeHandle = 'n' | 's' | 'e' | 'w' | 'nw' | 'ne' | 'sw' | 'se';

const PANEL_RESIZE_CURSORS: Readonly<Record<PanelResizeHandle, string>> = {
  e: 'var(--cursor-ew-resize-dark)',
  w: 'var(--cursor-ew-resize-dark)',
  n: 'var(--cursor-ns-resize-dark)',
  s: 'var(--cursor-ns-resize-dark)',
  se: 'var(--cursor-nwse-resize-dark)',
  nw: 'var(--cursor-nwse-resize-dark)',
  sw: 'var(--cursor-nesw-resize-dark)',
  ne: 'var(--cursor-nesw-resize-dark)',
};

interface ResizableOptions {
  storageKey?: PanelKey;
  defaultWidth: number;
  defaultHeight: number;
  minWidth: number;
  minHeight: number;
  maxWidth?(): number;
  maxHeight?(): number;
  onInteractionEnd?(): void;
  /** For panels that keep the opposite edge in place while a left or top handle is dragged. */
  onResizeMove?(move: PanelSize & { clientX: number; clientY: number; handle: PanelResizeHandle }): void;
  suppressBodyCursor?: boolean;
}

const clampLength = (length: number, least: number, most: number) => Math.min(Math.max(length, least), most);

const clampSize = ({ width, height }: PanelSize, limits: ResizableOptions): PanelSize => ({
  width: clampLength(width, limits.minWidth, limits.maxWidth?.() ?? innerWidth - 16),
  height: clampLength(height, limits.minHeight, limits.maxHeight?.() ?? innerHeight - 48),
});

/** How much longer a side gets when the pointer travels towards one of its two ends. */
const growth = (handle: string, end: string, start: string, travel: number) =>
  handle.includes(end) ? travel : handle.includes(start) ? -travel : 0;

/** Lets the user resize a panel by its edges and remembers its size. */
export function useResizablePanel(options: ResizableOptions) {
  const { storageKey, defaultWidth, defaultHeight, minWidth, minHeight } = options;
  const [standard] = useState(() => readStoredPanelSize(storageKey, { width: defaultWidth, height: defaultHeight }));
  const [size, setSize] = useState(() => clampSize(standard, options));
  const latest = useLatest({ ...options, size });
  /** The size that was chosen. A window that is small for a while only squeezes the panel. */
  const chosen = useRef(standard);

  const show = useCallback(
    (wanted: PanelSize): PanelSize => {
      const { size: before } = latest.current;
      const next = clampSize(wanted, latest.current);
      if (next.width === before.width && next.height === before.height) return before;
      latest.current.size = next;
      setSize(next);
      return next;
    },
    [latest],
  );
  const resizeTo = (wanted: PanelSize): PanelSize => {
    chosen.current = show(wanted);
    return chosen.current;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: other limits may not allow the present size
  useEffect(() => {
    const keepInLimits = () => void show(chosen.current);
    keepInLimits();
    window.addEventListener('resize', keepInLimits);
    return () => window.removeEventListener('resize', keepInLimits);
  }, [minWidth, minHeight, show]);

  const stopResizing = useRef(() => {});
  useEffect(() => () => stopResizing.current(), []);

  const finish = () => {
    storePanelSize(latest.current.storageKey, latest.current.size);
    latest.current.onInteractionEnd?.();
  };
  const onResizePointerDown = (handle: PanelResizeHandle, event: PointerEvent) => {
    if (event.button !== 0) return;
    event.preventDefault();
    event.stopPropagation();
    event.currentTarget.setPointerCapture(event.pointerId);
    const { width, height } = latest.current.size;
    const start = { x: event.clientX, y: event.clientY };
    stopResizing.current = followPointer('pointer', {
      cursor: options.suppressBodyCursor ? undefined : PANEL_RESIZE_CURSORS[handle],
      move: ({ clientX, clientY }) => {
        const next = resizeTo({
          width: width + growth(handle, 'e', 'w', clientX - start.x),
          height: height + growth(handle, 's', 'n', clientY - start.y),
        });
        latest.current.onResizeMove?.({ clientX, clientY, ...next, handle });
      },
      end: finish,
    });
  };
  const onResizeKeyDown = (event: KeyboardEvent) => {
    const travel = arrowTravel(event);
    if (!travel) return;
    const { width, height } = latest.current.size;
    resizeTo({ width: width + travel.x, height: height + travel.y });
    finish();
  };

  const panelSizeStyle: CSSProperties = { ...size, boxSizing: 'border-box' };
  /** Also right after a change that isn't drawn yet. */
  const getSize = () => latest.current.size;
  return { panelSizeStyle, onResizePointerDown, onResizeKeyDown, size, getSize };
}
