import { SyncError } from '../../../places';
import { deriveSyncKeys, type SyncKeys } from '../../space';
import { opensSpace } from '../versions/spaceRecord';
import { metaOf, type SyncMeta, type SyncStore } from '../versions/syncStore';
import { compareSyncBinding, folderOfBinding, placeOfBinding, syncBindingKey } from './binding';
import type { SyncDeps } from './deps';
import type { Situation } from './situation';
import type { SyncConnection } from './status';

/** What a job needs. */
interface Standing {
  meta: SyncMeta;
  keys: SyncKeys;
  connection: SyncConnection;
}

/** Older records don't say where the space lies; then the first place of that kind is it. */
async function boundMeta(
  store: SyncStore,
  meta: SyncMeta,
  { kind }: SyncConnection,
  binding: string,
): Promise<SyncMeta> {
  if (meta.collectionUrl || meta.provider !== kind) return meta;
  const bound = { ...meta, collectionUrl: binding };
  await store.change({ meta: bound });
  return bound;
}

/**
 * The user's server may have another name by now, or the folder another place. What lies there is the same space when it
 * opens with the key and holds the newest version. Fails while nobody can tell.
 */
async function holdsSpace(deps: SyncDeps, connection: SyncConnection, keys: SyncKeys): Promise<boolean> {
  if (!deps.isSignedIn() || !deps.isOnline()) throw new SyncError('SYNC_SERVICE_UNAVAILABLE');
  const provider = deps.createProvider(connection);
  const file = await provider.getSpaceFile(keys.spaceId);
  if (!file || !(await opensSpace(keys, file))) return false;
  const { space_id: spaceId, manifest_name: newest } = await deps.server.fetchSyncLease();
  return spaceId !== keys.spaceId || !newest || provider.manifestExists(spaceId, newest);
}

/** What a job needs; null while something is missing, which the status then tells. */
export async function findStanding(deps: SyncDeps, situation: Situation): Promise<Standing | null> {
  const { store } = deps;
  let meta = await store.getMeta();
  const isOn = deps.supported() && meta?.enabled === true;
  if (isOn && !situation.key) situation.key = await deps.keys.load().catch(() => null);
  let home = meta?.collectionUrl ?? (meta ? `${meta.provider}:` : '');
  let connection: SyncConnection | null = null;
  let failure: unknown = null;
  try {
    connection = isOn ? await deps.connection(placeOfBinding(home)) : null;
  } catch (error) {
    // Google can't be asked yet, as after every start. Sync is on all the same, and goes on with the sign-in.
    failure = error;
  }
  const binding = connection && syncBindingKey(connection);
  if (meta && connection && binding) {
    meta = await boundMeta(store, meta, connection, binding);
    home = meta.collectionUrl ?? home;
  }
  let bindingMismatch = binding && home ? compareSyncBinding(home, binding) : null;
  if (meta && situation.key && connection && binding && bindingMismatch === 'other-folder')
    try {
      if (await holdsSpace(deps, connection, await deriveSyncKeys(situation.key, meta.spaceId))) {
        const { spaceId } = meta;
        await store.change({ meta: metaOf(spaceId, () => ({ collectionUrl: binding })) });
        meta = { ...meta, collectionUrl: binding };
        home = binding;
        bindingMismatch = null;
      }
    } catch (error) {
      failure = error;
      bindingMismatch = null;
    }
  deps.keepFolder(isOn ? folderOfBinding(home) : null, meta?.spaceId);
  situation.update({
    isOn,
    hasKey: Boolean(situation.key && meta?.spaceId) && !situation.isElsewhere,
    isConnected: binding !== null || failure !== null,
    bindingMismatch,
    place: home ? placeOfBinding(home) : null,
    spaceId: meta?.spaceId ?? null,
    baseGeneration: meta?.baseGeneration ?? 0,
    lastUploadAt: meta?.lastUploadAt ?? null,
    lastDownloadAt: meta?.lastDownloadAt ?? null,
  });
  if (failure) throw failure;
  if (!isOn || !meta || !situation.key || !connection || !binding) return null;
  if (bindingMismatch) throw new SyncError('SYNC_FOLDER_CHANGED');
  return { meta, connection, keys: await deriveSyncKeys(situation.key, meta.spaceId) };
}
