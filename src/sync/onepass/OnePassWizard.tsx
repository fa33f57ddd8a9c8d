import { openAccount } from '../../shell';
import './onePass.css';
import { useEffect, useState } from 'react';
import { getVellicordAccountEmail, hasVellicordSession, loginVellicord, VellicordApiError } from '../../api';
import { SignInPauseNotice } from '../../api/ui';
import {
  clearHeldVaultKeys,
  dismissRingTrimNotice,
  getAutoBackupRunner,
  getVaultState,
  hasRingTrimNotice,
  hasUsableKeyWrapKek,
  makeRecoverySheet,
  mergeLegacyBackupPassword,
  noteOnPaper,
  unlockVaultWithRecoveryKey,
} from '../../backup';
import { backupTexts, onePassTexts, syncTexts } from '../../i18n';
import { SyncError, syncErrorText, writeHomeChoice } from '../../places';
import { showConfirmDialog, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { syncProblemText, useSyncStatus } from '../engine';
import { DriveConnect } from './DriveConnect';
import { NasConnectForm } from './NasConnectForm';
import { ConnectionCheckCellList, OnePassFrame } from './OnePassFrame';
import { PlaceStep } from './PlaceStep';
import { RecoveryPaperSection } from './RecoveryPaperSection';
import { ResetNoticeBox } from './ResetNoticeBox';
import { SecretForm } from './SecretForm';
import {
  choosePlace,
  finishSetup,
  isHeldKeyExpired,
  makeSpaceHere,
  onePassErrorKey,
  type SetupFacts,
  type SetupPlace,
  setUpKey,
} from './setupActions';
import { buildOnePassView, cellsOf, NO_CELLS, type OnePassAction, type OnePassStepInput } from './stepModel';

interface WizardProps {
  facts: SetupFacts;
  /** Reads the facts again. */
  refresh(): Promise<void>;
}

export function inputOf(facts: SetupFacts, syncPhase: OnePassStepInput['syncPhase']): OnePassStepInput {
  return { ...facts, loggedIn: hasVellicordSession(), vault: getVaultState(), cells: NO_CELLS, syncPhase };
}

/** Leads from nothing to backups and synced devices that look after themselves. */
export function OnePassWizard({ facts, refresh }: WizardProps) {
  const t = useTexts(onePassTexts);
  const { savedTo } = useTexts(backupTexts);
  const { newSpace } = useTexts(syncTexts);
  const syncStatus = useSyncStatus();
  const { phase } = syncStatus;
  const [cells, setCells] = useState(NO_CELLS);
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState('');
  const [notice, setNotice] = useState('');
  const [pause, setPause] = useState<{ retryAfterSeconds?: number } | null>(null);
  const [hasOlderKeys, setHasOlderKeys] = useState(false);
  /** What goes on once the account's password was typed again. */
  const [waiting, setWaiting] = useState<(() => Promise<void>) | null>(null);
  useEffect(() => clearHeldVaultKeys, []);

  const input = { ...inputOf(facts, phase), cells };
  const view = buildOnePassView(input);
  const { place } = facts;
  const asksPassword =
    waiting !== null ||
    (view.step === 'check' && input.vault === 'none' && facts.isConnected && !hasOlderKeys && !hasUsableKeyWrapKek()) ||
    // The sign-in could not read the account's key.
    (view.step === 'place' && input.vault === 'unknown');

  /** One action at a time. An expired key asks for the password, and the action goes on after it. */
  async function run(action: () => Promise<void>): Promise<void> {
    if (busy) return;
    setBusy(true);
    setProblem('');
    setNotice('');
    setPause(null);
    try {
      await action();
    } catch (error) {
      if (isHeldKeyExpired(error)) setWaiting(() => action);
      else if (error instanceof SyncError) {
        // Nothing tries again by itself yet, as the sync's own text has it; and a key that was replaced is no wrong one.
        const advice: Partial<Record<string, string>> = {
          SYNC_PROVIDER_UNAVAILABLE: t.fix.reach,
          SYNC_WRONG_KEY: t.error.syncKey,
        };
        setProblem(`${t.error.sync} ${advice[error.code] ?? syncErrorText(error)}`);
      } else setProblem(t.error[onePassErrorKey(error)]);
    } finally {
      await refresh();
      setBusy(false);
    }
  }

  async function takeConnection(at: SetupPlace, options?: { startsAnew: boolean }): Promise<void> {
    const reached = { ...NO_CELLS, reach: 'ok', login: 'ok', folder: 'ok' } as const;
    setCells({ ...reached, write: 'pending', read: 'pending' });
    const result = await setUpKey(at, options).catch((error) => {
      setCells(reached);
      throw error;
    });
    setHasOlderKeys(result === 'older-keys');
    if (result === 'done') setCells({ ...reached, write: 'ok', read: 'ok' });
    else if (result === 'unlisted') setCells({ ...reached, folder: 'fail' });
    else if (result === 'unwritten') setCells({ ...reached, write: 'fail', read: 'fail' });
    else setCells(reached);
    if (result === 'needs-password') setWaiting(() => () => takeConnection(at, options));
  }

  async function confirmPassword(password: string): Promise<void> {
    const email = await getVellicordAccountEmail();
    if (!email) return setProblem(t.error.generic);
    try {
      await loginVellicord(email, password, 'web');
    } catch (error) {
      if (!(error instanceof VellicordApiError)) throw error;
      if (error.code === 'RATE_LIMITED') setPause({ retryAfterSeconds: error.retryAfterSeconds });
      else setProblem(error.status === 401 ? t.reconfirm.wrong : error.message);
      return;
    }
    setWaiting(null);
    if (waiting) await waiting();
    else if (place && facts.isConnected) await takeConnection(place);
  }

  async function finish(): Promise<void> {
    if (!place) return;
    const result = await finishSetup(place, facts.canSync);
    if (result === 'no-space') {
      const question = { message: t.notice.noSpace, confirmLabel: newSpace };
      if (await showConfirmDialog(question)) await makeSpaceHere();
    } else if (result === 'empty') setNotice(t.notice.emptyWait);
    else if (result === 'backup-failed') setProblem(t.error.backup);
    else clearHeldVaultKeys();
  }

  const printSheet = (mode: 'file' | 'print') =>
    run(async () => {
      const path = await makeRecoverySheet(mode, place);
      if (path === null) setProblem(t.error.paper);
      else if (path) setNotice(`${savedTo}: ${path}`);
    });

  const actions: Partial<Record<OnePassAction, () => unknown>> = {
    login: openAccount,
    recheck: refresh,
    startCheck: () => place && run(() => takeConnection(place)),
    retryCheck: () => place && run(() => takeConnection(place)),
    finishSetup: () => run(finish),
    retrySync: () => run(finish),
  };

  async function startAnew(): Promise<void> {
    const question = { title: t.vault.newKey, message: t.vault.newKeyConfirm, confirmLabel: t.vault.newKey };
    if (place && (await showConfirmDialog({ ...question, tone: 'danger' })))
      await run(() => takeConnection(place, { startsAnew: true }));
  }

  // The form of a NAS says itself what stopped it, and more exactly.
  const fix = view.step === 'check' && place === 'nas' && !facts.isConnected ? undefined : view.fix;
  return (
    // One question at a time: what comes next would hide that the password is asked for.
    <OnePassFrame
      view={{ ...view, fix, action: asksPassword ? undefined : view.action }}
      busy={busy}
      onAction={(action) => actions[action]?.()}
    >
      <ResetNoticeBox isConnected={facts.isConnected} />
      {asksPassword && (
        <SecretForm
          title={t.reconfirm.title}
          body={t.reconfirm.body}
          label={t.reconfirm.title}
          button={t.reconfirm.button}
          busy={busy}
          onSubmit={(password) => run(() => confirmPassword(password))}
        />
      )}
      {view.step === 'login' && <p>{t.login.body}</p>}
      {view.step === 'place' && input.vault === 'locked' && (
        <SecretForm
          title={t.vault.recoveryTitle}
          body={t.vault.inputGuide}
          label={t.vault.recoveryLabel}
          button={t.vault.unlock}
          busy={busy}
          onSubmit={(key) => run(() => unlockVaultWithRecoveryKey(key))}
        />
      )}
      {view.step === 'place' && !view.fix && ['none', 'open'].includes(input.vault) && (
        <PlaceStep
          hasGoogleClient={facts.hasGoogleClient}
          busy={busy}
          onChoose={(chosen) => run(async () => choosePlace(chosen))}
        />
      )}
      {view.step === 'check' && (
        <>
          {asksPassword ? null : hasOlderKeys && input.vault === 'none' ? (
            <>
              <SecretForm
                title={t.vault.legacyTitle}
                body={t.vault.legacyBody}
                label={t.vault.legacyLabel}
                button={t.vault.merge}
                busy={busy}
                onSubmit={(password) => run(async () => void (await mergeLegacyBackupPassword(password)))}
              />
              <div className="hv-connect__actions">
                <Button variant="ghost" disabled={busy} onClick={startAnew}>
                  {t.vault.newKey}
                </Button>
              </div>
            </>
          ) : place === 'nas' ? (
            <NasConnectForm disabled={busy} onCells={setCells} onConnected={() => run(() => takeConnection('nas'))} />
          ) : (
            <DriveConnect
              disabled={busy}
              onConnect={(signIn) =>
                run(async () => {
                  if (await signIn()) await takeConnection('drive');
                })
              }
            />
          )}
          <ConnectionCheckCellList cells={cellsOf(input)} />
          <div>
            <Button variant="ghost" size="sm" disabled={busy} onClick={() => run(async () => writeHomeChoice(null))}>
              {t.place.other}
            </Button>
          </div>
        </>
      )}
      {view.step === 'paper' && (
        <RecoveryPaperSection
          busy={busy}
          isKept={facts.hasPaper}
          onMake={printSheet}
          onKept={(isKept) => {
            noteOnPaper(isKept ? getAutoBackupRunner().getStatus().keyFingerprint : null);
            void refresh();
          }}
        />
      )}
      {view.step === 'finish' && (
        <>
          {view.fix === 'syncError' && <p>{syncProblemText(syncStatus)}</p>}
          <p role="status">{busy ? t.finish.working : facts.canSync ? t.finish.bodySync : t.finish.body}</p>
          {!facts.isShared && <p className="hvi-hint">{t.notice.ownService}</p>}
        </>
      )}
      {problem && (
        <p role="alert" className="hvi-error">
          {problem}
        </p>
      )}
      {pause && <SignInPauseNotice {...pause} />}
      {notice && <p role="status">{notice}</p>}
      {hasRingTrimNotice() && (
        <div className="hvi-note hv-onepass__notice">
          <p>{t.notice.ringTrimmed}</p>
          <Button variant="ghost" size="sm" onClick={dismissRingTrimNotice}>
            {t.reset.close}
          </Button>
        </div>
      )}
    </OnePassFrame>
  );
}
