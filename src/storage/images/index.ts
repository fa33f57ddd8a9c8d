export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export { closeBrowserSqlite, flushBrowserSqlite } from './openStores';
export { noteGivenUp, noteRefusedWrite, noteStored, TRY_AGAIN_MS } from './storeTrouble';
