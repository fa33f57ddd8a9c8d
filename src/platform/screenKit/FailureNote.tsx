import { useEffect, useRef } from 'react';
import { isFocusFree } from '../dialogs/modalLayer';
import { getCommonTexts } from '../language/useI18n';
import { Button } from '../widgets/Button';

/** Says what failed, where it happened. */
export function FailureNote({ message, onRetry }: { message: string; onRetry?(): void }) {
  const note = useRef<HTMLDivElement>(null);
  // The pressed button was often disabled or gone while its work ran, and the focus went with it.
  useEffect(() => {
    if (isFocusFree()) note.current?.focus({ preventScroll: true });
  }, []);
  return (
    <div ref={note} className="hvi-note hvi-note--bad items-center" role="alert" tabIndex={-1}>
      <span className="min-w-0 flex-1 wrap-anywhere">{message}</span>
      {onRetry && (
        <Button variant="secondary" size="sm" onClick={() => onRetry()}>
          {getCommonTexts().errorBoundaryRetry}
        </Button>
      )}
    </div>
  );
}
