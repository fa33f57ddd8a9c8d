import './FloatingWindow.css';
import { Pin, PinOff, X } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { originalTexts } from '../../i18n';
import { classNames, useCatalogTranslation, useTexts, useWindowShape, type WindowShape } from '../../platform';
import { Button, PanelResizeHandles } from '../../platform/ui';

interface FloatingWindowProps {
  /** For a window whose texts come from a catalog. */
  own?: ReturnType<typeof useCatalogTranslation>['own'];
  shape: WindowShape;
  /** What was pressed. A window with an anchor also closes at a press beside it. */
  anchorRect?: DOMRect;
  title: string;
  label?: string;
  subtitle?: string;
  tools?: ReactNode;
  /** What its pin does besides keeping it on top; no pin without. */
  pin?: 'keeps-open' | 'locks-place';
  onClose(): void;
  children: ReactNode;
}

/** The open windows, the newest last. */
const windows = new Set<HTMLElement>();

function topmostWindow(): HTMLElement | undefined {
  const all = [...windows];
  return all.findLast((frame) => frame.matches('.is-pinned')) ?? all.at(-1);
}

/** A tool window over the page that leaves the page usable. */
export function FloatingWindow({
  own,
  shape,
  anchorRect,
  title,
  label = title,
  subtitle,
  tools,
  pin,
  onClose,
  children,
}: FloatingWindowProps) {
  const { t } = useCatalogTranslation();
  const texts = useTexts(originalTexts);
  const frame = useRef<HTMLDivElement>(null);
  const [isPinned, setIsPinned] = useState(false);
  const { style, dragging, handles } = useWindowShape(frame, shape, { anchorRect, stays: isPinned });
  const isLocked = isPinned && pin === 'locks-place';

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const isInDialog = event.target instanceof Element && event.target.closest('[aria-modal="true"], [role="menu"]');
    if (
      event.key !== 'Escape' ||
      event.isComposing ||
      event.defaultPrevented ||
      isInDialog ||
      topmostWindow() !== frame.current
    )
      return;
    event.preventDefault();
    event.stopPropagation();
    if (isPinned) setIsPinned(false);
    else onClose();
  });
  const onMouseDown = useEffectEvent(({ target }: MouseEvent) => {
    const own = frame.current;
    if (!anchorRect || isPinned || !own || !(target instanceof Element) || own.contains(target)) return;
    // A dialog that opened over the window asks about work in it, as an import does.
    const dialog = target.closest('.hvi-scrim');
    if (!dialog || own.compareDocumentPosition(dialog) & Node.DOCUMENT_POSITION_PRECEDING) onClose();
  });
  useEffect(() => {
    const shown = frame.current;
    if (!shown) return;
    windows.add(shown);
    const listening = new AbortController();
    window.addEventListener('keydown', (event) => onKeyDown(event), { capture: true, signal: listening.signal });
    window.addEventListener('mousedown', (event) => onMouseDown(event), { capture: true, signal: listening.signal });
    return () => {
      windows.delete(shown);
      listening.abort();
    };
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each anchor is another opener
  useEffect(() => {
    const opener = document.activeElement;
    // Opened by the keyboard, or from a dialog that would take its Escape.
    if (!(opener instanceof HTMLElement && opener.matches(':focus-visible, [aria-modal="true"] *'))) return;
    frame.current?.focus({ preventScroll: true });
    return () => {
      if (document.activeElement === document.body) opener.focus({ preventScroll: true });
    };
  }, [anchorRect]);

  const pinLabel = t(isPinned ? 'strongs_ui.unpin' : 'strongs_ui.pin');
  return createPortal(
    <div
      ref={frame}
      className={classNames('floating-window', isPinned && 'is-pinned')}
      style={style}
      role="dialog"
      aria-label={label}
      {...own}
      tabIndex={-1}
      data-no-swipe-x
    >
      <div
        className={classNames('floating-window__head', isLocked && 'is-locked')}
        onPointerDown={isLocked ? undefined : dragging.onDragHandleMouseDown}
      >
        <h2 title={isLocked ? texts.window.locked : t('strongs_ui.drag_hint')}>
          {title}
          {isPinned && ` · ${t('strongs_ui.pinned_badge')}`}
          {subtitle && <small dir="auto">{subtitle}</small>}
        </h2>
        {tools}
        {pin && (
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-pressed={isPinned}
            aria-label={pinLabel}
            data-tooltip={pinLabel}
            onClick={() => setIsPinned(!isPinned)}
          >
            {isPinned ? <PinOff size={15} aria-hidden /> : <Pin size={15} aria-hidden />}
          </Button>
        )}
        <Button variant="ghost" size="sm" icon aria-label={t('strongs_ui.close')} onClick={onClose}>
          <X size={16} aria-hidden />
        </Button>
      </div>
      {children}
      <PanelResizeHandles {...handles} title={t('strongs_ui.resize_hint')} variant="comfortable" />
    </div>,
    document.body,
  );
}
