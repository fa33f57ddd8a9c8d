/*
 * Merges what jobs report with what the deps say at that moment, and derives from both the status
 * that listeners get. Facts change only through `update`; `key` and `isElsewhere` lie beside them,
 * so setting either changes no status by itself.
 */
import type { SyncDeps } from './deps';
import { type SyncFacts, syncStatusOf } from './phase';
import { INITIAL_SYNC_STATUS, type SyncStatus } from './status';

const { phase: _phase, error: _error, ...START } = INITIAL_SYNC_STATUS;
const INITIAL_FACTS: SyncFacts = {
  ...START,
  isSupported: true,
  isOn: false,
  hasKey: false,
  isConnected: false,
  isSignedIn: false,
  isOnline: true,
  mayPublish: false,
  isChecked: false,
  isCompared: false,
  running: null,
  failures: { upload: null, download: null },
  applyFailure: null,
};

/** All that is known about the sync of this device, and who hears of it. */
export class Situation {
  facts = INITIAL_FACTS;
  status = syncStatusOf(INITIAL_FACTS);
  /** The key of the space, once it was loaded. */
  key: string | null = null;
  /** The account has gone over to another space. */
  isElsewhere = false;
  readonly #listeners = new Set<(status: SyncStatus) => void>();
  readonly #deps: SyncDeps;

  constructor(deps: SyncDeps) {
    this.#deps = deps;
  }

  update(change: Partial<SyncFacts> = {}): void {
    const deps = this.#deps;
    // These four come after `change`, so a caller can't override them, and even an empty
    // `update()` reads them afresh.
    this.facts = {
      ...this.facts,
      ...change,
      isSupported: deps.supported(),
      isSignedIn: deps.isSignedIn(),
      isOnline: deps.isOnline(),
      mayPublish: ['mine', 'free'].includes(deps.lease.status()),
    };
    const next = syncStatusOf(this.facts);
    if (JSON.stringify(next) === JSON.stringify(this.status)) return;
    this.status = next;
    // A copy, so that a listener added during the round isn't called in it.
    for (const listener of [...this.#listeners]) {
      try {
        // Reads the field, not `next`: if a listener calls `update` itself, those after it get the
        // newer status.
        listener(this.status);
      } catch (error) {
        console.warn('[device sync]', error);
      }
    }
  }

  /**
   * Doesn't call the listener with the current status. The same function given twice is held once,
   * and either returned call removes it.
   */
  subscribe(listener: (status: SyncStatus) => void): () => void {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  }
}
