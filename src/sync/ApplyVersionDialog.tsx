import { useEffect, useState } from 'react';
import { syncTexts } from '../i18n';
import { syncErrorText } from '../places';
import { errorMessage, fillTextPlaceholders as fill, useTexts } from '../platform';
import { Button, Dialog } from '../platform/ui';
import { getSyncController, markApplyAndReload, type SyncStatus, syncProblemText } from './engine';

/** So long nobody may have pressed a key before the dialog opens: it must not take a letter of a sentence. */
const QUIET_MS = 5000;

/** True once the user has paused. */
export function useQuietKeyboard(): boolean {
  const [isQuiet, setIsQuiet] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => setIsQuiet(true), QUIET_MS);
    };
    wait();
    window.addEventListener('keydown', wait, true);
    return () => {
      clearTimeout(timer);
      window.removeEventListener('keydown', wait, true);
    };
  }, []);
  return isQuiet;
}

let isAsking = false;

export function ApplyVersionDialog({ status, onLater }: { status: SyncStatus; onLater(): void }) {
  const t = useTexts(syncTexts);
  /** Who opened the question in the settings isn't asked again over it, nor after having put it off there. */
  const [isSecond] = useState(() => isAsking);
  useEffect(() => {
    if (isSecond) return;
    isAsking = true;
    return () => {
      isAsking = false;
    };
  }, [isSecond]);
  const [busy, setBusy] = useState(false);
  const [failure, setFailure] = useState('');
  /** Null until it is known: nobody may apply before having read what becomes of the changes here. */
  const [conflicts, setConflicts] = useState<boolean | null>(null);
  useEffect(() => {
    const look = async () => setConflicts(await (await getSyncController()).willConflict());
    look().catch(() => setConflicts(false));
  }, []);

  async function apply() {
    setBusy(true);
    setFailure('');
    try {
      // On success the page loads again.
      if (!(await markApplyAndReload())) setFailure(syncErrorText(null));
      else return;
    } catch (error) {
      setFailure(errorMessage(error) || syncErrorText(error));
    }
    setBusy(false);
  }

  if (isSecond) return null;
  return (
    <Dialog
      title={t.applyTitle}
      onClose={() => !busy && onLater()}
      actions={
        <>
          <Button variant="secondary" disabled={busy} data-autofocus onClick={onLater}>
            {t.applyLater}
          </Button>
          <Button disabled={busy || conflicts === null} aria-busy={busy || conflicts === null} onClick={apply}>
            {t.applyNow}
          </Button>
        </>
      }
    >
      <p>{fill(t.applyBody, { device: status.readyFromLabel || t.noTime, generation: status.readyGeneration ?? 0 })}</p>
      {conflicts && <p>{t.applyConflict}</p>}
      {(failure || status.error) && (
        <p role="alert" className="hvi-error">
          {failure || syncProblemText(status)}
        </p>
      )}
    </Dialog>
  );
}
