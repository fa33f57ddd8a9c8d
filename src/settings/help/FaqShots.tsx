/*
 * Draws help pictures with numbered marks, first as small figures in the page and then one at a
 * time in a modal dialog. The numbering comes from faqShotMarkStarts: the marks on a picture and
 * the ordered list below it both begin one above the same start, which is what ties a mark to its
 * text. The figure only reports which picture was pressed. Its parent keeps the shot and the
 * index, renders the viewer from them and answers its onIndex and onClose; the viewer itself holds
 * nothing but the zoom level.
 */
import { ChevronLeft, ChevronRight, Maximize2, X, ZoomIn, ZoomOut } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { onAppEvent, useLatest } from '../../platform';
import { Button, IconButton } from '../../platform/ui';
import type { FaqShot, FaqShotMark } from './content/shapes';
import { useHelpContent } from './useHelpContent';

/** Marks are given on a picture of this size, however large it is shown. */
const BASE_WIDTH = 524;
/**
 * Marks are placed as percentages of these two sizes, so they stay on their spot at any zoom: x
 * 262 and y 256 give left 50% and top 25%.
 */
const BASE_HEIGHT = 1024;
/**
 * Factors in rising order. The viewer steps through them by index, starts at the first and
 * disables a zoom button at either end, so the smallest must stay first.
 */
const ZOOM_LEVELS = [1, 1.5, 2, 3];
/**
 * Upper limit in pixels at factor 1. It grows with the zoom: at factor 2 the picture is min(200%,
 * 1040px) wide.
 */
const VIEWER_WIDTH = 520;

type Shot = FaqShot<string>;
type Mark = FaqShotMark<string>;

/** How many marks stand on the pictures before each one: the numbers run on. */
export const faqShotMarkStarts = ({ imgs }: Shot): number[] =>
  imgs.map((_, index) => imgs.slice(0, index).reduce((sum, { marks }) => sum + marks.length, 0));

interface PictureProps {
  src: string;
  marks: readonly Mark[];
  /**
   * Marks on the pictures before this one, so 0 for the first picture; the number shown is start +
   * index + 1.
   */
  start: number;
  alt: string;
  /**
   * Its presence decides the form: with it the picture is a button, without it a plain box.
   */
  onOpen?(): void;
}

function FaqShotPicture({ src, marks, start, alt, onOpen }: PictureProps) {
  // Inside a button the image gets an empty alt, because the button already carries the text as
  // its label and it would otherwise be announced twice. The marks are hidden from screen readers,
  // as the legend gives the same numbers with their texts. Labels serve as keys, so they must
  // differ within one picture.
  const picture = (
    <>
      <img src={src} alt={onOpen ? '' : alt} loading="lazy" draggable={false} />
      {marks.map(({ x, y, label }, index) => (
        <span
          key={label}
          aria-hidden
          className="hv-help__mark"
          style={{ left: `${(x / BASE_WIDTH) * 100}%`, top: `${(y / BASE_HEIGHT) * 100}%` }}
        >
          {start + index + 1}
        </span>
      ))}
    </>
  );
  if (!onOpen) return <div className="hv-help__shot">{picture}</div>;
  return (
    <button type="button" className="hv-help__shot" aria-label={alt} onClick={onOpen}>
      {picture}
      <Maximize2 className="hv-help__enlarge" size={20} aria-hidden />
    </button>
  );
}

/**
 * The list numbers itself from start + 1. With start 3 its first entry is 4, the same number that
 * the first mark on that picture shows.
 */
const FaqShotLegend = ({ marks, start }: { marks: readonly Mark[]; start: number }) => (
  <ol className="hv-help__legend" start={start + 1}>
    {marks.map(({ label, text }) => (
      <li key={label}>
        <b>{label}</b> {text}
      </li>
    ))}
  </ol>
);

export function FaqShotFigure({ shot, onOpen }: { shot: Shot; onOpen(index: number): void }) {
  const { FAQ_HERO: t } = useHelpContent();
  // Two pictures with 3 and 2 marks give [0, 3]: the second picture and its legend go on with 4
  // and 5.
  const starts = faqShotMarkStarts(shot);
  // A single picture needs no side name. In a pair, index 0 is the left screen and any other index
  // the right one.
  const isPair = shot.imgs.length > 1;
  return (
    <figure className="hv-help__figures">
      <figcaption>
        <span className="hvi-badge">{shot.eyebrow}</span>
        <b>{shot.title}</b>
        <p>{shot.cap}</p>
      </figcaption>
      <div className="hv-line">
        {shot.imgs.map(({ src, marks }, index) => (
          <FaqShotPicture
            key={src}
            {...{ src, marks }}
            start={starts[index] ?? 0}
            alt={shot.title}
            onOpen={() => onOpen(index)}
          />
        ))}
      </div>
      <p className="hvi-hint">{t.shotsHint}</p>
      {shot.imgs.map(({ src, marks }, index) => (
        <div key={src}>
          {isPair && <b>{index ? t.rightScreen : t.leftScreen}</b>}
          <FaqShotLegend marks={marks} start={starts[index] ?? 0} />
        </div>
      ))}
    </figure>
  );
}

interface ViewerProps {
  shot: Shot;
  index: number;
  /**
   * Only asks for another picture; nothing changes until the parent passes the new index back.
   */
  onIndex(index: number): void;
  onClose(): void;
}

/** One picture over everything else, in four sizes. */
export function FaqShotViewer({ shot, index, onIndex, onClose }: ViewerProps) {
  const { FAQ_HERO: t } = useHelpContent();
  const [level, setLevel] = useState(0);
  const dialog = useRef<HTMLDialogElement>(null);
  // Read through a ref when the back event arrives, so the effect below need not depend on
  // onClose. The parent may pass a new function on each render, and the effect would then
  // subscribe and call showModal again each time.
  const close = useLatest(onClose);

  useEffect(() => {
    // Only showModal puts the dialog in the browser's top layer and makes the page behind it
    // inert; the open attribute alone would not.
    dialog.current?.showModal();
    // The returned function is the effect's cleanup, so the subscription ends with the viewer.
    return onAppEvent('halvenmoor:mobile-back', (_, event) => {
      event.preventDefault();
      close.current();
    });
  }, [close]);

  // Undefined when the index lies outside the shot's pictures; nothing is drawn then.
  const image = shot.imgs[index];
  const start = faqShotMarkStarts(shot)[index] ?? 0;
  const zoom = ZOOM_LEVELS[level] ?? 1;
  const sideName = index ? t.rightScreen : t.leftScreen;
  // Another picture starts at the smallest size again, whatever zoom the last one had.
  function show(next: number): void {
    setLevel(0);
    onIndex(next);
  }
  // Must stay below the hooks, since React needs the same hooks in the same order on each render.
  if (!image) return null;
  // The dialog's own close event also fires when the browser closes it, for example on Escape.
  // Passing it on lets the parent drop its state, so that the same picture can be opened again.
  return (
    <dialog ref={dialog} className="hv-help__viewer" aria-label={shot.title} onClose={onClose}>
      <header className="hv-line">
        <div className="hv-help__viewer-title">
          <small>{shot.imgs.length > 1 ? `${shot.eyebrow} · ${sideName}` : shot.eyebrow}</small>
          <b>{shot.title}</b>
        </div>
        <IconButton icon={ZoomOut} name={t.zoomOut} disabled={level === 0} onClick={() => setLevel(level - 1)} />
        <IconButton
          icon={ZoomIn}
          name={t.zoomIn}
          disabled={level === ZOOM_LEVELS.length - 1}
          onClick={() => setLevel(level + 1)}
        />
        <IconButton icon={X} name={t.close} onClick={onClose} />
      </header>
      <div className="hv-help__zoom">
        <div style={{ inlineSize: `min(${zoom * 100}%, ${zoom * VIEWER_WIDTH}px)` }}>
          <FaqShotPicture src={image.src} marks={image.marks} start={start} alt={shot.title} />
        </div>
        <FaqShotLegend marks={image.marks} start={start} />
      </div>
      {shot.imgs.length > 1 && (
        <footer className="hv-line">
          <Button variant="secondary" disabled={index === 0} onClick={() => show(index - 1)}>
            <ChevronLeft className="hvi-flip" size={16} aria-hidden />
            {t.leftScreen}
          </Button>
          <Button variant="secondary" disabled={index === shot.imgs.length - 1} onClick={() => show(index + 1)}>
            {t.rightScreen}
            <ChevronRight className="hvi-flip" size={16} aria-hidden />
          </Button>
        </footer>
      )}
    </dialog>
  );
}
