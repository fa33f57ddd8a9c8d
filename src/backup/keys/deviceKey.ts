// Keeps the stored key and what the automatic backups remember of it in step.
import { type BackupPlace, markForVault } from '../../places';
import { getAutoBackupRunner, getDriveAutoBackupRunner } from '../auto/autoBackupRunners';
import { bareError } from './keyErrors';
import { autoBackupKeyFingerprint } from './keyForm';
import { createDefaultAutoBackupKeyStore, createSyncKeyStore, loadAutoBackupKey } from './keyStores';

import { noteKeyReplaced } from './recoveryPaper';

/** Takes over a key that the vault has already. */
export async function adoptDeviceKey(key: string): Promise<void> {
  await createDefaultAutoBackupKeyStore().save(key);
  const [before, now] = [getAutoBackupRunner().getStatus().keyFingerprint, await autoBackupKeyFingerprint(key)];
  if (before && before !== now) noteKeyReplaced(before);
  getAutoBackupRunner().saveKeyFingerprint(now);
  for (const runner of [getAutoBackupRunner(), getDriveAutoBackupRunner()]) void runner.reconnect();
}

/** By the user's own will. A key that replaces another goes in front in the vault at the next sign-in. */
export async function overwriteDeviceKey(key: string): Promise<void> {
  const before = await loadAutoBackupKey();
  await adoptDeviceKey(key);
  if (before && before !== (await loadAutoBackupKey())) markForVault('key');
}

/** Fails with `SETUP_KEY_DIFFERS` when the backups were made with another key. */
export async function saveDeviceKey(key: string): Promise<void> {
  const known = getAutoBackupRunner().getStatus().keyFingerprint;
  if (known && known !== (await autoBackupKeyFingerprint(key))) throw bareError('SETUP_KEY_DIFFERS');
  await adoptDeviceKey(key);
}

export async function clearDeviceKey(): Promise<void> {
  await createDefaultAutoBackupKeyStore().clear();
  markForVault('key');
  getAutoBackupRunner().saveKeyFingerprint(null);
  for (const runner of [getAutoBackupRunner(), getDriveAutoBackupRunner()])
    if (runner.getStatus().config.enabled) runner.saveConfig({ enabled: false });
}

export const loadSyncKeyQuietly = () =>
  createSyncKeyStore()
    .load()
    .catch(() => null);

/** @public */
export async function adoptSyncKeyAsBackupKey(): Promise<boolean> {
  const key = await loadSyncKeyQuietly();
  return (
    key !== null &&
    saveDeviceKey(key).then(
      () => true,
      () => false,
    )
  );
}

export async function readDeviceKeyInfo() {
  const known = getAutoBackupRunner().getStatus().keyFingerprint;
  const [key, syncKey] = await Promise.all([loadAutoBackupKey(), loadSyncKeyQuietly()]);
  const autoFp = key ? await autoBackupKeyFingerprint(key) : known;
  const syncFp = syncKey && (await autoBackupKeyFingerprint(syncKey));
  return { present: autoFp !== null, readFailed: !key && known !== null, autoFp, syncFp };
}

/** @public */
export async function enableAutoBackupFor(place: BackupPlace): Promise<boolean> {
  const runner = place === 'drive' ? getDriveAutoBackupRunner() : getAutoBackupRunner();
  runner.saveConfig({ enabled: true });
  await runner.reconnect();
  return runner.getStatus().config.enabled;
}
