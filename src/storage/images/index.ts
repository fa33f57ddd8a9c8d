export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export { closeBrowserSqlite, flushBrowserSqlite } from './openStores';
export { hasLostData, noteGivenUp, noteRefusedWrite, noteStored, TRY_AGAIN_MS } from './storeTrouble';
