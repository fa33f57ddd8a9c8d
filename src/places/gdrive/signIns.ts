import { cloudCheckTexts, googleDriveTexts } from '../../i18n';
import { isPlainObject, pickTexts, untilAborted } from '../../platform';
import { readCloudCheckJson } from '../cloudChecks';
import type { GoogleDriveSession } from './accessTokens';
import {
  androidAuthErrorCode,
  androidAuthErrorMessage,
  connectGoogleDriveAndroid,
  GoogleDriveAuth,
  handBackAndroidToken,
  needsAndroidRefresh,
} from './androidAuth';
import { DriveNetworkError, driveError } from './driveFailure';
import { askDrive, DRIVE_FILES } from './driveRequests';
import { connectGoogleDriveDesktopGrant } from './googleDriveDesktopOAuth';
import { createGoogleDriveSessionStore, desktopSessions, type GoogleDriveSessionStore } from './googleDriveSession';
import {
  canKeepGoogleDriveRefresh,
  createGoogleDriveDesktopDeps,
  forgetGoogleDriveDesktopRefresh,
  rememberGoogleDriveDesktopRefresh,
} from './refreshRecord';
import type { GoogleDriveAuthStrategy } from './strategy';
import { askGoogleInPopup, loadGoogleTokenClient } from './webSignIn';

/** One way to sign in to Drive. Texts that it answers, and the messages of its failures, are for the user. */
export interface DriveSignIn {
  sessions: Pick<GoogleDriveSessionStore, 'get' | 'subscribe'>;
  /** Rejects when it can't be used here; else what the user should know beforehand, if anything. */
  ready(signal: AbortSignal): Promise<string>;
  connect(signal: AbortSignal): Promise<string>;
  /** A session for the work at hand; where it can be renewed, not the one that Drive has just refused. */
  fresh(signal: AbortSignal, refused?: GoogleDriveSession): Promise<GoogleDriveSession>;
  disconnect(): Promise<string>;
}

export type DriveSignInKind = Exclude<GoogleDriveAuthStrategy, 'unsupported'>;

const texts = () => pickTexts(googleDriveTexts);

/** The user may have signed in without giving access to the app's own folder. */
async function proveAccess({ accessToken }: GoogleDriveSession, signal: AbortSignal): Promise<void> {
  const query = { spaces: 'appDataFolder', q: 'trashed = false', pageSize: '1', fields: 'files(id)' };
  const answer = await askDrive(accessToken, DRIVE_FILES, query, { signal });
  const { files } = await readCloudCheckJson(answer, 'Google Drive', { signal });
  if (!Array.isArray(files)) throw new Error(pickTexts(cloudCheckTexts).wrongShape['Google Drive']);
}

function desktopSignIn(clientId: string): DriveSignIn {
  const sessions = desktopSessions;
  const deps = createGoogleDriveDesktopDeps();
  return {
    sessions,
    ready: async () => (deps && (await canKeepGoogleDriveRefresh(deps)) ? '' : texts().status.noKeyStore),
    async connect(signal) {
      sessions.set(null);
      const { session, refreshToken } = await connectGoogleDriveDesktopGrant(clientId, { signal });
      await proveAccess(session, signal);
      signal.throwIfAborted();
      sessions.set(session);
      // Too late to cancel: the record must not stay that of another Google account.
      const kept = deps && (await rememberGoogleDriveDesktopRefresh(deps, refreshToken));
      return kept === 'saved' ? texts().status.remembered : texts().status.notRemembered;
    },
    async fresh(signal, refused) {
      if (refused) sessions.invalidate(refused.accessToken);
      const { session, kind } = await sessions.freshOutcome({ signal });
      if (session) return session;
      if (kind === 'deferred' || kind === 'cancelled') throw new DriveNetworkError();
      sessions.set(null);
      throw driveError('signedOut');
    },
    async disconnect() {
      sessions.cancel();
      try {
        if (deps) await forgetGoogleDriveDesktopRefresh(deps);
        return texts().status.forgotten;
      } catch (cause) {
        throw new Error(texts().errors.notForgotten, { cause });
      } finally {
        sessions.set(null);
      }
    },
  };
}

function androidSignIn(): DriveSignIn {
  const sessions = createGoogleDriveSessionStore();
  function failed(cause: unknown): never {
    throw new Error(androidAuthErrorMessage(cause), { cause });
  }
  return {
    sessions,
    async ready() {
      const answer = await GoogleDriveAuth().isAvailable().catch(failed);
      const { available, reason } = isPlainObject(answer) ? answer : {};
      return available === true ? '' : failed({ code: reason });
    },
    async connect(signal) {
      sessions.set(null);
      const session = await connectGoogleDriveAndroid({ interactive: true, signal }).catch(failed);
      await proveAccess(session, signal).catch((error) => {
        handBackAndroidToken(session.accessToken);
        throw error;
      });
      sessions.set(session);
      return texts().status.verified;
    },
    async fresh(signal, refused) {
      const held = sessions.get();
      if (refused) await GoogleDriveAuth().clearToken({ accessToken: refused.accessToken }).catch(failed);
      else if (held && !needsAndroidRefresh(held, Date.now())) return held;
      const session = await connectGoogleDriveAndroid({ interactive: false, signal }).catch((error) => {
        if (androidAuthErrorCode(error) === 'NEEDS_USER_CONSENT') sessions.set(null);
        return failed(error);
      });
      sessions.set(session);
      return session;
    },
    async disconnect() {
      const held = sessions.get();
      if (held) handBackAndroidToken(held.accessToken);
      sessions.set(null);
      return texts().status.disconnected;
    },
  };
}

function webSignIn(clientId: string): DriveSignIn {
  const sessions = createGoogleDriveSessionStore();
  return {
    sessions,
    async ready(signal) {
      if (!(await loadGoogleTokenClient(signal))) throw new Error(texts().errors.noScript);
      return '';
    },
    async connect(signal) {
      sessions.set(null);
      const session = await untilAborted(askGoogleInPopup(clientId), signal);
      await proveAccess(session, signal);
      sessions.set(session);
      return texts().status.verified;
    },
    async fresh(_signal, refused) {
      const held = sessions.get();
      if (held && !refused) return held;
      sessions.set(null);
      throw driveError('signedOut');
    },
    async disconnect() {
      sessions.set(null);
      return texts().status.disconnected;
    },
  };
}

const SIGN_INS = { 'desktop-loopback': desktopSignIn, 'android-native': androidSignIn, 'web-gis': webSignIn };

export const createDriveSignIn = (kind: DriveSignInKind, clientId: string): DriveSignIn => SIGN_INS[kind](clientId);
