import { useEffect } from 'react';
import { createPortal } from 'react-dom';
import { closeBackupTexts } from '../../i18n';
import { useModalLayer, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { useLastBackup, watchClose } from './closeBackup';

function ClosingCard({ onSkip }: { onSkip(): void }) {
  const texts = useTexts(closeBackupTexts);
  const panel = useModalLayer<HTMLElement>(() => {});
  return (
    <section ref={panel} className="hvi-dialog" role="dialog" aria-modal="true" aria-label={texts.title} tabIndex={-1}>
      <div className="hv-exit__closing" role="status">
        <span className="hvi-spinner" aria-hidden />
        <h2 className="hvi-dialog__title">{texts.title}</h2>
        <p className="hv-muted">{texts.hint}</p>
      </div>
      <div className="hvi-dialog__foot">
        <Button variant="secondary" onClick={onSkip}>
          {texts.now}
        </Button>
      </div>
    </section>
  );
}

/** Stands while the window or the app's exit waits for the last backup. */
export function CloseBackupHost() {
  const skip = useLastBackup((state) => state.skip);
  useEffect(watchClose, []);
  return (
    skip &&
    createPortal(
      <div className="hvi-scrim hvi-scrim--exit">
        <ClosingCard onSkip={skip} />
      </div>,
      document.body,
    )
  );
}
