// What the exit needs of the databases. It asks for this file, since asking for their front door itself would bring all
// of it into the first script.
export { closeBrowserSqlite, closeMobileDomainDatabases, flushBrowserSqlite } from '../../storage';
