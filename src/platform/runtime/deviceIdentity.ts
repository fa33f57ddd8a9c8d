import { loadPhonePlugin } from '../phone/phoneShell';
import { storedValue } from '../settings/storedValue';
import { isCommandHostApp } from './runtime';

const storedId = storedValue({ key: 'halvenmoor.mobile.deviceId', read: (text) => text.trim(), fallback: '' });

const randomBase36 = () => Math.floor(Math.random() * 36).toString(36);
const newDeviceId = (): string =>
  globalThis.crypto?.randomUUID?.() ??
  `mobile-${Date.now().toString(36)}-${Array.from({ length: 8 }, randomBase36).join('')}`;

async function reportedId(): Promise<string> {
  try {
    const answer = await loadPhonePlugin('Device')?.getId();
    return (answer?.identifier ?? '').trim();
  } catch {
    return '';
  }
}

// Kept here too: a settings store that refuses writes must not give the device a new identity at every call.
let generatedId = '';

/** What the backend and other devices know this device by. */
export async function getMobileDeviceId(): Promise<string> {
  const reported = await reportedId();
  // No wait from here on, so that two callers never generate two identifiers.
  const stored = storedId.get();
  generatedId ||= newDeviceId();
  const id = (reported || stored || generatedId).toLowerCase();
  if (id !== stored) storedId.set(id);
  return id;
}

/** Every identifier under which this device may be known, the older one first. @public */
export async function getMobileDeviceIdCandidates(): Promise<string[]> {
  const stored = storedId.get();
  const ids = [stored, await reportedId(), await getMobileDeviceId()];
  return [...new Set(ids.map((id) => id.toLowerCase()).filter(Boolean))];
}

/** The kind of device that other devices are shown. */
export function detectPlatform(): 'android' | 'ios' | 'windows' | 'macos' | 'linux' | 'web' {
  const { userAgent, platform, maxTouchPoints } = navigator;
  const isMac = /mac/i.test(platform);
  if (/android/i.test(userAgent)) return 'android';
  // A tablet that asks for desktop pages calls itself a Mac, but no Mac has a touch screen.
  if (/iphone|ipad|ipod/i.test(userAgent) || (isMac && maxTouchPoints > 1)) return 'ios';
  if (!isCommandHostApp()) return 'web';
  if (/^win/i.test(platform) || /windows/i.test(userAgent)) return 'windows';
  if (isMac || /macintosh/i.test(userAgent)) return 'macos';
  return /linux|x11/i.test(`${platform} ${userAgent}`) ? 'linux' : 'web';
}

const LABEL_LENGTH = 80;
const storedLabel = storedValue({ key: 'halvenmoor.sync.deviceLabel', read: (text) => text.trim(), fallback: '' });

function standardLabel(): string {
  if (!['android', 'ios'].includes(detectPlatform())) return 'PC';
  return innerWidth >= 768 ? '태블릿' : '휴대폰';
}

/** The name under which other devices see this one. */
export const getDeviceLabel = (): string => (storedLabel.get() || standardLabel()).slice(0, LABEL_LENGTH);

/** An empty name brings the standard one back. */
export function setDeviceLabel(name: string): void {
  const label = name.trim().slice(0, LABEL_LENGTH);
  if (label) storedLabel.set(label);
  else storedLabel.remove();
}
