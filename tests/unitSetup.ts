import 'fake-indexeddb/auto';
import { afterEach } from 'vitest';

// Every test starts as a new user would; a file in the node environment has no page to clear.
afterEach(() => {
  globalThis.localStorage?.clear();
  globalThis.sessionStorage?.clear();
});
