import { openAccount } from '../shell';
import './SyncPanel.css';
import { useEffect, useState } from 'react';
import { hasVellicordSession, readServiceInfo, whenSignInIsOver } from '../api';
import { loadAutoBackupKey } from '../backup';
import { syncSetupTexts, syncTexts } from '../i18n';
import { SyncError } from '../places';
import { isCertificateSkipSaved } from '../places/webdav';
import { errorMessage, fillTextPlaceholders as fill, hasErrorCode, showConfirmDialog, useTexts } from '../platform';
import { Button, Fold, PasswordInput } from '../platform/ui';
import { ApplyVersionDialog } from './ApplyVersionDialog';
import {
  createNewSpace,
  disableSync,
  enableAsFirstDevice,
  getServerSyncSpaceState,
  joinExistingSpace,
  syncAgain,
  syncProblemText,
  useSyncStatus,
} from './engine';
import { LocalCopies, timeText } from './LocalCopies';

/** Where the advice for setting up is another one than that for a sync that runs. */
const REFUSALS: Partial<Record<string, string>> = {
  SYNC_OBJECT_MISSING: 'noSpace',
  SYNC_LEASE_LOST: 'editedElsewhere',
};

/** One action at a time; what it gives, or why it failed, becomes the message. */
function useAction() {
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState('');
  async function run(action: () => Promise<string>): Promise<void> {
    setBusy(true);
    setMessage('');
    setMessage(await action().catch(errorMessage));
    setBusy(false);
  }
  return { busy, message, setMessage, run };
}

/** For the row under which the panel lies. */
export function SyncRowSummary() {
  return useTexts(syncTexts).phase[useSyncStatus().phase];
}

/** Device sync in the settings: how it stands, what to do, and the copies that were set aside. */
export function SyncPanel() {
  const t = useTexts(syncTexts);
  const { noService } = useTexts(syncSetupTexts);
  const status = useSyncStatus();
  const { phase, error } = status;
  const { busy, message, setMessage, run } = useAction();
  const [typedKey, setTypedKey] = useState('');
  const isOn = phase !== 'off' && phase !== 'unsupported';
  const [isApplying, setIsApplying] = useState(false);
  // What most find out, so that nothing moves when the answer comes. Whoever syncs has set up a shared service.
  const [isShared, setIsShared] = useState(isOn);
  /** Why joining a space or making one did not work. */
  const [refusal, setRefusal] = useState('');
  // The steps at the top of the page may have turned it on: then what failed here is over.
  // biome-ignore lint/correctness/useExhaustiveDependencies: that is all it follows
  useEffect(() => {
    setMessage('');
    setRefusal('');
  }, [isOn]);
  useEffect(
    () =>
      void readServiceInfo().then(
        (service) => setIsShared(service.isShared),
        // Only a shared one can be out of reach.
        () => setIsShared(true),
      ),
    [],
  );

  async function keyToUse(typed: string): Promise<string> {
    // The account may be about to bring this device another key.
    await whenSignInIsOver();
    const key = typed || (await loadAutoBackupKey());
    if (!hasVellicordSession()) throw new Error(t.needsSignIn);
    if (!key) throw new Error(t.noDeviceKey);
    return key;
  }
  const withKey = (use: (key: string) => Promise<unknown>, typed = typedKey.trim()) =>
    run(async () => {
      setRefusal('');
      await use(await keyToUse(typed)).catch((cause) => {
        if (cause instanceof SyncError) setRefusal(REFUSALS[cause.code] ?? cause.code);
        // Nothing tries again by itself here, as the sync's own text has it.
        if (hasErrorCode(cause, 'SYNC_SERVICE_UNAVAILABLE')) throw new Error(noService);
        throw cause;
      });
      setTypedKey('');
      return '';
    });
  const join = (key: string) => joinExistingSpace(key, { orKnown: !typedKey.trim() });
  const turnOn = () =>
    withKey(async (key) => {
      const account = await getServerSyncSpaceState();
      if (account === 'unknown') throw new SyncError('SYNC_SERVICE_UNAVAILABLE');
      await (account === 'exists' ? join(key) : enableAsFirstDevice(key));
    });
  // With another key than its backups have, no other device of the account could join it.
  const makeSpace = () =>
    withKey(async (key) => {
      if (await showConfirmDialog({ message: t.newSpaceConfirm, confirmLabel: t.newSpace, tone: 'danger' }))
        await createNewSpace(key);
    }, '');
  const quietly = (action: () => Promise<unknown>) => run(async () => action().then(() => ''));

  const nasAdvice = isCertificateSkipSaved() ? t.certSkipBlocked : t.needsWebdavHint;
  const connectionAdvice = status.place === 'gdrive' ? t.needsDriveHint : nasAdvice;
  const advices = new Map(Object.entries(t.advice));
  const advice = [refusal, phase, error?.code ?? ''].map((problem) => advices.get(problem)).find(Boolean);
  return (
    <section className="hv-sync" aria-label={t.panelTitle}>
      <p className="hvi-hint">{t.panelHint}</p>
      {phase === 'unsupported' ? (
        <p>{t.unsupported}</p>
      ) : (
        <>
          <p role="status">
            <b>{t.phase[phase]}</b>
            {isOn && ` · ${fill(t.generation, { generation: status.readyGeneration ?? status.baseGeneration })}`}
          </p>
          {isOn && (
            <p className="hvi-hint">
              {fill(t.lastUpload, { time: timeText(status.lastUploadAt, t.noTime) })} ·{' '}
              {fill(t.lastDownload, { time: timeText(status.lastDownloadAt, t.noTime) })}
            </p>
          )}
          {error && <p className="hvi-note hvi-note--warn">{syncProblemText(status)}</p>}
          {advice && <p>{advice}</p>}
          {phase === 'needs-webdav' && <p>{connectionAdvice}</p>}
          {phase === 'signed-out' && <p>{t.signedOut}</p>}
          <div className="hv-sync__actions">
            {!isOn && (
              <Button disabled={busy} onClick={turnOn}>
                {t.enable}
              </Button>
            )}
            {status.readyGeneration !== null && (
              <Button disabled={busy} onClick={() => setIsApplying(true)}>
                {t.applyNow}
              </Button>
            )}
            {phase === 'signed-out' && <Button onClick={openAccount}>{t.signIn}</Button>}
            {isOn && phase !== 'signed-out' && (
              <Button variant="secondary" disabled={busy} onClick={() => quietly(syncAgain)}>
                {t.syncNow}
              </Button>
            )}
            {isOn && (
              <Button variant="ghost" disabled={busy} onClick={() => quietly(disableSync)}>
                {t.disable}
              </Button>
            )}
          </div>
          {isApplying && <ApplyVersionDialog status={status} onLater={() => setIsApplying(false)} />}
          <p className="hv-sync__message" role="status">
            {message}
          </p>
          {!isShared && <p className="hvi-hint">{t.notShared}</p>}
          <Fold key={String(Boolean(advice))} title={t.joinTitle} open={Boolean(advice)}>
            <div className="hv-sync">
              <p className="hvi-hint">{t.joinHint}</p>
              <PasswordInput
                className="hvi-input"
                aria-label={t.keyInputLabel}
                placeholder={t.keyInputLabel}
                autoComplete="off"
                spellCheck={false}
                value={typedKey}
                onChange={(event) => setTypedKey(event.target.value)}
              />
              <p className="hvi-hint">{t.keyInputHint}</p>
              <p className="hvi-hint">{t.newSpaceNote}</p>
              <div className="hv-sync__actions">
                <Button variant="secondary" disabled={busy} onClick={() => withKey(join)}>
                  {t.keyJoin}
                </Button>
                <Button variant="secondary" disabled={busy} onClick={makeSpace}>
                  {t.newSpace}
                </Button>
              </div>
            </div>
          </Fold>
        </>
      )}
      <LocalCopies key={`${status.baseGeneration} ${status.lastDownloadAt}`} busy={busy} run={run} />
      <p className="hvi-hint">{t.travels}</p>
      <p className="hvi-hint">{t.stays}</p>
    </section>
  );
}
