/*
 * Reads what the account page shows. The profile comes first and its failure rejects the whole
 * overview, while activity and devices are then read side by side and may each be null.
 */
import type { Page } from '../cloud/requests';
import { sessionGuard } from '../cloud/session';
import {
  listVellicordDevices,
  type RegisteredDevice,
  readVellicordProfile,
  type VellicordProfile,
} from '../cloud/signIn/account';
import { getVellicordUsageHistory, type UsagePage } from '../cloud/usageHistory';

export interface AccountOverview {
  profile: VellicordProfile;
  /** Null when it could not be read; the account itself is there all the same. */
  activity: UsagePage | null;
  devices: Page<RegisteredDevice> | null;
}

const orNull = <T>(reading: Promise<T>) => reading.catch(() => null);

export async function getVellicordOverview(): Promise<AccountOverview> {
  const checkSession = sessionGuard();
  const profile = await readVellicordProfile();
  const [activity, devices] = await Promise.all([orNull(getVellicordUsageHistory()), orNull(listVellicordDevices())]);
  // The guard was taken before the first read, so results gathered across a change of session are
  // not returned as one account's.
  checkSession('세션이 변경되었습니다.', 'The session changed.');
  return { profile, activity, devices };
}
