import { VellicordApiError, vellicordAuthedJson } from '../../api';
import { SyncError } from '../../places';
import { hasErrorCode, isPlainObject, textOf } from '../../platform';
import type { EditLease } from '../lease';
import { checkedName, type PublishedVersion, type SyncServer } from './contracts';

const isWhole = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

/** Stricter than the lease module: a wrong version number here would cost data. */
export function normalizeSyncLease(answer: unknown): EditLease {
  const lease = isPlainObject(answer) ? answer : {};
  const { held, mine, epoch, space_id: spaceId = null } = lease;
  const isSound =
    typeof held === 'boolean' &&
    typeof mine === 'boolean' &&
    isWhole(epoch) &&
    (spaceId === null || (typeof spaceId === 'string' && /^[\da-f]{32}$/.test(spaceId)));
  if (!isSound) throw new SyncError('SYNC_SERVICE_UNAVAILABLE', 'bad sync lease response');
  const text = (field: keyof EditLease) => (typeof lease[field] === 'string' ? textOf(lease[field]) : null);
  return {
    held,
    mine,
    epoch,
    dirty: lease.dirty === true,
    published_generation: isWhole(lease.published_generation) ? lease.published_generation : 0,
    space_id: spaceId as string | null,
    holder_label: text('holder_label'),
    holder_platform: text('holder_platform'),
    heartbeat_at: text('heartbeat_at'),
    expires_at: text('expires_at'),
    server_time: text('server_time'),
    provider: text('provider'),
    manifest_name: text('manifest_name'),
    manifest_digest: text('manifest_digest'),
    published_at: text('published_at'),
    published_by_label: text('published_by_label'),
  };
}

const CONFLICTS = {
  LEASE_LOST: 'SYNC_LEASE_LOST',
  GENERATION_MISMATCH: 'SYNC_GENERATION_MISMATCH',
  SPACE_MISMATCH: 'SYNC_SPACE_MISMATCH',
} as const;

export function mapSyncServerError(error: unknown): unknown {
  if (error instanceof SyncError || !(error instanceof VellicordApiError)) return error;
  const { status } = error;
  const conflict = status === 409 && Object.entries(CONFLICTS).find(([code]) => hasErrorCode(error, code))?.[1];
  if (conflict) return new SyncError(conflict, undefined, { cause: error });
  if (error.retryable || status === 0 || status === 429 || status >= 500)
    return new SyncError('SYNC_SERVICE_UNAVAILABLE', undefined, { cause: error });
  return status === 404 ? new SyncError('SERVER_NO_SYNC', undefined, { cause: error }) : error;
}

function checkWhole(name: 'epoch' | 'baseGeneration', value: number): number {
  if (!isWhole(value)) throw new TypeError(`${name} must be a non-negative integer`);
  return value;
}

export function createSyncServerClient(request = vellicordAuthedJson): SyncServer {
  async function ask(path: string, options?: RequestInit): Promise<EditLease> {
    try {
      return normalizeSyncLease(await request(path, options));
    } catch (error) {
      throw mapSyncServerError(error);
    }
  }

  return {
    fetchSyncLease: () => ask('sync/lease'),
    async publish(version: PublishedVersion) {
      const baseGeneration = checkWhole('baseGeneration', version.baseGeneration);
      const body = {
        epoch: checkWhole('epoch', version.epoch),
        base_generation: baseGeneration,
        new_generation: baseGeneration + 1,
        space_id: checkedName('space id', version.spaceId),
        // The service knows no other; it never sees the place itself.
        provider: 'webdav',
        manifest_name: checkedName('manifest name', version.manifestName),
        manifest_digest: checkedName('manifest digest', version.manifestDigest),
        replace_space: version.replaceSpace === true,
      };
      return ask('sync/lease/publish', { method: 'POST', body: JSON.stringify(body) });
    },
  };
}
