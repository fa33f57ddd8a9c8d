// What the known backups hold, so that a list can say it before one is fetched.
import { getDeviceLabel, jsonReader, storedValue } from '../../platform';
import { rowsOf } from '../archive/content';
import { type BackupContentSummary, normalizeBackupSummary } from '../archive/summary';

const BACKUP_LEDGER_LIMIT = 300;

export interface BackupLedgerEntry {
  /** On Drive, the file's id. */
  name: string;
  summary: BackupContentSummary;
  deviceLabel: string | null;
  /** This device made it. */
  own: boolean;
  recordedAt: string;
}

const readEntries = (value: unknown): BackupLedgerEntry[] =>
  rowsOf(value)
    .flatMap(({ name, deviceLabel: label, own, recordedAt, ...rest }) => {
      const summary = normalizeBackupSummary(rest.summary);
      if (typeof name !== 'string' || !name || name.length > 512 || !summary || typeof own !== 'boolean') return [];
      const deviceLabel = typeof label === 'string' ? [...label].slice(0, 80).join('') : null;
      return { name, summary, deviceLabel, own, recordedAt: String(recordedAt) };
    })
    .slice(-BACKUP_LEDGER_LIMIT);

const ledger = storedValue<BackupLedgerEntry[]>({
  key: 'halvenmoor:backup-ux:content-ledger:v1',
  read: jsonReader(readEntries),
  write: JSON.stringify,
  fallback: [],
});

export const readBackupLedger = (): Map<string, BackupLedgerEntry> => new Map(ledger.get().map((it) => [it.name, it]));

/** A backup once known as this device's stays so. */
export function recordBackupLedger(
  given: Pick<BackupLedgerEntry, 'name' | 'summary' | 'own'> & { deviceLabel?: string | null },
): void {
  const { name, summary, deviceLabel = getDeviceLabel() } = given;
  const own = given.own || readBackupLedger().get(name)?.own === true;
  const others = ledger.get().filter((it) => it.name !== name);
  ledger.set(readEntries([...others, { name, summary, deviceLabel, own, recordedAt: new Date().toISOString() }]));
}
