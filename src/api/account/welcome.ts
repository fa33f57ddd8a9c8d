import { announce, parseDateValue, storedValue } from '../../platform';
import { readVellicordProfile, type VellicordProfile } from '../cloud/signIn/account';

const DAY_MS = 24 * 60 * 60 * 1000;
const NEW_FOR_DAYS = 30;

/** When the account was greeted on this device. */
const greeted = (accountId: string) =>
  storedValue({ key: `halvenmoor.welcome.seen.v1.${accountId}`, read: (text) => text, fallback: '' });

export function shouldShowWelcome({ id, created_at }: VellicordProfile, now: Date): boolean {
  const created = parseDateValue(created_at);
  if (!id || !created || greeted(id).get()) return false;
  const age = now.getTime() - created.getTime();
  // The clocks of the device and the service may differ by a time zone.
  return age <= NEW_FOR_DAYS * DAY_MS && age >= -DAY_MS;
}

/** Greets whoever signs in to a new account for the first time here. */
export async function welcomeNewAccount(): Promise<void> {
  const profile = await readVellicordProfile();
  const now = new Date();
  if (!shouldShowWelcome(profile, now)) return;
  greeted(profile.id).set(now.toISOString());
  announce('halvenmoor-welcome', { name: profile.display_name });
}
