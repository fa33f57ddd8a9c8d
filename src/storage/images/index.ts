export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export { closeBrowserSqlite, flushBrowserSqlite } from './openStores';
