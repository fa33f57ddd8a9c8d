import './FloatingPanelWindow.css';
import { X } from 'lucide-react';
import { type ReactNode, type RefObject, useId, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useModalLayer } from '../dialogs/modalLayer';
import { useCatalogTranslation } from '../language/useCatalogTranslation';
import { Button } from '../widgets/Button';
import { classNames } from '../widgets/classNames';
import { useModelessLayer } from './modelessLayer';
import { PanelResizeHandles } from './PanelResizeHandles';
import { FLOATING_WINDOW_MARGIN, type PanelPosition, type PanelSize } from './panelMemory';
import { useWindowShape } from './useWindowShape';

const TOP = 48;

interface FloatingPanelWindowProps {
  open: boolean;
  onClose(): void;
  title: string;
  subtitle?: string;
  icon?: ReactNode;
  /** Small buttons beside the title. */
  headActions?: ReactNode;
  /** The size stands under this key with "_size", the place with "_pos". */
  storageKey: string;
  /** Keeps size and place as one rectangle {x, y, w, h}, under the key itself. */
  keepsRectangle?: boolean;
  defaultWidth?: number;
  defaultHeight?: number;
  minWidth?: number;
  minHeight?: number;
  align?: 'top' | 'center';
  /** Where it opens the first time, if neither at the top nor in the middle. */
  place?(size: PanelSize): PanelPosition;
  /** The page behind stays usable. */
  modeless?: boolean;
  /** A press beside a modal window closes it. */
  closesOnBackdrop?: boolean;
  className?: string;
  children: ReactNode;
}

const initialFloatingWindowPosition = ({ width, height }: PanelSize, align: 'top' | 'center'): PanelPosition => ({
  x: Math.max(FLOATING_WINDOW_MARGIN, (innerWidth - width) / 2),
  y: align === 'top' ? TOP : Math.max(FLOATING_WINDOW_MARGIN, (innerHeight - height) / 2),
});

/** A window over the page that the user moves by its head and resizes at its edges; it opens where it was left. */
export function FloatingPanelWindow(props: FloatingPanelWindowProps) {
  if (!props.open) return null;
  return createPortal(props.modeless ? <ModelessWindow {...props} /> : <ModalWindow {...props} />, document.body);
}

function ModelessWindow(props: FloatingPanelWindowProps) {
  const frame = useRef<HTMLElement>(null);
  const level = useModelessLayer(frame, props.onClose);
  return <WindowFrame {...props} frame={frame} zIndex={`calc(var(--hv-z-panel) + ${level})`} />;
}

function ModalWindow({ closesOnBackdrop = true, ...props }: FloatingPanelWindowProps) {
  const frame = useModalLayer<HTMLElement>(props.onClose);
  // A drag that ends on the backdrop didn't begin there.
  const pressed = useRef(false);
  return (
    <div className="hvi-scrim">
      {closesOnBackdrop && (
        <button
          type="button"
          className="hvi-backdrop"
          tabIndex={-1}
          aria-hidden
          onPointerDown={() => {
            pressed.current = true;
          }}
          onClick={() => {
            if (pressed.current) props.onClose();
            pressed.current = false;
          }}
        />
      )}
      <WindowFrame {...props} frame={frame} />
    </div>
  );
}

function WindowFrame({
  frame,
  zIndex,
  ...props
}: FloatingPanelWindowProps & { frame: RefObject<HTMLElement | null>; zIndex?: string }) {
  const { t } = useCatalogTranslation();
  const titleId = useId();
  const { align = 'top', place = (size) => initialFloatingWindowPosition(size, align) } = props;
  const { style, dragging, handles } = useWindowShape(frame, {
    storageKey: props.storageKey,
    keepsPlaceApart: !props.keepsRectangle,
    width: props.defaultWidth ?? 720,
    height: props.defaultHeight ?? 520,
    minWidth: props.minWidth ?? 360,
    minHeight: props.minHeight ?? 280,
    place,
  });
  return (
    <section
      ref={frame}
      role="dialog"
      aria-modal={!props.modeless}
      aria-labelledby={titleId}
      tabIndex={-1}
      className={classNames('panel-window', props.className)}
      style={{ ...style, zIndex }}
      data-no-swipe-x
    >
      <div className="panel-window__head" onPointerDown={dragging.onDragHandleMouseDown}>
        {props.icon}
        <h2 id={titleId}>
          {props.title}
          {props.subtitle && <small>{props.subtitle}</small>}
        </h2>
        {props.headActions}
        <Button variant="ghost" size="sm" icon aria-label={t('buttons.close')} onClick={props.onClose}>
          <X size={17} aria-hidden />
        </Button>
      </div>
      <div className="panel-window__body">{props.children}</div>
      <PanelResizeHandles {...handles} title={t('passage_ui.resize_hint')} variant="comfortable" />
    </section>
  );
}
