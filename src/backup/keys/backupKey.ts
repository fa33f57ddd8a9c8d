import { sha256 } from 'hash-wasm';
import { invokeDesktopCommandQuietly } from '../../platform';

/** The key that seals this device's backups, as 64 lower-case hex digits; null when this device keeps none. */
export async function loadAutoBackupKey(): Promise<string | null> {
  // NOT_AVAILABLE_YET: nothing makes or stores a key, so the host has none.
  const stored = await invokeDesktopCommandQuietly('load_auto_backup_key');
  const key = typeof stored === 'string' ? stored.trim().toLowerCase() : '';
  return /^[\da-f]{64}$/.test(key) ? key : null;
}

/** The number by which the user tells a key without showing it; the recovery sheet has it too. */
export const autoBackupKeyFingerprint = async (key: string): Promise<string> => (await sha256(key)).slice(0, 8);
