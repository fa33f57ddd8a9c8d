import './BibleVersionRegistry.css';
import { useId, useState } from 'react';
import { moduleManagerTexts } from '../../i18n';
import { getCommonTexts, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { acceptBibleRegistrationRights, hasAcceptedBibleRegistrationRights } from '../bibleRegistrationRights';

interface ConsentDialogProps {
  onAccepted(): void;
  onDeclined(): void;
}

/** Only its checkbox leads on; every other way out leaves things as they were. */
export function BibleRegistrationConsentDialog({ onAccepted, onDeclined }: ConsentDialogProps) {
  const t = useTexts(moduleManagerTexts).consent;
  const [isUnsaved, setIsUnsaved] = useState(false);
  const titleId = useId();
  return (
    <ModalFrame className="hvi-dialog" aria-labelledby={titleId} onClose={onDeclined}>
      <div className="hvi-dialog__head">
        <h2 className="hvi-dialog__title" id={titleId}>
          {t.title}
        </h2>
      </div>
      <div className="hvi-dialog__body hv-consent">
        {t.paragraphs.map((text) => (
          <p key={text}>{text}</p>
        ))}
        <label className="hvi-check">
          <input
            type="checkbox"
            data-autofocus
            checked={false}
            onChange={() => (acceptBibleRegistrationRights() ? onAccepted() : setIsUnsaved(true))}
          />
          {t.check}
        </label>
        {isUnsaved && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.notSaved}
          </p>
        )}
      </div>
      <div className="hvi-dialog__foot">
        <Button variant="secondary" onClick={onDeclined}>
          {getCommonTexts().cancel}
        </Button>
      </div>
    </ModalFrame>
  );
}

/** `withConsent` runs an action at once, or after the user has agreed in `dialog`, which the caller places. */
export function useConsentGate() {
  const [waiting, setWaiting] = useState<{ action(): unknown } | null>(null);
  const goOn = () => {
    setWaiting(null);
    waiting?.action();
  };
  return {
    withConsent: (action: () => unknown): void =>
      void (hasAcceptedBibleRegistrationRights() ? action() : setWaiting({ action })),
    dialog: waiting && <BibleRegistrationConsentDialog onAccepted={goOn} onDeclined={() => setWaiting(null)} />,
  };
}
