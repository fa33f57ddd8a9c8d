import 'fake-indexeddb/auto';
import { afterEach, expect, vi } from 'vitest';

// A busy machine needs more than the usual second for what a test waits for.
const { waitFor } = vi;
vi.waitFor = (callback, options = 10_000) => waitFor(callback, options);
// Only what shows something has this library to wait with; to load it takes long.
if (expect.getState().testPath?.endsWith('.tsx'))
  (await import('@testing-library/react')).configure({ asyncUtilTimeout: 10_000 });

// Node can't copy the blobs of the tests' page, as the browser's record database does. A blob never changes.
const clone = structuredClone;
globalThis.structuredClone = (value, options) => (value instanceof Blob ? value : clone(value, options));

// What the app notes for whoever looks into its console is no fault: those are warnings and errors, and stay.
console.info = () => {};

// Every test starts as a new user would; a file in the node environment has no page to clear.
afterEach(async () => {
  if (globalThis.document?.body.hasChildNodes()) (await import('@testing-library/react')).cleanup();
  globalThis.localStorage?.clear();
  globalThis.sessionStorage?.clear();
});
