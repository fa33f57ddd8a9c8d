import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { flag, oneOf, text, textLike, wholeNumber } from '../../nodeKit/fields';
import { readTwice, writeTwice } from '../../nodeKit/keptTwice';
import { taskQueue } from '../../src/platform/async';
import { isPlainObject, parseJsonLoose } from '../../src/platform/values';
import { type Call, Refusal, type Routes, readBody } from '../calls';
import type { Account, Accounts } from './accounts';

/** A device that was silent for so long no longer keeps the others from editing. */
export const LEASE_MS = 3 * 60_000;

interface Generation {
  published_generation: number;
  space_id: string | null;
  provider: string | null;
  manifest_name: string | null;
  manifest_digest: string | null;
  published_at: string | null;
  published_by_label: string | null;
}

/** Which device edits, and the newest generation that all devices of the account can fetch. */
interface Lease extends Generation {
  epoch: number;
  /** The device that had it last: a session ends at every reload, a device stays. */
  device_id: string | null;
  is_released: boolean;
  holder_label: string | null;
  holder_platform: string | null;
  heartbeat_at: string | null;
  dirty: boolean;
}

const NO_LEASE: Lease = {
  epoch: 0,
  device_id: null,
  is_released: true,
  holder_label: null,
  holder_platform: null,
  heartbeat_at: null,
  dirty: false,
  published_generation: 0,
  space_id: null,
  provider: null,
  manifest_name: null,
  manifest_digest: null,
  published_at: null,
  published_by_label: null,
};

/** A clock that was set back must not give a silent device the lease for years. */
const isHeld = ({ is_released, heartbeat_at }: Lease) =>
  !is_released && Math.abs(Date.now() - Date.parse(heartbeat_at ?? '')) <= LEASE_MS;

/** The record as the asking device reads it. */
function seenBy(deviceId: string, lease: Lease) {
  const { device_id, is_released, ...told } = lease;
  const held = isHeld(lease);
  const expires_at = held ? new Date(Date.parse(lease.heartbeat_at ?? '') + LEASE_MS).toISOString() : null;
  // A lease that ran out still tells whose changes may be missing.
  const mine = !is_released && device_id === deviceId;
  return { ...told, held, mine, expires_at, server_time: new Date().toISOString() };
}

const REFUSALS = {
  LEASE_HELD: ['다른 기기에서 편집 중입니다.', 'Another device is editing.'],
  LEASE_EPOCH_MISMATCH: ['편집 중인 기기가 그사이 바뀌었습니다.', 'The editing device has changed since.'],
  LEASE_LOST: ['다른 기기가 편집권을 가져갔습니다.', 'Another device took editing over.'],
  GENERATION_MISMATCH: ['다른 기기가 새 버전을 먼저 올렸습니다.', 'Another device has published a newer version.'],
  SPACE_MISMATCH: ['이 계정은 다른 동기화 공간을 씁니다.', 'This account uses another sync space.'],
} as const;

type Refuse = (code: keyof typeof REFUSALS) => never;

const digits = (length: number) => textLike(new RegExp(`^[\\da-f]{${length}}$`));
const count = wholeNumber(0, Number.MAX_SAFE_INTEGER - 1);
const label = (value: unknown) => text(value).trim().slice(0, 80);

export function leaseRoutes(accounts: Accounts): Routes {
  const inTurn = taskQueue();
  const pathOf = (account: Account) => join(accounts.folderOf(account), 'lease.json');

  async function read(account: Account): Promise<Lease> {
    const path = pathOf(account);
    const json = await readTwice(path);
    const kept = parseJsonLoose(json);
    if (isPlainObject(kept)) return { ...NO_LEASE, ...kept };
    if (!json && !existsSync(path)) return NO_LEASE;
    // Taken for none, it would let a device begin a new space beside all that was sent.
    throw new Refusal(
      503,
      'LEASE_UNREADABLE',
      '동기화 기록이 손상되어 읽을 수 없습니다. 계정 서비스의 데이터 폴더를 백업에서 되살려 주세요.',
      'The record of the sync is damaged. Restore the data folder of the account service from its backup.',
    );
  }

  function holderOf(call: Call): { account: Account; deviceId: string } {
    const { account, session } = accounts.signedIn(call);
    if (session.device_id) return { account, deviceId: session.device_id };
    throw new Refusal(
      403,
      'DEVICE_REQUIRED',
      '이 기기가 계정에 등록되지 않았습니다. 다시 로그인해 주세요.',
      'This device is not registered with the account. Sign in again.',
    );
  }

  /** Answers with what the change made of the record, which is on the disk by then. */
  function change(call: Call, next: (lease: Lease, deviceId: string, refuse: Refuse) => Lease) {
    const { account, deviceId } = holderOf(call);
    return inTurn(async () => {
      const lease = await read(account);
      const changed = next(lease, deviceId, (code) => {
        const [korean, english] = REFUSALS[code];
        throw new Refusal(409, code, korean, english, undefined, { lease: seenBy(deviceId, lease) });
      });
      if (changed !== lease) await writeTwice(pathOf(account), JSON.stringify(changed, null, 2));
      return seenBy(deviceId, changed);
    });
  }

  const now = () => new Date().toISOString();
  const isHolder = (lease: Lease, deviceId: string, epoch: number) =>
    lease.device_id === deviceId && lease.epoch === epoch && !lease.is_released;

  return {
    async 'GET sync/lease'(call) {
      const { account, deviceId } = holderOf(call);
      return seenBy(deviceId, await inTurn(() => read(account)));
    },

    async 'POST sync/lease/acquire'(call) {
      const given = await readBody(call, {
        mode: oneOf('normal', 'takeover'),
        expected_epoch: count,
        label,
        platform: label,
      });
      return change(call, (lease, deviceId, refuse) => {
        if (given.expected_epoch !== lease.epoch) refuse('LEASE_EPOCH_MISMATCH');
        const isOwn = lease.device_id === deviceId;
        if (given.mode === 'normal' && isHeld(lease) && !isOwn) refuse('LEASE_HELD');
        return {
          ...lease,
          epoch: isOwn ? lease.epoch : lease.epoch + 1,
          device_id: deviceId,
          is_released: false,
          holder_label: given.label,
          holder_platform: given.platform,
          heartbeat_at: now(),
          dirty: isOwn && lease.dirty,
        };
      });
    },

    async 'POST sync/lease/heartbeat'(call) {
      const { epoch, dirty } = await readBody(call, { epoch: count, dirty: flag });
      return change(call, (lease, deviceId, refuse) =>
        isHolder(lease, deviceId, epoch) ? { ...lease, dirty, heartbeat_at: now() } : refuse('LEASE_LOST'),
      );
    },

    async 'POST sync/lease/release'(call) {
      const { epoch } = await readBody(call, { epoch: count });
      return change(call, (lease, deviceId, refuse) =>
        isHolder(lease, deviceId, epoch) ? { ...lease, is_released: true, dirty: false } : refuse('LEASE_LOST'),
      );
    },

    async 'POST sync/lease/publish'(call) {
      const { epoch, base_generation, new_generation, replace_space, ...manifest } = await readBody(call, {
        epoch: count,
        base_generation: count,
        new_generation: count,
        space_id: digits(32),
        provider: oneOf('webdav'),
        manifest_name: textLike(/^m-\d{12}-[\da-f]{8}\.hvsync$/),
        manifest_digest: digits(64),
        replace_space: flag,
      });
      if (new_generation !== base_generation + 1)
        throw new Refusal(422, 'VALIDATION_ERROR', '버전 번호가 맞지 않습니다.', 'The generations do not follow.');
      return change(call, (lease, deviceId, refuse) => {
        // Its first answer was lost on the way.
        if (lease.manifest_digest === manifest.manifest_digest && lease.published_generation === new_generation)
          return lease;
        if (!isHolder(lease, deviceId, epoch)) refuse('LEASE_LOST');
        if (lease.published_generation !== base_generation) refuse('GENERATION_MISMATCH');
        if (lease.space_id && lease.space_id !== manifest.space_id && !replace_space) refuse('SPACE_MISMATCH');
        return {
          ...lease,
          ...manifest,
          heartbeat_at: now(),
          published_generation: new_generation,
          published_at: now(),
          published_by_label: lease.holder_label,
        };
      });
    },
  };
}
