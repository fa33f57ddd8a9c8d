import { APP_DB_NAMES } from '../domains/domainSchemas';
import { replaceDomainDbSnapshot } from '../domains/domainSnapshots';
import { dbRun } from '../domains/mobileDomainSqlite';

/** A device on which nothing was written yet. */
export const newInstallation = () =>
  replaceDomainDbSnapshot(Object.fromEntries(APP_DB_NAMES.map((name) => [name, new Uint8Array()])));

const TIME = '2026-01-04T09:00:00.000Z';

/** Adds a sermon without telling the device sync's queue. */
export const addSermon = (id: string, title = id) =>
  dbRun('sermons', 'INSERT INTO sermons (id, title, created_at, updated_at) VALUES (?, ?, ?, ?)', [
    id,
    title,
    TIME,
    TIME,
  ]);
