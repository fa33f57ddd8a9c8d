import { storedValue } from '../../../platform';
import { randomUuid } from '../randomUuid';

const DEVICE_ID = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;

export const isDeviceId = (text: string): boolean => DEVICE_ID.test(text.toLowerCase());

const storedId = storedValue({
  key: 'vellicord.device.v1',
  read: (text) => (DEVICE_ID.test(text) ? text : undefined),
  fallback: '',
});

/** A device that can't keep its id registers none: it would fill the account's list with a new one at every sign-in. */
export function renewVellicordDeviceId(): string | undefined {
  const id = randomUuid();
  return storedId.set(id) ? id : undefined;
}

/** What the account's device list knows this installation by. */
export const readVellicordDeviceId = (): string | undefined => storedId.get() || renewVellicordDeviceId();
