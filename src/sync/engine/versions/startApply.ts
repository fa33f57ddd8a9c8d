// What the start knows of a version that waits, without opening a database.
import { storedValue } from '../../../platform';
import type { ApplyOutcome } from './apply';

/** Set when the user agrees, removed once nothing is left to finish. */
export const applyAtStart = storedValue({
  key: 'halvenmoor.sync.applyAtStart',
  read: (text) => text === '1',
  write: () => '1',
  fallback: false,
});

export const startOutcome: { current: ApplyOutcome } = { current: { kind: 'none' } };
