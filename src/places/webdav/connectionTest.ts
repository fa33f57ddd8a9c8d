import type { connectCheckTexts } from '../../i18n';
import { type Cancelable, isAbortError } from '../../platform';
import type { NasFolderRequest } from './nasFolders';
import { isFetchFailure, WebDavNetworkError, type WebDavNetworkReason, WebDavStatusError } from './request';

export type WebDavCheckState = 'ok' | 'fail' | 'later' | 'warn' | 'skipped' | 'na';
export type WebDavCheckReason = keyof ReturnType<typeof connectCheckTexts>['reasons'];

export interface WebDavCheckRow {
  /** 1 address, 2 certificate, 3 sign-in, 4 folder, 5 remembering the login, 6 automatic backup. */
  row: number;
  state: WebDavCheckState;
  reason?: WebDavCheckReason;
  /** A status, or the time of the next backup. */
  detail?: string;
}

export type WebDavTestStage = 'root' | 'folder';
export type WebDavTestOutcome = { kind: 'ok' | 'cancelled' | 'network' | 'app' } | { kind: 'http'; status: number };

interface Failure {
  outcome: WebDavTestOutcome;
  networkReason?: WebDavNetworkReason;
}

export type WebDavProbeResult =
  { kind: 'connected'; files: string[] } | ({ kind: 'failed'; stage: WebDavTestStage } & Failure);

export function classifyWebDavTestError(error: unknown): Failure {
  if (error instanceof WebDavNetworkError) return { outcome: { kind: 'network' }, networkReason: error.reason };
  if (error instanceof WebDavStatusError) return { outcome: { kind: 'http', status: error.status } };
  return { outcome: { kind: isFetchFailure(error) ? 'network' : 'app' } };
}

interface Probe extends Cancelable {
  request: NasFolderRequest;
  rootUrl: URL;
  folderUrl: URL | null;
  listBackups(): Promise<string[]>;
  classifyError?: typeof classifyWebDavTestError;
}

export async function probeWebDavConnection(probe: Probe): Promise<WebDavProbeResult> {
  const { request, rootUrl, folderUrl, signal, classifyError = classifyWebDavTestError } = probe;
  async function failureOf(step: () => Promise<unknown>): Promise<Failure | null> {
    try {
      await step();
      return null;
    } catch (error) {
      if (isAbortError(error)) throw error;
      return classifyError(error);
    } finally {
      signal?.throwIfAborted();
    }
  }
  const open = (url: URL) =>
    failureOf(async () => {
      const { status } = await request('PROPFIND', url);
      if (status !== 207) throw new WebDavStatusError(status, '{status}');
    });

  const atRoot = await open(rootUrl);
  // Many servers speak WebDAV only under a path, and answer anything at their root.
  const decides = ({ outcome }: Failure) =>
    !folderUrl || outcome.kind === 'network' || (outcome.kind === 'http' && outcome.status === 401);
  if (atRoot && decides(atRoot)) return { kind: 'failed', stage: 'root', ...atRoot };

  let files: string[] = [];
  const list = async () => {
    files = await probe.listBackups();
  };
  const failure = (folderUrl && (await open(folderUrl))) ?? (await failureOf(list));
  return failure ? { kind: 'failed', stage: folderUrl ? 'folder' : 'root', ...failure } : { kind: 'connected', files };
}

type Stop = [row: number, reason: WebDavCheckReason, detail?: string];

const NETWORK_STOPS: Record<WebDavNetworkReason, Stop> = {
  'host-not-found': [1, 's1NotFound'],
  timeout: [1, 's1NoAnswer'],
  certificate: [2, 's2Fail'],
  unknown: [1, 's12Merged'],
};

const HTTP_STOPS: Record<number, Record<WebDavTestStage, Stop>> = {
  401: { root: [3, 's3Fail'], folder: [3, 's3Fail'] },
  403: { root: [4, 's4RootDenied'], folder: [4, 's4Denied'] },
  404: { root: [1, 's1NotWebdav'], folder: [4, 's4MissingPort'] },
  405: { root: [1, 's1NotWebdav'], folder: [1, 's1NotWebdav'] },
};

function httpStop(status: number, stage: WebDavTestStage): Stop {
  if (status === 429 || status >= 500) return [1, 's1Server'];
  if (status >= 300 && status < 400) return [1, 's1Redirect'];
  return HTTP_STOPS[status]?.[stage] ?? [1, 's1Unexpected', String(status)];
}

const PASSED: readonly WebDavCheckRow[] = [
  { row: 1, state: 'ok', reason: 's1Ok' },
  { row: 2, state: 'ok', reason: 's2Ok' },
  { row: 3, state: 'ok', reason: 's3Ok' },
  // Whether it can be written to shows at the first backup.
  { row: 4, state: 'later', reason: 's4Open' },
];

const skipped = (row: number): WebDavCheckRow => ({ row, state: 'skipped' });

const stoppedAt = ([at, reason, detail]: Stop): WebDavCheckRow[] =>
  PASSED.map((passed) => {
    if (passed.row === at) return { row: at, state: 'fail', reason, detail };
    return passed.row < at ? passed : skipped(passed.row);
  });

/** Rows 1 to 4. */
export function webDavTestRows(
  stage: WebDavTestStage,
  outcome: WebDavTestOutcome,
  networkReason: WebDavNetworkReason = 'unknown',
): WebDavCheckRow[] {
  if (outcome.kind === 'http') return stoppedAt(httpStop(outcome.status, stage));
  if (outcome.kind === 'network') return stoppedAt(NETWORK_STOPS[networkReason]);
  if (outcome.kind === 'app') return stoppedAt([1, 'appError']);
  return outcome.kind === 'ok' ? [...PASSED] : [];
}

export const webDavTestErrorRows = (stage: WebDavTestStage, outcome: WebDavTestOutcome): WebDavCheckRow[] =>
  outcome.kind === 'cancelled' ? [] : [...webDavTestRows(stage, outcome), skipped(5), skipped(6)];

type Rule = readonly [holds: boolean, state: WebDavCheckState, reason?: WebDavCheckReason];

function firstThatHolds(row: number, rules: readonly Rule[]): WebDavCheckRow | null {
  const rule = rules.find(([holds]) => holds);
  return rule ? { row, state: rule[1], reason: rule[2] } : null;
}

interface RememberFacts {
  connectOk: boolean;
  remember: boolean;
  secureStorage: boolean;
  settingsStored: boolean;
  /** The password was saved; or deleted, when it isn't to be remembered. */
  credentialStored: boolean;
}

export const webDavRememberRow = (facts: RememberFacts): WebDavCheckRow =>
  firstThatHolds(5, [
    [!facts.connectOk, 'skipped'],
    [!facts.settingsStored, 'fail', 's5SettingsFail'],
    [!facts.secureStorage, 'na', 's5NoStore'],
    [!facts.credentialStored, 'fail', facts.remember ? 's5Fail' : 's5ClearFail'],
    [!facts.remember, 'warn', 's5Off'],
  ]) ?? { row: 5, state: 'ok', reason: 's5Ok' };

/** What the runner of the automatic backups tells of itself. */
export interface AutoBackupStanding {
  connect?: 'unsupported' | 'signed-out' | 'skipped' | 'failed' | 'offline' | 'connecting' | 'connected' | null;
  phase?: string | null;
  enabled?: boolean;
  keyFingerprint?: string | null;
  nextDueAt?: string | null;
}

type AutoBackupFacts = AutoBackupStanding & { connectOk: boolean; readFailed: boolean; certSkipped: boolean };

export const webDavAutoBackupRow = ({ connect, phase, nextDueAt, ...facts }: AutoBackupFacts): WebDavCheckRow =>
  firstThatHolds(6, [
    [!facts.connectOk, 'skipped'],
    [facts.readFailed, 'fail', 's6RunnerFailed'],
    [!phase || !connect, 'later'],
    [phase === 'unsupported' || connect === 'unsupported', 'na', 's6Unsupported'],
    [!facts.enabled, 'warn', 's6Off'],
    [facts.certSkipped, 'fail', 's6Cert'],
    [connect === 'signed-out', 'fail', 's6SignedOut'],
    [connect === 'skipped', 'fail', 's6NoPassword'],
    [connect === 'failed', 'fail', 's6RunnerFailed'],
    [connect === 'offline', 'later', 's6Offline'],
    [connect === 'connecting', 'later'],
    [!facts.keyFingerprint, 'warn', 's6NeedKey'],
    [phase === 'error', 'fail', 's6ErrorPhase'],
    [!nextDueAt, 'ok', 's6FirstBackup'],
  ]) ?? { row: 6, state: 'ok', reason: 's6Ok', detail: nextDueAt ?? undefined };

export type WebDavTestSummary =
  { kind: 'ok' | 'connected-manual' | 'partial' } | { kind: 'fail'; failed: WebDavCheckRow };

export const rowPasses = ({ row, state }: WebDavCheckRow): boolean =>
  state === 'ok' || (row === 4 && state === 'later');

/** Null while nothing can be said yet. */
export function summarizeWebDavTest(rows: readonly WebDavCheckRow[]): WebDavTestSummary | null {
  const failed = rows.find(({ state }) => state === 'fail');
  if (failed) return { kind: 'fail', failed };
  if (rows.length < 6) return null;
  const open = rows.filter((row) => !rowPasses(row));
  if (open.length === 0) return { kind: 'ok' };
  if (open.at(-1)?.row === 6 && open.every(({ row, state }) => row >= 5 && state === 'na'))
    return { kind: 'connected-manual' };
  return open.every(({ state }) => state === 'warn' || state === 'na') ? { kind: 'partial' } : null;
}
