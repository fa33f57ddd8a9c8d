import { type Cancelable, untilAborted } from '../../platform';
import { type GoogleDriveSession, REFRESH_MARGIN_MS } from './accessTokens';
import {
  createGoogleDriveDesktopDeps,
  type GoogleDriveDesktopDeps,
  type GoogleDriveRestoreOutcome,
  restoreGoogleDriveDesktopSession,
} from './refreshRecord';

interface Wiring {
  /** Hears where dictionary pictures can go from now on. */
  configure?(kind: 'google_drive', destination?: { kind: 'google_drive'; connection: GoogleDriveSession }): void;
  depsProvider?(): GoogleDriveDesktopDeps | null;
}

interface StoreOptions extends Wiring {
  now?(): number;
  restore?: typeof restoreGoogleDriveDesktopSession;
}

export type GoogleDriveSessionStore = ReturnType<typeof createGoogleDriveSessionStore>;

/** Holds one session, and renews it once for all who ask at the same time. */
export function createGoogleDriveSessionStore(options: StoreOptions = {}) {
  const { now = () => Date.now(), restore = restoreGoogleDriveDesktopSession } = options;
  let { configure, depsProvider } = options;
  let held: GoogleDriveSession | null = null;
  let refused: GoogleDriveSession | null = null;
  let running: { stop: AbortController; outcome: Promise<GoogleDriveRestoreOutcome> } | null = null;
  const listeners = new Set<() => void>();

  const usable = (forMs = 0) => (held && held !== refused && held.expiresAt - now() > forMs ? held : null);

  function replace(session: GoogleDriveSession | null): void {
    if (session === held) return;
    held = session;
    configure?.('google_drive', session ? { kind: 'google_drive', connection: session } : undefined);
    for (const listener of [...listeners]) listener();
  }

  function cancel(): void {
    running?.stop.abort();
    running = null;
  }

  async function renew(signal: AbortSignal): Promise<GoogleDriveRestoreOutcome> {
    const deps = depsProvider?.();
    if (!deps) return { session: usable(), kind: 'none' };
    const { session, kind } = await restore(deps, { signal }).catch(() => ({
      session: null,
      kind: 'deferred' as const,
    }));
    if (signal.aborted) return { session: usable(), kind: 'cancelled' };
    if (kind === 'deferred' || kind === 'none') return { session: usable(), kind };
    replace(session);
    return { session, kind };
  }

  async function freshOutcome({ signal }: Cancelable = {}): Promise<GoogleDriveRestoreOutcome> {
    const session = usable(REFRESH_MARGIN_MS);
    if (session) return { session, kind: 'current' };
    if (!running) {
      const stop = new AbortController();
      const outcome = renew(stop.signal).finally(() => {
        if (running?.stop === stop) running = null;
      });
      running = { stop, outcome };
    }
    return untilAborted(running.outcome, signal);
  }

  return {
    /** Also when it has run out. */
    get: () => held,
    set(session: GoogleDriveSession | null): void {
      cancel();
      replace(session);
    },
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    freshOutcome,
    /** Drive refused this token before its time: whoever asks next gets a new one. */
    invalidate(accessToken: string): void {
      if (held?.accessToken === accessToken) refused = held;
    },
    cancel,
    wire(wiring: Wiring): void {
      configure = wiring.configure ?? configure;
      depsProvider = wiring.depsProvider ?? depsProvider;
    },
  };
}

/** The one session that every user of Drive on the desktop shares. */
export const desktopSessions = createGoogleDriveSessionStore({ depsProvider: createGoogleDriveDesktopDeps });

export const {
  get: getGoogleDriveDesktopSession,
  set: setGoogleDriveDesktopSession,
  subscribe: subscribeGoogleDriveDesktopSession,
  freshOutcome: freshGoogleDriveDesktopOutcome,
  cancel: cancelGoogleDriveDesktopRestore,
  wire: wireGoogleDriveDesktopSession,
} = desktopSessions;
