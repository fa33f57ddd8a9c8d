/*
 * Shows one picture of a list in a modal frame, where it can be zoomed, dragged, turned and
 * exchanged for its neighbours. Buttons and finger moves all end in one view state, from which the
 * image's transform is built. The fingers now on the stage are kept in a map outside that state,
 * so that following them needs no render; their number decides whether a move drags the picture or
 * pinches it.
 */
import { ChevronLeft, ChevronRight, RotateCw, X, ZoomIn, ZoomOut } from 'lucide-react';
import { type PointerEvent, useRef, useState } from 'react';
import { ideaBankTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';

const UPRIGHT = { rotate: 0, scale: 1, x: 0, y: 0 };

export function Lightbox({ urls, start, onClose }: { urls: readonly string[]; start: number; onClose(): void }) {
  const { lightbox: t, media } = useTexts(ideaBankTexts);
  const [{ index, rotate, scale, x, y }, setView] = useState({ ...UPRIGHT, index: start });
  const fingers = useRef(new Map<number, { x: number; y: number }>()).current;

  const zoom = (change: (scale: number) => number) =>
    setView((view) => {
      // The scale stays between 1 and 5: from 4.8 a step of 0.4 gives 5, not 5.2. Back at about 1
      // the picture returns to the middle, since dragging is off there and couldn't bring it back.
      const next = Math.min(5, Math.max(1, change(view.scale)));
      return { ...view, scale: next, ...(next < 1.01 && { x: 0, y: 0 }) };
    });
  // The length is added before the remainder so that going back from the first picture stays
  // positive: with three, (0 - 1 + 3) % 3 is 2.
  const turn = (way: number) => setView({ ...UPRIGHT, index: (index + way + urls.length) % urls.length });

  function onPointerMove({ pointerId, clientX, clientY }: PointerEvent) {
    const from = fingers.get(pointerId);
    if (!from) return;
    // Found by object identity, so this has to come before the map gets the new position;
    // afterwards the moving finger would be taken for the other one.
    const other = [...fingers.values()].find((finger) => finger !== from);
    fingers.set(pointerId, { x: clientX, y: clientY });
    // Two fingers scale by the ratio of their new distance to the old: from 100 to 150 pixels
    // apart, a scale of 2 becomes 3. The 1 stands in when both were on the same spot.
    if (other)
      zoom(
        (now) =>
          (now * Math.hypot(clientX - other.x, clientY - other.y)) /
          (Math.hypot(from.x - other.x, from.y - other.y) || 1),
      );
    else if (scale > 1) setView((view) => ({ ...view, x: view.x + clientX - from.x, y: view.y + clientY - from.y }));
  }
  const tools = [
    [t.previous, ChevronLeft, () => turn(-1)],
    [t.next, ChevronRight, () => turn(1)],
    [t.zoomOut, ZoomOut, () => zoom((now) => now - 0.4)],
    [t.zoomIn, ZoomIn, () => zoom((now) => now + 0.4)],
    [t.rotate, RotateCw, () => setView((view) => ({ ...view, rotate: view.rotate + 90 }))],
    [t.close, X, onClose],
  ] as const;

  return (
    <ModalFrame className="hv-lightbox" aria-label={media.image} onClose={onClose}>
      <div className="hv-line justify-end">
        {tools.map(([name, Icon, onClick]) => (
          <Button key={name} variant="ghost" icon aria-label={name} onClick={onClick}>
            <Icon size={18} aria-hidden />
          </Button>
        ))}
      </div>
      <div
        className="hv-lightbox__stage"
        onPointerDown={(event) => {
          // With capture, moves keep coming when the finger slides off the stage. Its loss, by
          // lifting or by cancelling, is also what takes the finger out of the map.
          event.currentTarget.setPointerCapture(event.pointerId);
          fingers.set(event.pointerId, { x: event.clientX, y: event.clientY });
        }}
        onPointerMove={onPointerMove}
        onLostPointerCapture={({ pointerId }) => fingers.delete(pointerId)}
      >
        <img
          src={urls[index]}
          alt=""
          draggable={false}
          style={{ transform: `translate(${x}px, ${y}px) scale(${scale}) rotate(${rotate}deg)` }}
        />
      </div>
    </ModalFrame>
  );
}
