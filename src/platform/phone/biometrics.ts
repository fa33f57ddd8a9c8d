import { ownErrorWords } from '../codedError';
import { isPhoneShellApp } from '../runtime/runtime';
import { loadPhonePlugin } from './phoneShell';

const biometricPlugin = () => (isPhoneShellApp() ? loadPhonePlugin('SecurityBiometric') : null);

export interface BiometricAvailability {
  face: boolean;
  fingerprint: boolean;
}

/** Which of the two this device offers; neither outside the phone. */
export async function checkBiometricAvailability(): Promise<BiometricAvailability> {
  try {
    const status = await biometricPlugin()?.status();
    return { face: Boolean(status?.face), fingerprint: Boolean(status?.fingerprint) };
  } catch {
    return { face: false, fingerprint: false };
  }
}

export type BiometricResult = 'ok' | 'canceled' | 'unavailable' | 'failed';

export async function authenticateBiometric(type: 'face' | 'fingerprint'): Promise<BiometricResult> {
  const plugin = biometricPlugin();
  if (!plugin) return 'unavailable';
  try {
    return (await plugin.authenticate({ type })).success === true ? 'ok' : 'failed';
  } catch (error) {
    const message = ownErrorWords(error).toLowerCase();
    if (message.includes('canceled')) return 'canceled';
    return /unavailable|none_enrolled/.test(message) ? 'unavailable' : 'failed';
  }
}

/** Hears the phone's screen turn off until the returned function is called. */
export function onDeviceScreenOff(listener: () => void): () => void {
  const handle = Promise.resolve(biometricPlugin()?.addListener('deviceScreenOff', listener)).catch((error) => {
    console.warn('[biometrics] the screen-off event is not available', error);
  });
  return () => void handle.then((listening) => listening?.remove());
}
