import { getCommonTexts } from '../language/useI18n';
import { Button } from '../widgets/Button';

/** Says what failed, where it happened. */
export const FailureNote = ({ message, onRetry }: { message: string; onRetry?(): void }) => (
  <div className="hvi-note hvi-note--bad items-center" role="alert">
    <span className="min-w-0 flex-1 wrap-anywhere">{message}</span>
    {onRetry && (
      <Button variant="secondary" size="sm" onClick={() => onRetry()}>
        {getCommonTexts().errorBoundaryRetry}
      </Button>
    )}
  </div>
);
