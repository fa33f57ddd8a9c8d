// The one file of a space that tells which key opens it, and what it began with.
import { isPlainObject, parseJsonLoose } from '../../../platform';
import {
  goesOnFrom,
  openSyncBlob,
  type SyncKeys,
  type SyncProvider,
  sealSyncBlob,
  type VersionMark,
} from '../../space';

const FORMAT = 'halvenmoor.sync-space';
const NAME = 'space';
/** The record may have 4096 bytes, also for earlier releases. Eight for each version, as in a manifest. */
const ANCESTORS_LENGTH = 8 * 375;

/** A version of any space of the user. */
export type SpaceVersion = VersionMark & { spaceId: string };

async function readRecord(keys: SyncKeys, file: Uint8Array): Promise<Record<string, unknown> | null> {
  const record = await openSyncBlob(keys, 'space', NAME, file).then(
    (bytes) => parseJsonLoose(new TextDecoder().decode(bytes)),
    () => null,
  );
  return isPlainObject(record) && record.format === FORMAT && record.space_id === keys.spaceId ? record : null;
}

export const opensSpace = async (keys: SyncKeys, file: Uint8Array): Promise<boolean> =>
  (await readRecord(keys, file)) !== null;

/**
 * Tells of a version whether the space began with it or with a later one, so that whoever has only that loses nothing by
 * joining. A space of an earlier release doesn't say what it began with.
 */
export async function readBeginning(keys: SyncKeys, file: Uint8Array): Promise<(version: SpaceVersion) => boolean> {
  const begunWith = (await readRecord(keys, file))?.begun_with;
  if (!isPlainObject(begunWith)) return () => false;
  const { space_id, digest } = begunWith;
  const [generation, ancestors] = [Number(begunWith.generation), String(begunWith.ancestors ?? '')];
  return (version) =>
    version.spaceId === space_id &&
    (version.generation === generation ? version.digest === digest : goesOnFrom({ generation, ancestors }, version));
}

interface Maker {
  /** The version that the maker had, perhaps with changes of its own. */
  begunWith?: (SpaceVersion & { ancestors?: string }) | null;
  device: { label: string };
  /** ISO time. */
  now(): string;
}

export async function putSpaceRecord(
  provider: SyncProvider,
  keys: SyncKeys,
  { begunWith, device, now }: Maker,
): Promise<void> {
  const { spaceId } = keys;
  const record = {
    format: FORMAT,
    version: 1,
    space_id: spaceId,
    created_at: now(),
    created_by_label: device.label.slice(0, 80),
    ...(begunWith && {
      begun_with: {
        space_id: begunWith.spaceId,
        generation: begunWith.generation,
        digest: begunWith.digest,
        ancestors: begunWith.ancestors?.slice(0, ANCESTORS_LENGTH),
      },
    }),
  };
  const sealed = await sealSyncBlob(keys, 'space', NAME, new TextEncoder().encode(JSON.stringify(record)));
  if ((await provider.putSpaceFile(spaceId, sealed)) === 'created') return;
  const stored = await provider.getSpaceFile(spaceId);
  if (stored && (await opensSpace(keys, stored))) return;
  await provider.removeDamaged(spaceId, null);
  await provider.putSpaceFile(spaceId, sealed);
}
