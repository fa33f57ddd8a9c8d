import { useEffect, useReducer, useRef } from 'react';
import { getVellicordAccountEmail, loginVellicord, VellicordApiError } from '../../api';
import { clearHeldVaultKeys, makeRecoverySheet } from '../../backup';
import { autoBackupTexts, backupTexts, onePassTexts, syncSetupTexts, syncTexts } from '../../i18n';
import { SyncError } from '../../places';
import { hasErrorCode, showConfirmDialog, useTexts } from '../../platform';
import { syncProblemText } from '../engine';
import {
  finishSetup,
  isHeldKeyExpired,
  joinSpaceAgain,
  makeSpaceHere,
  onePassErrorKey,
  runnerOf,
  type SetupFacts,
  type SetupPlace,
  setUpKey,
} from './setupActions';
import { type ConnectionCheckCells, NO_CELLS } from './stepModel';

export interface SetupStepProps {
  facts: SetupFacts;
  /** Reads the facts again. */
  refresh(): Promise<void>;
}

/** How far the wizard has come since it was opened. What is stored stands in the facts. */
interface Progress {
  isBusy: boolean;
  cells: ConnectionCheckCells;
  hasOlderKeys: boolean;
  /** What goes on once the account's password was typed again. */
  waiting: (() => Promise<void>) | null;
  /** What the last press has brought. */
  outcome:
    | { kind: 'problem' | 'notice'; text: string; asksForSpace?: boolean; asksToJoin?: boolean }
    | { kind: 'pause'; retryAfterSeconds: number | undefined }
    | null;
}

/** What a new sync space mends, as the texts say. */
const MENDED_BY_SPACE = ['SYNC_WRONG_KEY', 'SYNC_KEY_MISMATCH', 'SYNC_OBJECT_MISSING'];
const START: Progress = { isBusy: false, cells: NO_CELLS, hasOlderKeys: false, waiting: null, outcome: null };

/** What the wizard's buttons and forms do, and how far that has led. */
export function useSetup({ facts, refresh }: SetupStepProps) {
  const t = useTexts(onePassTexts);
  const { savedTo } = useTexts(backupTexts);
  const { errors: backupErrors } = useTexts(autoBackupTexts);
  const { newSpace, newSpaceConfirm, advice: syncAdvice } = useTexts(syncTexts);
  const { noService, noLease } = useTexts(syncSetupTexts);
  const [progress, change] = useReducer((now: Progress, news: Partial<Progress>) => ({ ...now, ...news }), START);
  const { place } = facts;
  /** Whose password is asked for: a wrong one signs out, and then the service no longer tells. */
  const account = useRef<string | null>(null);
  useEffect(() => clearHeldVaultKeys, []);

  const say = (kind: 'problem' | 'notice', text: string) => change({ outcome: { kind, text } });

  function problemOf(error: unknown): string {
    if (!(error instanceof SyncError)) return t.error[onePassErrorKey(error)];
    // Nothing tries again by itself yet, as the sync's own text has it; and a key that was replaced is no wrong one.
    const advice: Partial<Record<string, string>> = {
      ...(place === 'nas' && { SYNC_PROVIDER_UNAVAILABLE: t.fix.reach, SYNC_OBJECT_MISSING: syncAdvice.noSpace }),
      SYNC_SERVICE_UNAVAILABLE: noService,
      SYNC_LEASE_LOST: noLease,
      SYNC_WRONG_KEY: t.error.syncKey,
    };
    const named = syncProblemText({ error, place: place === 'drive' ? 'gdrive' : 'webdav' });
    return `${t.error.sync} ${advice[error.code] ?? named}`;
  }

  /** One action at a time. An expired key asks for the password, and the action goes on after it. */
  async function run(action: () => Promise<void>): Promise<void> {
    if (progress.isBusy) return;
    change({ isBusy: true, outcome: null });
    try {
      await action();
    } catch (error) {
      if (isHeldKeyExpired(error)) change({ waiting: action });
      else {
        const asksForSpace = hasErrorCode(error, ...MENDED_BY_SPACE);
        const asksToJoin = hasErrorCode(error, 'SYNC_KEY_MISMATCH');
        change({ outcome: { kind: 'problem', text: problemOf(error), asksForSpace, asksToJoin } });
      }
    } finally {
      await refresh();
      change({ isBusy: false });
    }
  }

  async function takeConnection(at: SetupPlace, options?: { startsAnew: boolean }): Promise<void> {
    const reached = { ...NO_CELLS, reach: 'ok', login: 'ok', folder: 'ok' } as const;
    change({ cells: { ...reached, write: 'pending', read: 'pending' } });
    const result = await setUpKey(at, options).catch((error) => {
      change({ cells: reached });
      throw error;
    });
    const found: Partial<Record<typeof result, Partial<ConnectionCheckCells>>> = {
      done: { write: 'ok', read: 'ok' },
      unlisted: { folder: 'fail' },
      unwritten: { write: 'fail', read: 'fail' },
    };
    change({ hasOlderKeys: result === 'older-keys', cells: { ...reached, ...found[result] } });
    if (result === 'needs-password') change({ waiting: () => takeConnection(at, options) });
  }

  async function confirmPassword(password: string): Promise<void> {
    account.current = (await getVellicordAccountEmail()) ?? account.current;
    if (!account.current) return say('problem', t.error.generic);
    try {
      await loginVellicord(account.current, password, 'web');
    } catch (error) {
      if (!(error instanceof VellicordApiError)) throw error;
      const { code, retryAfterSeconds, status } = error;
      if (code === 'RATE_LIMITED') change({ outcome: { kind: 'pause', retryAfterSeconds } });
      else say('problem', status === 401 ? t.reconfirm.wrong : error.message);
      return;
    }
    change({ waiting: null });
    if (progress.waiting) await progress.waiting();
    else if (place && facts.isConnected) await takeConnection(place);
  }

  async function finish(): Promise<void> {
    if (!place) return;
    const result = await finishSetup(place, facts.canSync);
    if (result === 'no-space') {
      const question = { message: t.notice.noSpace, confirmLabel: newSpace };
      if (await showConfirmDialog(question)) await makeSpaceHere();
    } else if (result === 'empty') say('notice', t.notice.emptyWait);
    else if (result === 'backup-failed') {
      const { lastError } = runnerOf(place).getStatus().state;
      say('problem', lastError ? `${t.error.backup} ${backupErrors[lastError]}` : t.error.backup);
    } else clearHeldVaultKeys();
  }

  async function makeSpace(): Promise<void> {
    const question = { message: newSpaceConfirm, confirmLabel: newSpace, tone: 'danger' } as const;
    if (await showConfirmDialog(question)) await run(makeSpaceHere);
  }

  async function startAnew(): Promise<void> {
    const question = { title: t.vault.newKey, message: t.vault.newKeyConfirm, confirmLabel: t.vault.newKey };
    if (place && (await showConfirmDialog({ ...question, tone: 'danger' })))
      await run(() => takeConnection(place, { startsAnew: true }));
  }

  return {
    ...progress,
    run,
    startAnew,
    makeSpace,
    joinAgain: () => run(joinSpaceAgain),
    showCells: (cells: ConnectionCheckCells) => change({ cells }),
    /** The sign-in is part of the action: the next step may show before it has ended. */
    connect(at: SetupPlace, signIn = async () => true) {
      let isSignedIn = false;
      return run(async () => {
        // After the question for the password this runs again, and Google has been asked.
        isSignedIn ||= await signIn();
        if (isSignedIn) await takeConnection(at);
      });
    },
    confirmPassword: (password: string) => run(() => confirmPassword(password)),
    finish: () => run(finish),
    printSheet: (mode: 'file' | 'print') =>
      run(async () => {
        const path = await makeRecoverySheet(mode, place);
        if (path === null) say('problem', t.error.paper);
        else if (path) say('notice', `${savedTo}: ${path}`);
      }),
  };
}

export type Setup = ReturnType<typeof useSetup>;
