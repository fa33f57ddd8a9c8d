import { ChevronLeft, ChevronRight, Maximize, Minimize, X } from 'lucide-react';
import {
  type CSSProperties,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { clamp, type Point, textBuildSplits } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { pptTexts, studioTexts } from '../../i18n';
import { useModalLayer, useTexts } from '../../platform';
import { IconTool, Tool } from '../controls';
import { playInPlace } from '../refine/stageMotionPlayer';
import type { ShownSlide } from '../session/scenes';
import { useDeckPictures } from '../session/useDeck';

const IDLE_MS = 2500;
const STEPS: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  PageUp: -1,
  ArrowRight: 1,
  PageDown: 1,
  ' ': 1,
  Home: -Infinity,
  End: Infinity,
};

const leaveFullScreen = () => document.fullscreenElement && document.exitFullscreen().catch(() => {});

function shareOfWidth({ currentTarget, clientX }: MouseEvent): number {
  const { left, width } = currentTarget.getBoundingClientRect();
  return (clientX - left) / width;
}

export function SlideViewer({
  items,
  startIndex,
  onClose,
}: {
  items: readonly Required<ShownSlide>[];
  startIndex: number;
  onClose(index: number): void;
}) {
  const [t, { viewer, close }] = [useTexts(pptTexts), useTexts(studioTexts)];
  const [wanted, setIndex] = useState(startIndex);
  const [idle, setIdle] = useState(false);
  const [isFull, setIsFull] = useState(false);
  const last = items.length - 1;
  const index = clamp(wanted, 0, last);
  const { slide, scene, plan } = items[index]!;
  const resolveImageUrl = useDeckPictures();
  const dialog = useModalLayer<HTMLDivElement>(() => (document.fullscreenElement ? leaveFullScreen() : onClose(index)));
  const view = useRef<HTMLDivElement>(null);
  const pressed = useRef<Point>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  function wake() {
    setIdle(false);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setIdle(true), IDLE_MS);
  }
  const go = (step: number) => setIndex(clamp(index + step, 0, last));
  const toggleFullScreen = () =>
    leaveFullScreen() ?? (document.fullscreenEnabled && dialog.current?.requestFullscreen().catch(() => {}));
  const onOpen = useEffectEvent(wake);
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const step = STEPS[event.key];
    wake();
    if (!step && event.code !== 'KeyF') return;
    event.preventDefault();
    event.stopPropagation();
    if (step) go(step);
    else toggleFullScreen();
  });
  useEffect(() => {
    const shown = new AbortController();
    onOpen();
    window.addEventListener('keydown', (event) => onKeyDown(event), { capture: true, signal: shown.signal });
    document.addEventListener('fullscreenchange', () => setIsFull(!!document.fullscreenElement), shown);
    return () => {
      shown.abort();
      clearTimeout(timer.current);
      leaveFullScreen();
    };
  }, []);
  useEffect(() => {
    const playing = new AbortController();
    if (plan.steps.length) void playInPlace(view.current!, scene, plan, playing.signal);
    return () => playing.abort();
  }, [scene, plan]);

  /** A swipe turns the page, and so does a press on the slide's left or right third. */
  function onRelease(event: PointerEvent) {
    if (!pressed.current) return;
    const [dx, dy] = [event.clientX - pressed.current.x, event.clientY - pressed.current.y];
    pressed.current = null;
    if (Math.abs(dx) >= Math.max(48, 1.3 * Math.abs(dy))) go(-Math.sign(dx));
    else if (Math.hypot(dx, dy) < 10) go(Math.floor(shareOfWidth(event) * 3) - 1);
  }

  const title = slide.content.heading || t.bodyLabel;
  return (
    <div
      ref={dialog}
      className="hv-pw-viewer"
      role="dialog"
      aria-modal="true"
      aria-label={viewer.name}
      tabIndex={-1}
      data-idle={idle || undefined}
      onPointerMove={wake}
      onPointerDown={wake}
      onFocus={wake}
    >
      <div
        ref={view}
        className="hv-pw-slide"
        onPointerUp={onRelease}
        onPointerDown={({ clientX: x, clientY: y }) => {
          pressed.current = { x, y };
        }}
      >
        <SlideSvg
          key={slide.id}
          scene={scene}
          resolveImageUrl={resolveImageUrl}
          splitText={textBuildSplits(scene, plan)}
        />
      </div>
      <footer>
        <div
          role="progressbar"
          aria-label={viewer.position}
          aria-valuemin={1}
          aria-valuemax={items.length}
          aria-valuenow={index + 1}
          style={{ '--done': `${((index + 1) / items.length) * 100}%` } as CSSProperties}
          onPointerUp={(event) => setIndex(Math.floor(shareOfWidth(event) * items.length))}
        />
        <div className="hv-line">
          <Tool icon={ChevronLeft} disabled={index === 0} onClick={() => go(-1)}>
            {viewer.previous}
          </Tool>
          <Tool icon={ChevronRight} disabled={index === last} onClick={() => go(1)}>
            {viewer.next}
          </Tool>
          <span className="hv-num" aria-live="polite">
            {index + 1} / {items.length}
          </span>
          <span className="hv-head__guide" title={title}>
            {title}
          </span>
          <IconTool
            icon={isFull ? Minimize : Maximize}
            label={isFull ? viewer.leaveFull : viewer.full}
            {...(!document.fullscreenEnabled && { disabled: true, title: viewer.noFull })}
            onClick={toggleFullScreen}
          />
          <IconTool icon={X} label={close} onClick={() => onClose(index)} />
        </div>
      </footer>
    </div>
  );
}
