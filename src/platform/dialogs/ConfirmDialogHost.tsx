import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { getCommonTexts } from '../language/useI18n';
import { Button } from '../widgets/Button';
import { ModalFrame } from './Dialog';
import { type ConfirmRequest, registerConfirmDialogHost, resolveConfirmDialog } from './dialogQueue';
import { rememberFocus } from './modalLayer';

/** Draws what `showConfirmDialog` and `showAlertDialog` ask, one at a time. Stands once in every window. */
export function ConfirmDialogHost() {
  const [request, setRequest] = useState<ConfirmRequest | null>(null);
  useEffect(() => registerConfirmDialogHost({ onChange: setRequest }), []);
  useEffect(rememberFocus, []);
  return request && <ConfirmDialog request={request} />;
}

function ConfirmDialog({ request: { id, kind, options } }: { request: ConfirmRequest }) {
  const texts = getCommonTexts();
  const titleId = useId();
  const messageId = useId();
  const cancelButton = useRef<HTMLButtonElement>(null);
  const confirmButton = useRef<HTMLButtonElement>(null);

  const isDanger = kind === 'confirm' && options.tone === 'danger';
  const answer = (confirmed: boolean) => resolveConfirmDialog(id, confirmed);
  const focusPreferred = useEffectEvent(() => (isDanger ? cancelButton : confirmButton).current?.focus());

  // biome-ignore lint/correctness/useExhaustiveDependencies: the next question in the same box starts afresh.
  useEffect(() => {
    const frame = requestAnimationFrame(focusPreferred);
    return () => cancelAnimationFrame(frame);
  }, [id]);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.isComposing || !['Escape', 'Tab', 'Enter'].includes(event.key)) return;
    event.stopImmediatePropagation();
    const focused = document.activeElement;
    const last = confirmButton.current;
    const first = cancelButton.current ?? last;
    const onButton = focused === first || focused === last;
    // The focused button answers by itself.
    if (event.key === 'Enter' && onButton && !event.repeat) return;
    event.preventDefault();
    if (event.repeat && event.key === 'Enter') return;
    if (event.key === 'Escape') answer(false);
    else if (event.key === 'Enter') answer(!isDanger);
    else if (event.shiftKey) (focused === last ? first : last)?.focus();
    else (focused === first ? last : first)?.focus();
  });
  const onFocusIn = useEffectEvent((event: FocusEvent) => {
    const box = confirmButton.current?.closest('section');
    if (event.target instanceof Node && !box?.contains(event.target)) focusPreferred();
  });

  // In the capture phase: a question stands before every shortcut of the app.
  useEffect(() => {
    const listeners = new AbortController();
    const options = { capture: true, signal: listeners.signal };
    window.addEventListener('keydown', onKeyDown, options);
    document.addEventListener('focusin', onFocusIn, options);
    return () => listeners.abort();
  }, []);

  return (
    <ModalFrame
      onClose={() => answer(false)}
      layerClassName="hvi-scrim hvi-scrim--confirm"
      className="hvi-dialog"
      role="alertdialog"
      data-no-button-help=""
      aria-labelledby={options.title ? titleId : messageId}
      aria-describedby={options.title ? messageId : undefined}
    >
      {options.title && (
        <div className="hvi-dialog__head">
          <h2 className="hvi-dialog__title" id={titleId}>
            {options.title}
          </h2>
        </div>
      )}
      <p className="hvi-dialog__body hvi-dialog__body--message" id={messageId}>
        {options.message}
      </p>
      <div className="hvi-dialog__foot">
        {kind === 'confirm' && (
          <Button ref={cancelButton} variant="secondary" onClick={() => answer(false)}>
            {options.cancelLabel || texts.dialogCancel}
          </Button>
        )}
        <Button ref={confirmButton} variant={isDanger ? 'danger' : 'primary'} onClick={() => answer(true)}>
          {options.confirmLabel || (kind === 'alert' ? texts.dialogOk : texts.dialogConfirm)}
        </Button>
      </div>
    </ModalFrame>
  );
}
