// The one file of a space that tells which key opens it.
import { isPlainObject, parseJsonLoose } from '../../../platform';
import { openSyncBlob, type SyncKeys, type SyncProvider, sealSyncBlob } from '../../space';

const FORMAT = 'halvenmoor.sync-space';
const NAME = 'space';

export async function opensSpace(keys: SyncKeys, file: Uint8Array): Promise<boolean> {
  const record = await openSyncBlob(keys, 'space', NAME, file).then(
    (bytes) => parseJsonLoose(new TextDecoder().decode(bytes)),
    () => null,
  );
  return isPlainObject(record) && record.format === FORMAT && record.space_id === keys.spaceId;
}

interface Maker {
  device: { label: string };
  /** ISO time. */
  now(): string;
}

export async function putSpaceRecord(provider: SyncProvider, keys: SyncKeys, { device, now }: Maker): Promise<void> {
  const { spaceId } = keys;
  const record = {
    format: FORMAT,
    version: 1,
    space_id: spaceId,
    created_at: now(),
    created_by_label: device.label.slice(0, 80),
  };
  const sealed = await sealSyncBlob(keys, 'space', NAME, new TextEncoder().encode(JSON.stringify(record)));
  if ((await provider.putSpaceFile(spaceId, sealed)) === 'created') return;
  const stored = await provider.getSpaceFile(spaceId);
  if (stored && (await opensSpace(keys, stored))) return;
  await provider.removeDamaged(spaceId, null);
  await provider.putSpaceFile(spaceId, sealed);
}
