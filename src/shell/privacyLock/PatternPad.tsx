import { type PointerEvent as ReactPointerEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';

interface Point {
  x: number;
  y: number;
}

/** The pad is drawn in units of its own and scaled to the size it is shown at. */
const PAD_SIZE = 300;
const REACH = 34;
const FEWEST_DOTS = 4;
const DOTS: readonly Point[] = Array.from({ length: 9 }, (_, dot) => ({
  x: 36 + (dot % 3) * 114,
  y: 36 + Math.floor(dot / 3) * 114,
}));

const dotAt = ({ x, y }: Point): number => DOTS.findIndex((dot) => Math.hypot(dot.x - x, dot.y - y) <= REACH);

interface PatternPadProps {
  label: string;
  /** Gets the dots in the order drawn, such as "0-1-2-5". */
  onComplete(pattern: string): void;
}

export function PatternPad({ label, onComplete }: PatternPadProps) {
  const pad = useRef<SVGSVGElement>(null);
  const [path, setPath] = useState<readonly number[] | null>(null);
  const [live, setLive] = useState<Point | null>(null);

  const follow = (event: PointerEvent | ReactPointerEvent, drawn: readonly number[]) => {
    const box = pad.current?.getBoundingClientRect();
    if (!box?.width) return;
    const scale = PAD_SIZE / box.width;
    const point = { x: (event.clientX - box.left) * scale, y: (event.clientY - box.top) * scale };
    const dot = dotAt(point);
    setLive(point);
    setPath(dot < 0 || drawn.includes(dot) ? drawn : [...drawn, dot]);
  };
  // At once: the next move may come before the page is drawn anew, and would lose this one's dot.
  const onMove = useEffectEvent((event: PointerEvent) => path && flushSync(() => follow(event, path)));
  const onEnd = useEffectEvent(() => {
    setPath(null);
    setLive(null);
    if (path && path.length >= FEWEST_DOTS) onComplete(path.join('-'));
  });

  const drawing = path !== null;
  useEffect(() => {
    if (!drawing) return;
    const listeners = new AbortController();
    const options = { capture: true, signal: listeners.signal };
    window.addEventListener('pointermove', onMove, options);
    window.addEventListener('pointerup', onEnd, options);
    window.addEventListener('pointercancel', onEnd, options);
    return () => listeners.abort();
  }, [drawing]);

  const line = (path ?? []).flatMap((dot) => DOTS[dot] ?? []);
  if (live && line.length) line.push(live);
  return (
    <svg
      ref={pad}
      className="hv-pattern"
      viewBox={`0 0 ${PAD_SIZE} ${PAD_SIZE}`}
      role="img"
      aria-label={label}
      onPointerDown={(event) => {
        event.preventDefault();
        follow(event, []);
      }}
    >
      <polyline points={line.map(({ x, y }) => `${x},${y}`).join(' ')} />
      {DOTS.map(({ x, y }, dot) => {
        const active = path?.includes(dot);
        return <circle key={dot} className={active ? 'is-active' : undefined} cx={x} cy={y} r={active ? 16 : 13} />;
      })}
    </svg>
  );
}
