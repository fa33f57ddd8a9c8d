import { SyncError } from '../../../places';
import { type AppDbName, validateSqliteBytes } from '../../../storage';
import { SYNC_ENTRIES } from '../../space';

/** Fails when a data set of another device isn't sound. */
export async function checkEntryBytes({
  kind,
  name,
  bytes,
}: {
  kind: string;
  name: string;
  bytes: Uint8Array;
}): Promise<void> {
  if (!SYNC_ENTRIES.some((entry) => entry.kind === kind && entry.name === name))
    throw new SyncError('SYNC_ENTRY_INVALID', `unknown entry: ${kind}/${name}`);
  if (kind === 'domain-db') return validateSqliteBytes(name as AppDbName, bytes);
  if (!bytes.length) return;
  let records: unknown;
  try {
    records = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw new SyncError('SYNC_ENTRY_INVALID', 'invalid json entry');
  }
  if (!Array.isArray(records)) throw new SyncError('SYNC_ENTRY_INVALID', 'json entry is not an array');
}
