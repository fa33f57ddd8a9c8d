import { useEffect, useRef, useState } from 'react';
import { keyResetTexts, recoveryKeyTexts } from '../../i18n';
import { fillTextPlaceholders as fill, inBackground, isEnglishAppLocale, useTexts, withTimeout } from '../../platform';
import { Button } from '../../platform/ui';
import { isSyncOn } from '../deviceSync';
import { readDeviceKeyInfo } from '../keys/deviceKey';
import { autoBackupKeyFingerprint, createBackupRecoveryKey, readTypedKey } from '../keys/keyForm';
import { loadAutoBackupKey } from '../keys/keyStores';
import { openKeyWrapStore, resolveKeyWrapPlace } from '../keys/keyWrapStore';
import { Actions, Secondary, SecretField, Status, useAction, Warning } from '../parts';
import { sendKeyToAccount } from '../vault/vaultService';
import { hasUnfinishedKeyReset, onKeyResetChange } from './journal';
import {
  finishKeyReset,
  finishSwappedKeyReset,
  type KeyResetOutcome,
  rollBackKeyReset,
  startKeyReset,
} from './keyReset';
import { saveKeyFile, saveOldKeyFile } from './keyTextFiles';
import { type HeldPassword, PasswordBox } from './PasswordBox';
import { ResetResult } from './ResetResult';

const isKeyResetConfirmText = (text: string, oldNo: string): boolean =>
  ['초기화', oldNo.slice(-4), ...(isEnglishAppLocale() ? ['reset'] : [])].includes(text.trim().toLowerCase());

const ACCOUNT_PATIENCE_MS = 15_000;

/** The five steps to a new recovery key. `oldNo`: the check number of the present one. */
export function KeyResetDialog({ oldNo, onClose }: { oldNo: string; onClose(): void }) {
  const t = useTexts(keyResetTexts);
  const { newKey: makeKey } = useTexts(recoveryKeyTexts);
  const [step, setStep] = useState(1);
  const [syncNo, setSyncNo] = useState<string | null>(null);
  const [oldKey, setOldKey] = useState<string | null>(null);
  const [confirmation, setConfirmation] = useState('');
  const [typed, setTyped] = useState({ text: '', mustBeSaved: false });
  const [newNo, setNewNo] = useState('');
  const [held, setHeld] = useState<HeldPassword | null>(null);
  const [outcome, setOutcome] = useState<KeyResetOutcome | null>(null);
  const [hasEnded, setHasEnded] = useState(false);
  const { busy, message, failed, setMessage, run } = useAction();
  // Another backup may have come after the first one failed. While one of the buttons here works, it tells the end itself.
  const lacksBackup = outcome?.kind === 'swapped-backup-failed' && (busy || !hasEnded);
  useEffect(() => onKeyResetChange(() => setHasEnded(!hasUnfinishedKeyReset())), []);
  const newKey = readTypedKey(typed.text);
  const title = useRef<HTMLHeadingElement>(null);
  // The button that led here is gone or disabled, and the focus with it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step and each outcome has buttons of its own
  useEffect(() => title.current?.focus(), [step, outcome, held?.password]);
  useEffect(() => void readDeviceKeyInfo().then(({ syncFp }) => setSyncNo(syncFp)), []);
  useEffect(() => {
    setNewNo('');
    if (newKey) void autoBackupKeyFingerprint(newKey).then(setNewNo);
  }, [newKey]);

  function goTo(next: number) {
    setMessage('');
    setStep(next);
  }

  async function saveOld() {
    const saved = await saveOldKeyFile(oldNo);
    if (saved) setOldKey(await loadAutoBackupKey());
    return saved;
  }

  async function saveNew() {
    const saved = await saveKeyFile(typed.text);
    if (saved) setTyped({ ...typed, mustBeSaved: false });
    return saved;
  }

  /** With both keys and the whole ring, so that the password opens the backups from before and after. */
  async function rewrap(...keys: (string | null)[]): Promise<string> {
    if (!held?.password) return '';
    const ring = [...keys.flatMap((key) => key ?? []), ...held.ring];
    const written = await openKeyWrapStore(resolveKeyWrapPlace())
      .write(ring, held.password)
      .catch(() => null);
    if (!written?.ok) return t.rewrapFailed;
    return held.isNew ? t.rewrappedNew : t.rewrapped;
  }

  const sendToAccount = () => sendKeyToAccount(held?.password);

  /** Only once there is no way back to the old key. Without an account there is no device that waits for it. */
  async function tellAccount({ syncWasOn }: { syncWasOn: boolean }): Promise<string> {
    const hasIt = await withTimeout(sendToAccount(), ACCOUNT_PATIENCE_MS).catch(() => false);
    return hasIt || !syncWasOn ? '' : t.notInAccount;
  }

  async function start() {
    setStep(5);
    const result = await startKeyReset(newKey ?? '', (reached) => setMessage(`${t.steps[reached]}…`));
    setOutcome(result);
    if (!('backup' in result)) return '';
    const written = await rewrap(newKey, oldKey);
    return result.kind === 'done' ? `${written} ${await tellAccount(result)}`.trim() : written;
  }

  async function retryBackup() {
    const backup = await finishSwappedKeyReset();
    if (!outcome || !('backup' in outcome)) return message;
    setOutcome({ ...outcome, backup, kind: backup.ok ? 'done' : outcome.kind });
    return backup.ok ? `${message} ${await tellAccount(outcome)}`.trim() : message;
  }

  async function rollBack() {
    const isBack = (await rollBackKeyReset()) === 'rolled-back';
    const syncTurnedOff = outcome !== null && 'backup' in outcome && outcome.syncWasOn;
    setOutcome(isBack ? { kind: 'rolled-back', syncTurnedOff } : { kind: 'rollback-failed' });
    return isBack ? rewrap(oldKey, newKey) : '';
  }

  async function finish() {
    await finishKeyReset();
    if (outcome?.kind === 'swapped-backup-failed') inBackground('key for the account', sendToAccount);
    onClose();
  }

  const mayGoOn = [
    true,
    oldKey,
    isKeyResetConfirmText(confirmation, oldNo),
    newNo && newNo !== oldNo && !typed.mustBeSaved && held,
  ][step - 1];
  return (
    <section className="hv-backup hv-backup--panel" aria-label={t.start}>
      <h3 ref={title} tabIndex={-1}>
        {[t.s1Title, t.s2Title, t.s3Title, t.s4Title, t.s5Title][step - 1]}{' '}
        <span className="hvi-hint">{fill(t.stepOf, { n: step })}</span>
      </h3>
      {step === 1 && (
        <>
          <p>
            {fill(t.s1Old, { oldNo })} {syncNo && syncNo !== oldNo && fill(t.s1Sync, { syncNo })}
          </p>
          <Warning>{isSyncOn() && t.s1SyncOn}</Warning>
        </>
      )}
      {step === 2 && (
        <>
          <p>{t.s2Body}</p>
          <Actions>
            <Secondary disabled={busy} onClick={() => run(saveOld)}>
              {t.s2Save}
            </Secondary>
          </Actions>
        </>
      )}
      {step === 3 && (
        <label className="hvi-field">
          <span className="hvi-label">{t.s3Input}</span>
          <input
            className="hvi-input"
            autoComplete="off"
            spellCheck={false}
            value={confirmation}
            onChange={(event) => setConfirmation(event.target.value)}
          />
        </label>
      )}
      {step === 4 && (
        <>
          <SecretField
            label={t.s4Input}
            value={typed.text}
            disabled={busy}
            onChange={(text) => setTyped({ text, mustBeSaved: typed.mustBeSaved && text !== '' })}
          />
          <p className="hvi-hint">{newKey ? (newNo === oldNo ? t.s4Same : fill(t.s4Made, { newNo })) : t.s4Format}</p>
          <Actions>
            <Secondary disabled={busy} onClick={() => setTyped({ text: createBackupRecoveryKey(), mustBeSaved: true })}>
              {makeKey}
            </Secondary>
            <Secondary disabled={busy || !newKey} onClick={() => run(saveNew)}>
              {t.s4SaveNew}
            </Secondary>
          </Actions>
          <Warning>{typed.mustBeSaved && t.s4SaveRequired}</Warning>
          <PasswordBox held={held} onReady={setHeld} />
        </>
      )}
      {outcome && <ResetResult outcome={outcome} lacksBackup={lacksBackup} />}
      <Status failed={failed}>{message}</Status>
      {step < 5 ? (
        <Actions>
          {step > 1 && (
            <Secondary disabled={busy} onClick={() => goTo(step - 1)}>
              {t.back}
            </Secondary>
          )}
          <Button disabled={busy || !mayGoOn} onClick={() => (step < 4 ? goTo(step + 1) : run(start))}>
            {step < 4 ? t.next : t.startSwap}
          </Button>
          <Button variant="ghost" disabled={busy} onClick={onClose}>
            {t.cancel}
          </Button>
        </Actions>
      ) : (
        <Actions>
          {lacksBackup && (
            <>
              <Secondary disabled={busy} onClick={() => run(retryBackup)}>
                {t.retryBackup}
              </Secondary>
              <Secondary disabled={busy} onClick={() => run(rollBack)}>
                {t.rollbackBtn}
              </Secondary>
            </>
          )}
          <Button disabled={busy} onClick={finish}>
            {t.finish}
          </Button>
        </Actions>
      )}
    </section>
  );
}
