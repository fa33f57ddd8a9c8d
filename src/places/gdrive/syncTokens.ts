import { googleDriveTexts, syncPlaceTexts } from '../../i18n';
import {
  type Cancelable,
  hasErrorCode,
  isCommandHostApp,
  isPlainObject,
  phonePlatform,
  pickTexts,
  untilAborted,
} from '../../platform';
import { bearerRequest, readBoundedText, SyncError } from '..';
import { GOOGLE_API_ORIGIN } from '../cloudChecks';
import { type GoogleDriveSession, isBearerToken } from './accessTokens';
import { connectGoogleDriveAndroid, handBackAndroidToken, needsAndroidRefresh } from './androidAuth';
import { driveRefusal } from './driveRequests';
import { desktopSessions } from './googleDriveSession';
import type { GoogleDriveRestoreOutcome } from './refreshRecord';

const ABOUT_LIMIT = 4096;

/** Access tokens for work without a user at hand. */
export interface GoogleDriveSyncTokens {
  get(options?: Cancelable): Promise<string>;
  /** Drive refused the token that was served last. */
  invalidate(): void;
}

export interface GoogleDriveSyncAuthDeps {
  platform(): 'desktop' | 'android' | 'other';
  now(): number;
  desktopFresh(options: Cancelable): Promise<GoogleDriveRestoreOutcome>;
  desktopInvalidate(accessToken: string): void;
  androidConnect(): Promise<GoogleDriveSession>;
  androidNeedsRefresh(session: GoogleDriveSession, now: number): boolean;
  androidClearToken(accessToken: string): void;
}

/** The user has to act; background work stops until then. */
const connectAgain = () => new SyncError('SYNC_PROVIDER_AUTH', pickTexts(googleDriveTexts).problems.signedOut);
/** It may well work later. */
const unavailable = () =>
  new SyncError('SYNC_PROVIDER_UNAVAILABLE', pickTexts(syncPlaceTexts).gdrive.SYNC_PROVIDER_UNAVAILABLE);

function tokenOf(session: GoogleDriveSession | null): string {
  if (!isBearerToken(session?.accessToken)) throw connectAgain();
  return session.accessToken;
}

function desktopTokens(deps: GoogleDriveSyncAuthDeps): GoogleDriveSyncTokens {
  let served: string | null = null;
  let rejected: string | null = null;
  return {
    async get(options = {}) {
      const outcome = await deps.desktopFresh(options).catch(() => null);
      if (!outcome || (!outcome.session && (outcome.kind === 'deferred' || outcome.kind === 'cancelled')))
        throw unavailable();
      const token = tokenOf(outcome.session);
      if (token === rejected) throw connectAgain();
      [served, rejected] = [token, null];
      return token;
    },
    invalidate() {
      rejected = served;
      if (served) deps.desktopInvalidate(served);
    },
  };
}

function androidTokens(deps: GoogleDriveSyncAuthDeps): GoogleDriveSyncTokens {
  let held: GoogleDriveSession | null = null;
  let running: Promise<string> | null = null;

  async function authorize(): Promise<string> {
    const session = await deps.androidConnect().catch((error) => {
      if (error instanceof SyncError) throw error;
      throw hasErrorCode(error, 'NETWORK', 'BUSY') ? unavailable() : connectAgain();
    });
    const token = tokenOf(session);
    held = session;
    return token;
  }

  return {
    async get({ signal } = {}) {
      if (held && !deps.androidNeedsRefresh(held, deps.now())) return held.accessToken;
      running ??= authorize().finally(() => {
        running = null;
      });
      return untilAborted(running, signal).catch((error) => {
        throw signal?.aborted ? unavailable() : error;
      });
    },
    invalidate() {
      if (held) deps.androidClearToken(held.accessToken);
      held = null;
    },
  };
}

export function createGoogleDriveSyncTokens(deps: GoogleDriveSyncAuthDeps): GoogleDriveSyncTokens {
  const other: GoogleDriveSyncTokens = { get: () => Promise.reject(connectAgain()), invalidate() {} };
  const sources = { desktop: desktopTokens(deps), android: androidTokens(deps), other };
  return {
    get: (options) => sources[deps.platform()].get(options),
    invalidate: () => sources[deps.platform()].invalidate(),
  };
}

export const createDefaultGoogleDriveSyncAuthDeps = (): GoogleDriveSyncAuthDeps => ({
  platform() {
    if (isCommandHostApp()) return 'desktop';
    return phonePlatform() === 'android' ? 'android' : 'other';
  },
  now: () => Date.now(),
  desktopFresh: desktopSessions.freshOutcome,
  desktopInvalidate: desktopSessions.invalidate,
  androidConnect: () => connectGoogleDriveAndroid({ interactive: false }),
  androidNeedsRefresh: needsAndroidRefresh,
  androidClearToken: handBackAndroidToken,
});

let defaultTokens: GoogleDriveSyncTokens | undefined;

export function getDefaultGoogleDriveSyncTokens(): GoogleDriveSyncTokens {
  defaultTokens ??= createGoogleDriveSyncTokens(createDefaultGoogleDriveSyncAuthDeps());
  return defaultTokens;
}

/** Drive's ids of the sync files by their names. They hold within one Google account. */
export const createGoogleDriveIdCache = (): Map<string, string> => new Map();
export const sharedGoogleDriveIdCache = createGoogleDriveIdCache();
export const clearSharedGoogleDriveIdCache = (): void => sharedGoogleDriveIdCache.clear();

let lastAccount: { token: string; accountId: string } | null = null;

export function resetGoogleDriveSyncAuthCache(): void {
  lastAccount = null;
  clearSharedGoogleDriveIdCache();
}

/** Null when Drive doesn't know the token. */
async function askAccountId(token: string, signal?: AbortSignal): Promise<string | null> {
  const about = `${GOOGLE_API_ORIGIN}/drive/v3/about?fields=user(permissionId)`;
  const response = await fetch(about, bearerRequest(token, signal)).catch(() => null);
  if (!response) throw unavailable();
  if (!response.ok) {
    const { status, problem } = await driveRefusal(response);
    if (status === 401) return null;
    throw status === 403 && problem !== 'busy' ? connectAgain() : unavailable();
  }
  const answer: unknown = await readBoundedText(response, ABOUT_LIMIT, { signal })
    .then(JSON.parse)
    .catch(() => null);
  const id = isPlainObject(answer) && isPlainObject(answer.user) && answer.user.permissionId;
  if (typeof id !== 'string' || !/^[\w-]{1,64}$/.test(id)) throw unavailable();
  return id;
}

/** Which Google account the tokens belong to; a sync space is bound to one. */
export async function getGoogleDriveAccountId(
  tokens: GoogleDriveSyncTokens,
  { signal, onAccountChange = clearSharedGoogleDriveIdCache }: Cancelable & { onAccountChange?(): void } = {},
): Promise<string> {
  for (let attempt = 0; attempt < 2; attempt++) {
    const token = await tokens.get({ signal });
    const accountId = lastAccount?.token === token ? lastAccount.accountId : await askAccountId(token, signal);
    if (accountId) {
      if (lastAccount && lastAccount.accountId !== accountId) onAccountChange();
      lastAccount = { token, accountId };
      return accountId;
    }
    tokens.invalidate();
  }
  throw connectAgain();
}

/** @public */
export const readGoogleDriveSyncAccountId = (): Promise<string | null> =>
  getGoogleDriveAccountId(getDefaultGoogleDriveSyncTokens()).catch(() => null);
