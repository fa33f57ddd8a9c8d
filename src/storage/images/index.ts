export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export { noteGivenUp, noteRefusedWrite, noteStored, TRY_AGAIN_MS } from './storeTrouble';
export { closeBrowserSqlite, flushBrowserSqlite } from './openStores';
