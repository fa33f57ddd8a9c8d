import './Dialog.css';
import { X } from 'lucide-react';
import { type ComponentProps, type ReactNode, useId, useRef } from 'react';
import { createPortal } from 'react-dom';
import { getCommonTexts } from '../language/useI18n';
import { Button } from '../widgets/Button';
import { classNames } from '../widgets/classNames';
import { useDialogTurn, useModalLayer } from './modalLayer';

interface ModalFrameProps extends ComponentProps<'section'> {
  onClose(): void;
  layerClassName?: string;
  /** Nobody has asked for it: it waits until no other dialog is open. */
  unasked?: boolean;
}

/**
 * The frame of everything modal: a panel over the dimmed window. Layers of plain elements, since the lock screen, the
 * wait overlay and floating word windows must be able to lie above; the browser's own top layer would cover them.
 */
export const ModalFrame = ({ unasked, ...frame }: ModalFrameProps) =>
  unasked ? <WaitingFrame {...frame} /> : <OpenFrame {...frame} />;

const WaitingFrame = (frame: ModalFrameProps) => useDialogTurn() && <OpenFrame {...frame} />;

function OpenFrame({ onClose, layerClassName = 'hvi-scrim', children, ...panel }: ModalFrameProps) {
  const ref = useModalLayer<HTMLElement>(onClose);
  // A selection dragged out of the panel, or a long press that opened it, ends on the backdrop but didn't begin there.
  const pressed = useRef(false);
  return createPortal(
    <div className={layerClassName}>
      <button
        type="button"
        className="hvi-backdrop"
        tabIndex={-1}
        aria-label={getCommonTexts().close}
        onPointerDown={() => {
          pressed.current = true;
        }}
        onClick={(event) => {
          if (pressed.current || event.detail === 0) onClose();
          pressed.current = false;
        }}
      />
      <section ref={ref} role="dialog" aria-modal="true" tabIndex={-1} {...panel}>
        {children}
      </section>
    </div>,
    document.body,
  );
}

interface DialogProps extends Pick<ModalFrameProps, 'onClose' | 'layerClassName' | 'unasked' | 'lang' | 'dir'> {
  title: ReactNode;
  /** Small buttons beside the title. */
  headActions?: ReactNode;
  /** A row of tabs between title and content. */
  tabs?: ReactNode;
  /** The foot: one solid button, the way out beside it. */
  actions?: ReactNode;
  wide?: boolean;
  /** The content is a list of rows. */
  list?: boolean;
  className?: string;
  children: ReactNode;
}

/** A dialog over the screen; on phones it comes up as a sheet. Mark the control to start on with `data-autofocus`. */
export function Dialog({ title, headActions, tabs, actions, wide, list, className, children, ...frame }: DialogProps) {
  const titleId = useId();
  return (
    <ModalFrame
      {...frame}
      className={classNames('hvi-dialog', wide && 'hvi-dialog--wide', className)}
      aria-labelledby={titleId}
    >
      <div className="hvi-dialog__head">
        <h2 className="hvi-dialog__title" id={titleId}>
          {title}
        </h2>
        {headActions}
        <Button variant="ghost" size="sm" icon aria-label={getCommonTexts().close} onClick={frame.onClose}>
          <X size={18} aria-hidden />
        </Button>
      </div>
      {tabs}
      <div className={classNames('hvi-dialog__body', list && 'hvi-dialog__body--list')}>{children}</div>
      {actions && <div className="hvi-dialog__foot">{actions}</div>}
    </ModalFrame>
  );
}
