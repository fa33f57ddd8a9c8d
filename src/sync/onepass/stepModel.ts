import type { onePassTexts } from '../../i18n';
import type { WebDavCheckRow } from '../../places/webdav';
import type { SyncPhase } from '../engine';

type Texts = ReturnType<typeof onePassTexts>;
export type OnePassAction = keyof Texts['action'];

const CELLS = ['reach', 'login', 'folder', 'write', 'read'] as const;
export type ConnectionCheckCells = Record<(typeof CELLS)[number], 'ok' | 'fail' | 'pending' | null>;

export const NO_CELLS: ConnectionCheckCells = { reach: null, login: null, folder: null, write: null, read: null };

export interface OnePassStepInput {
  loggedIn: boolean;
  /** Whether this device can keep a key. */
  hasKeyStore: boolean;
  vault: 'unknown' | 'none' | 'locked' | 'open';
  place: 'drive' | 'nas' | null;
  /** The place can be reached with the login that is kept here. */
  isConnected: boolean;
  cells: ConnectionCheckCells;
  /** The key was made on this device, so nobody has written it down yet. */
  needsPaper: boolean;
  hasPaper: boolean;
  /** Off as well where the account has a service that no second computer can reach. */
  canSync: boolean;
  syncPhase: SyncPhase;
  /** The first backup is made, or there is nothing to back up. */
  isBackedUp: boolean;
}

interface OpenStep {
  summary: keyof Texts['summary'];
  action?: OnePassAction;
  /** Why the step can't go on. */
  fix?: keyof Texts['fix'];
}

export type OnePassStepKey = keyof Texts['step'];
export const ONEPASS_STEPS: readonly OnePassStepKey[] = ['login', 'place', 'check', 'paper', 'finish'];

export interface OnePassView {
  /** The first step that isn't done. */
  step: OnePassStepKey | 'done';
  steps: { key: OnePassStepKey; state: 'done' | 'current' | 'warn' | 'todo'; summary?: keyof Texts['summary'] }[];
  action?: OnePassAction;
  fix?: keyof Texts['fix'];
}

const OFF: readonly SyncPhase[] = ['off', 'unsupported', 'needs-key', 'needs-webdav'];
export const needsSyncSetup = (phase: SyncPhase): boolean => OFF.includes(phase);

export const cellsOf = ({ vault, isConnected, cells }: OnePassStepInput): ConnectionCheckCells =>
  vault === 'open' && isConnected ? { reach: 'ok', login: 'ok', folder: 'ok', write: 'ok', read: 'ok' } : cells;

/** There is no folder of the user's own whose permissions could be wrong. */
const DRIVE_FIXES: { [Cell in (typeof CELLS)[number]]?: keyof Texts['fix'] } = {
  folder: 'driveList',
  write: 'driveWrite',
};

/** What each step still asks for; a text alone means that it is done. */
const RULES: Record<OnePassStepKey, (input: OnePassStepInput) => OpenStep | keyof Texts['summary']> = {
  login: ({ loggedIn }) => (loggedIn ? 'loggedIn' : { summary: 'notLoggedIn', action: 'login' }),

  place({ hasKeyStore, vault, place }) {
    if (!hasKeyStore) return { summary: 'noKeyStore', fix: 'noKeyStore', action: 'recheck' };
    if (vault === 'unknown') return { summary: 'vaultLoading' };
    if (vault === 'locked') return { summary: 'vaultLocked' };
    if (!place) return { summary: 'placeNone' };
    return place === 'drive' ? 'placeDrive' : 'placeNas';
  },

  check(input) {
    const cells = cellsOf(input);
    const failed = CELLS.find((cell) => cells[cell] === 'fail');
    const fix = (failed && input.place === 'drive' && DRIVE_FIXES[failed]) || failed;
    if (fix) return { summary: 'checkFail', fix, action: input.isConnected ? 'retryCheck' : undefined };
    if (CELLS.every((cell) => cells[cell] === 'ok')) return 'checkOk';
    if (CELLS.some((cell) => cells[cell] === 'pending')) return { summary: 'checkPending' };
    // Without a connection the step's own form leads on.
    return input.isConnected ? { summary: 'checkOk', action: 'startCheck' } : { summary: 'checkNotStarted' };
  },

  paper({ needsPaper, hasPaper }) {
    if (!needsPaper) return 'paperSkipped';
    return hasPaper ? 'paperSaved' : { summary: 'paperNeeded' };
  },

  finish({ canSync, syncPhase, isBackedUp }) {
    if (canSync && syncPhase === 'error') return { summary: 'stopped', fix: 'syncError', action: 'retrySync' };
    const isDone = isBackedUp && (!canSync || !needsSyncSetup(syncPhase));
    return isDone ? 'finished' : { summary: 'notFinished', action: 'finishSetup' };
  },
};

export function buildOnePassView(input: OnePassStepInput): OnePassView {
  const view: OnePassView = { step: 'done', steps: [] };
  for (const key of ONEPASS_STEPS) {
    const found = view.step === 'done' ? RULES[key](input) : null;
    if (typeof found === 'string') view.steps.push({ key, state: 'done', summary: found });
    else if (found) {
      Object.assign(view, { step: key, action: found.action, fix: found.fix });
      view.steps.push({ key, state: found.fix ? 'warn' : 'current', summary: found.summary });
    } else view.steps.push({ key, state: 'todo' });
  }
  return view;
}

/** What the rows of the NAS test tell. Writing and reading are tried later, with the key file. */
export function cellsFromRows(rows: readonly WebDavCheckRow[], isTesting: boolean): ConnectionCheckCells {
  const cell = (...numbers: number[]) => {
    const states = numbers.map((number) => rows.find(({ row }) => row === number)?.state);
    if (states.includes('fail')) return 'fail';
    if (states.every((state) => state === 'ok')) return 'ok';
    return isTesting ? 'pending' : null;
  };
  return { ...NO_CELLS, reach: cell(1, 2), login: cell(3), folder: cell(4) };
}
