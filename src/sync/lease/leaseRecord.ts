import { VellicordApiError } from '../../api';
import { isPlainObject } from '../../platform';

/** Which device of the account edits, and the newest generation that was published. */
export interface EditLease {
  held: boolean;
  /** The device that asked has it, or had it when it ran out. */
  mine: boolean;
  /** Grows when another device becomes the holder. */
  epoch: number;
  holder_label: string | null;
  holder_platform: string | null;
  heartbeat_at: string | null;
  expires_at: string | null;
  /** The holder said that it has changes which no other device can fetch yet. */
  dirty: boolean;
  server_time: string | null;
  published_generation: number;
  space_id: string | null;
  provider: string | null;
  manifest_name: string | null;
  manifest_digest: string | null;
  published_at: string | null;
  published_by_label: string | null;
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null);

/** Null for anything that isn't a lease. */
export function parseEditLease(value: unknown): EditLease | null {
  if (!isPlainObject(value) || (typeof value.epoch !== 'number' && typeof value.held !== 'boolean')) return null;
  const { held, mine, epoch, dirty, published_generation: generation } = value;
  return {
    held: Boolean(held),
    mine: Boolean(mine),
    epoch: typeof epoch === 'number' ? epoch : 0,
    holder_label: textOrNull(value.holder_label),
    holder_platform: textOrNull(value.holder_platform),
    heartbeat_at: textOrNull(value.heartbeat_at),
    expires_at: textOrNull(value.expires_at),
    dirty: dirty === true,
    server_time: textOrNull(value.server_time),
    published_generation: typeof generation === 'number' ? Math.max(0, Math.trunc(generation)) : 0,
    space_id: textOrNull(value.space_id),
    provider: textOrNull(value.provider),
    manifest_name: textOrNull(value.manifest_name),
    manifest_digest: textOrNull(value.manifest_digest),
    published_at: textOrNull(value.published_at),
    published_by_label: textOrNull(value.published_by_label),
  };
}

/** The service says why, and how the lease stands now, in one of several places. */
export function readLeaseError(error: unknown): { code: string; lease: EditLease | null; status: number } {
  if (!(error instanceof VellicordApiError)) return { code: '', lease: null, status: 0 };
  const body = isPlainObject(error.body) ? error.body : {};
  const detail = isPlainObject(body.detail) ? body.detail : {};
  const code = [body.code, detail.code].find((value) => typeof value === 'string' && value !== '');
  const leases = [body.lease, detail.lease, body.current, detail.current].map(parseEditLease);
  return {
    code: String(code ?? error.code),
    lease: leases.find((lease) => lease !== null) ?? null,
    status: error.status,
  };
}

export const isLeaseSessionError = (error: unknown): boolean =>
  error instanceof VellicordApiError &&
  (error.status === 401 || error.code === 'SESSION_CHANGED' || error.code === 'AUTH_REQUIRED');

/** Nobody holds it any more, but another device never told that its last changes were published. */
export const isAbandoned = (lease: EditLease | undefined): boolean =>
  lease !== undefined && !lease.held && lease.dirty && !lease.mine;
