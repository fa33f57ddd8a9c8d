import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import { useLatest } from '../widgets/useLatest';
import { followPointer } from './followPointer';
import { arrowTravel } from './panelKeys';
import {
  clampPanelPosition,
  type PanelKey,
  type PanelPosition,
  type PanelSize,
  readStoredPanelPosition,
  storePanelPosition,
} from './panelMemory';

const FIRST_POSITION: PanelPosition = { x: 8, y: 48 };
const NO_DRAG = 'button, a, input, select, textarea, [data-no-drag]';

/** Where a panel stands that was never moved. */
function standardPlace(place: PanelPosition | undefined, size: PanelSize | undefined): PanelPosition | undefined {
  return place && size ? clampPanelPosition(place, size) : place;
}

const isSamePlace = (a: PanelPosition | null, b: PanelPosition) => a?.x === b.x && a.y === b.y;

interface DraggableOptions {
  /** The size to assume while the panel has none on the screen. */
  panelSize?: PanelSize;
  onInteractionEnd?(): void;
}

/** Lets the user drag a panel by a handle, keeps it inside the window and remembers its place. */
export function useDraggablePanel(
  panel: RefObject<HTMLElement | null>,
  storageKey: PanelKey,
  standardPosition?: (() => PanelPosition) | null,
  options: DraggableOptions = {},
) {
  const [place, setPlace] = useState(() => ({ storageKey, position: readStoredPanelPosition(storageKey) }));
  if (place.storageKey !== storageKey) setPlace({ storageKey, position: readStoredPanelPosition(storageKey) });
  const { position } = place;
  const latest = useLatest({ ...options, position, storageKey, standardPosition });
  /** Where the panel was put. A window that is narrow for a while only pushes it aside. */
  const chosen = useRef({ storageKey, position });
  if (chosen.current.storageKey !== storageKey) chosen.current = { storageKey, position };

  const show = useCallback(
    (wanted: PanelPosition): void => {
      const { panelSize, storageKey: key, position: before } = latest.current;
      const shown = panel.current?.getBoundingClientRect();
      const size = shown?.width && shown.height ? shown : (panelSize ?? { width: 0, height: 0 });
      const next = clampPanelPosition(wanted, size);
      if (isSamePlace(before, next)) return;
      latest.current.position = next;
      setPlace({ storageKey: key, position: next });
    },
    [panel, latest],
  );

  const setPanelPosition = useCallback(
    (wanted: PanelPosition): void => {
      show(wanted);
      chosen.current.position = latest.current.position;
    },
    [show, latest],
  );

  const keepInWindow = useCallback(() => {
    if (chosen.current.position) show(chosen.current.position);
  }, [show]);

  const checked = useRef<unknown[]>([]);
  useLayoutEffect(() => {
    const facts = [panel.current, storageKey, options.panelSize?.width, options.panelSize?.height];
    if (facts.every((fact, i) => fact === checked.current[i])) return;
    checked.current = facts;
    keepInWindow();
  });
  // The standard place depends on the window, too.
  const [, drawAgain] = useReducer((times: number) => times + 1, 0);
  useEffect(() => {
    const listening = new AbortController();
    for (const follow of [keepInWindow, drawAgain]) window.addEventListener('resize', follow, listening);
    return () => listening.abort();
  }, [keepInWindow]);

  const stopDragging = useRef(() => {});
  useEffect(() => () => stopDragging.current(), []);

  const getResolvedPosition = (): PanelPosition => {
    const { position: moved, standardPosition: standard, panelSize } = latest.current;
    return moved ?? standardPlace(standard?.(), panelSize) ?? FIRST_POSITION;
  };

  const finish = () => {
    const { position: last, storageKey: key, onInteractionEnd } = latest.current;
    if (last) storePanelPosition(key, last);
    onInteractionEnd?.();
  };
  const onDragHandleMouseDown = (event: MouseEvent) => {
    const isOnControl = event.target instanceof Element && event.target.closest(NO_DRAG) !== null;
    if (event.button !== 0 || isOnControl || !panel.current) return;
    event.preventDefault();
    const { x, y } = getResolvedPosition();
    const { clientX, clientY } = event;
    stopDragging.current = followPointer(event.type === 'pointerdown' ? 'pointer' : 'mouse', {
      bodyClass: 'panel-drag-active',
      move: (pointer) => setPanelPosition({ x: x + pointer.clientX - clientX, y: y + pointer.clientY - clientY }),
      end: finish,
    });
  };
  const onDragHandleKeyDown = (event: KeyboardEvent) => {
    const travel = arrowTravel(event);
    if (!travel) return;
    const { x, y } = getResolvedPosition();
    setPanelPosition({ x: x + travel.x, y: y + travel.y });
    finish();
  };

  const shown = position ?? standardPlace(standardPosition?.(), options.panelSize);
  const panelStyle: CSSProperties | undefined = shown && {
    position: 'fixed',
    left: shown.x,
    top: shown.y,
    margin: 0,
    transform: 'none',
  };
  return {
    /** None while the panel keeps its normal place. */
    panelStyle,
    isPositioned: position !== null,
    /** As `onPointerDown` it also follows a finger. */
    onDragHandleMouseDown,
    /** For the same handle: with `tabIndex={0}` the arrow keys move the panel. */
    onDragHandleKeyDown,
    getResolvedPosition,
    /** Moves the panel without remembering the place. */
    setPanelPosition,
    resetPosition: () => {
      chosen.current.position = null;
      setPlace({ storageKey, position: null });
      storePanelPosition(storageKey, null);
    },
  };
}
