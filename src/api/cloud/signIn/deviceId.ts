import { invokeDesktopCommandQuietly, storedValue } from '../../../platform';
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

/** Where the id was stored. Two computers with a copied data folder would pass for one, and both believe to edit alone. */
const storedOn = storedValue({ key: 'vellicord.device.on.v1', read: String, fallback: '' });

/** What the account's device list knows this installation by. */
export async function readVellicordDeviceId(): Promise<string | undefined> {
  const [before, here] = [storedOn.get(), await invokeDesktopCommandQuietly('computer_mark')];
  if (typeof here === 'string') storedOn.set(here);
  const isCopied = before !== '' && typeof here === 'string' && here !== before;
  return (!isCopied && storedId.get()) || renewVellicordDeviceId();
}
