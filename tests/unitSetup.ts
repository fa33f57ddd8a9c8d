import 'fake-indexeddb/auto';
import { afterEach } from 'vitest';

// Every test starts as a new user would; a file in the node environment has no page to clear.
afterEach(async () => {
  if (globalThis.document?.body.hasChildNodes()) (await import('@testing-library/react')).cleanup();
  globalThis.localStorage?.clear();
  globalThis.sessionStorage?.clear();
});
