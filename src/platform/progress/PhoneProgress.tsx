import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { getCommonTexts } from '../language/useI18n';
import { isMobileApp } from '../runtime/deviceLayout';
import { Button } from '../widgets/Button';
import { classNames } from '../widgets/classNames';
import { ProgressTrack } from './ProgressTrack';

interface PhoneProgressProps {
  message: string;
  percent: number;
  /** Beside the message: how far it is, in figures. */
  figures: string;
  note?: ReactNode;
  onCancel?(): void;
}

/** The small copy that stays in sight on phones, wherever the user scrolls. */
export function PhoneProgress({ message, percent, figures, note, onCancel }: PhoneProgressProps) {
  return createPortal(
    <aside
      className={classNames('processing-progress-mobile', isMobileApp() && 'processing-progress-mobile--native')}
      aria-label={message}
    >
      <div className="kv-progress__head">
        <span className="kv-progress__message">{message}</span>
        <span>{figures}</span>
        {onCancel && (
          <Button variant="ghost" size="sm" onClick={onCancel}>
            {getCommonTexts().cancel}
          </Button>
        )}
      </div>
      <ProgressTrack label={message} percent={percent} />
      {note && <p className="hvi-hint">{note}</p>}
    </aside>,
    document.body,
  );
}
