import { hasVellicordSession } from '../../api';
import {
  findGoogleDriveSignIn,
  freshGoogleDriveDesktopOutcome,
  setGoogleDriveDesktopSession,
} from '../../places/gdrive';
import { inBackground, invokeDesktopCommandQuietly, isCommandHostApp, onAppEvent } from '../../platform';

const RETRY_DELAYS_MS = [60_000, 300_000, 300_000, 300_000];

/** True when nothing was opened and a later try may do better. */
async function mustWait(signal: AbortSignal): Promise<boolean> {
  if ((await findGoogleDriveSignIn({ signal })).strategy !== 'desktop-loopback') return false;
  if ((await invokeDesktopCommandQuietly('google_drive_refresh_storage_available')) !== true || signal.aborted)
    return false;
  const { session, kind } = await freshGoogleDriveDesktopOutcome({ signal });
  return !session && kind === 'deferred';
}

/** Opens the user's Google Drive again after a start or a sign-in, and closes it after signing out. */
export function restoreDriveSession(): () => void {
  if (!isCommandHostApp()) return () => {};
  let attempt = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;

  function cancel() {
    attempt.abort();
    clearTimeout(timer);
  }

  async function restore(tries: number) {
    cancel();
    attempt = new AbortController();
    const { signal } = attempt;
    const triesAgain = await mustWait(signal).catch(() => true);
    const delay = RETRY_DELAYS_MS[tries];
    if (signal.aborted || !triesAgain || !delay) return;
    timer = setTimeout(start, delay, tries + 1);
  }
  const start = (tries: number) => inBackground('Google Drive', () => restore(tries));

  function follow() {
    if (hasVellicordSession()) {
      start(0);
      return;
    }
    cancel();
    setGoogleDriveDesktopSession(null);
  }
  follow();
  const stop = onAppEvent('vellicord-session-changed', follow);
  return () => {
    stop();
    cancel();
  };
}
