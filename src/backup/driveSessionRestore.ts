import { hasVellicordSession } from '../api';
import { getAppRuntime, inBackground, invokeDesktopCommandQuietly, onAppEvent } from '../platform';
import { freshGoogleDriveDesktopOutcome, pickGoogleDriveAuthStrategy, setGoogleDriveDesktopSession } from '../sync';

const RETRY_DELAYS_MS = [60_000, 300_000, 300_000, 300_000];
const CLIENT_ID: string = import.meta.env.VITE_GOOGLE_DESKTOP_CLIENT_ID ?? '';

/** Opens the user's Google Drive again after a start or a sign-in, and closes it after signing out. */
export function restoreDriveSession(desktopClientId = CLIENT_ID): () => void {
  const facts = { runtime: getAppRuntime(), userAgent: navigator.userAgent, desktopClientId };
  if (pickGoogleDriveAuthStrategy(facts) !== 'desktop-loopback') return () => {};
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
    if ((await invokeDesktopCommandQuietly('google_drive_refresh_storage_available')) !== true || signal.aborted)
      return;
    const { session, kind } = await freshGoogleDriveDesktopOutcome({ signal }).catch(() => ({
      session: null,
      kind: 'deferred',
    }));
    const delay = RETRY_DELAYS_MS[tries];
    if (signal.aborted || session || kind !== 'deferred' || !delay) return;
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
