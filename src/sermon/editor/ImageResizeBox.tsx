/*
 * Lays a frame with a width field, buttons and a drag handle over a picture in the editor. The
 * document is changed through the helpers of imageResizer, while the component's own state is only
 * where the frame lies and how far a drag has gone. A change of size in the picture or the editor
 * measures the frame anew, and a press outside takes over the typed width and then closes the box.
 */
import type { EditorView } from 'prosemirror-view';
import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { IMAGE_MAX_WIDTH, IMAGE_MIN_WIDTH, imageSize, imageWidth, resetImageSize, setImageWidth } from './imageResizer';

interface ImageResizeBoxProps {
  view: EditorView;
  image: HTMLImageElement;
  onClose(): void;
}

/**
 * Offsets count from the offset parent, so the frame fits only while it is positioned in the same
 * parent as the picture.
 */
const placeOf = ({ offsetLeft, offsetTop, offsetWidth, offsetHeight }: HTMLElement) => ({
  left: offsetLeft,
  top: offsetTop,
  width: offsetWidth,
  height: offsetHeight,
});

/** A frame over the selected picture. While it is dragged only the frame changes: the picture follows in one undo step. */
export function ImageResizeBox({ view, image, onClose }: ImageResizeBoxProps) {
  const t = useTexts(sermonTexts).picture;
  const box = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const [place, setPlace] = useState(() => placeOf(image));
  // Null means that no drag is going on. The width here is the raw one under the pointer and is
  // not yet in the document.
  const [drag, setDrag] = useState<{ startX: number; width: number } | null>(null);
  const width = imageWidth(image);

  useEffect(() => {
    // The editor is watched too, because its reflow can move a picture whose own size stays the
    // same.
    const sizes = new ResizeObserver(() => setPlace(placeOf(image)));
    for (const element of [image, view.dom]) sizes.observe(element);
    const closeOutside = ({ target }: Event) => {
      // A press on the picture or inside the box must not close it, or its field and handle could
      // not be used.
      if (!(target instanceof Node) || target === image || box.current?.contains(target)) return;
      // The field goes with the box, too early to lose the focus and tell what was typed.
      field.current?.blur();
      onClose();
    };
    document.addEventListener('pointerdown', closeOutside);
    return () => {
      sizes.disconnect();
      document.removeEventListener('pointerdown', closeOutside);
    };
  }, [image, view, onClose]);

  // An emptied field gives NaN and is ignored. The present width is skipped, so leaving the field
  // untouched makes no change and no undo step.
  function takeTyped({ valueAsNumber }: HTMLInputElement) {
    if (Number.isFinite(valueAsNumber) && valueAsNumber !== width) setImageWidth(view, valueAsNumber);
  }

  function startDrag(event: PointerEvent) {
    event.preventDefault();
    // With the pointer captured, moves and the release reach the handle even when the pointer has
    // left it.
    event.currentTarget.setPointerCapture(event.pointerId);
    // Start and width are kept together, since each move counts from the start: pressed at 500
    // with a width of 200, a pointer at 560 gives 260.
    setDrag({ startX: event.clientX, width: place.width });
  }

  // The drag's size is spread after `place` and so wins while it lasts. The field is keyed by the
  // width, because `defaultValue` is read only when an input is made. Letting go writes the width,
  // and the loss of the capture then ends the drag; a drag that is broken off loses the capture
  // without a release and writes nothing.
  return (
    <div
      ref={box}
      className="hv-image-box"
      data-no-swipe-x
      style={{ ...place, ...(drag && imageSize(image, drag.width)) }}
    >
      <div className="hv-line" role="toolbar" aria-label={t.resize}>
        <label className="hv-line">
          {t.width}
          <input
            ref={field}
            key={width}
            className="hvi-input"
            type="number"
            min={IMAGE_MIN_WIDTH}
            max={IMAGE_MAX_WIDTH}
            aria-label={t.widthInPixels}
            defaultValue={width}
            onBlur={({ currentTarget }) => takeTyped(currentTarget)}
            onKeyDown={({ key, currentTarget }) => key === 'Enter' && takeTyped(currentTarget)}
          />
          px
        </label>
        <Button variant="ghost" size="sm" onClick={() => setImageWidth(view, view.dom.clientWidth - 48)}>
          {t.fit}
        </Button>
        <Button variant="ghost" size="sm" onClick={() => resetImageSize(view)}>
          {t.reset}
        </Button>
      </div>
      <button
        type="button"
        className="hv-image-box__handle"
        aria-label={t.drag}
        onPointerDown={startDrag}
        onPointerMove={({ clientX }) => drag && setDrag({ ...drag, width: place.width + clientX - drag.startX })}
        onPointerUp={() => drag && setImageWidth(view, drag.width)}
        onLostPointerCapture={() => setDrag(null)}
      />
    </div>
  );
}
