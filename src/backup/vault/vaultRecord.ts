// The account's vault at the service, and what of it lies on this device.

import { mergeVaultContents, openVault, sealVault, type VaultContent, vellicordAuthedJson } from '../../api';
import { isMarkedForVault, readHomeRecord, unmarkForVault, writeHomeChoice } from '../../places';
import { readSavedWebDavSettings, readWebDavSyncConnection, takeAccountConnection } from '../../places/webdav';
import { fieldsOf, hasErrorCode } from '../../platform';
import { bareError } from '../keys/keyErrors';
import { resolveKeyWrapPlace } from '../keys/keyWrapStore';

export type VaultSeal = Parameters<typeof sealVault>[1];

export async function getVault(): Promise<{ version: number; blob: string; stale: boolean } | null> {
  try {
    const { version, blob, stale } = fieldsOf(await vellicordAuthedJson('vault'));
    if (!Number.isInteger(version) || typeof blob !== 'string') throw bareError('VAULT_RESPONSE_INVALID');
    return { version: Number(version), blob, stale: stale === true };
  } catch (error) {
    if (hasErrorCode(error, 'VAULT_NOT_FOUND')) return null;
    throw error;
  }
}

export const tryOpen = (blob: string, seal: VaultSeal) => openVault(blob, seal).catch(() => null);

async function putVault(content: VaultContent, version: number, seal: VaultSeal): Promise<VaultContent | null> {
  const body = JSON.stringify({ expected_version: version, blob: await sealVault(content, seal) });
  return vellicordAuthedJson('vault', { method: 'PUT', body }).then(
    () => content,
    (error) => (hasErrorCode(error, 'VAULT_VERSION_CONFLICT') ? null : Promise.reject(error)),
  );
}

/** When another device came first, the two are merged once. Gives what was stored. */
export async function saveVault(content: VaultContent, version: number, seal: VaultSeal): Promise<VaultContent> {
  if (await putVault(content, version, seal)) return content;
  const vault = await getVault();
  const theirs = vault && (await tryOpen(vault.blob, seal));
  const merged = theirs && (await putVault(mergeVaultContents(content, theirs), vault.version, seal));
  if (!merged) throw bareError('VAULT_CONFLICT');
  return merged;
}

export function readPlace(): VaultContent['place'] {
  const place = readHomeRecord().choice ?? resolveKeyWrapPlace();
  return place === 'local' ? null : place;
}

export async function readNas(): Promise<VaultContent['nas']> {
  const connection = await readWebDavSyncConnection();
  const folder = readSavedWebDavSettings()?.folderPath ?? '';
  return (
    connection && { url: connection.collectionUrl, user: connection.username, password: connection.password, folder }
  );
}

/** What the user changed on this device, and the vault doesn't have yet, stays. */
export async function applyToDevice({ place, nas }: VaultContent): Promise<void> {
  if (place && !isMarkedForVault('place')) {
    writeHomeChoice(place);
    unmarkForVault('place');
  }
  if (nas) await takeAccountConnection(nas);
}
