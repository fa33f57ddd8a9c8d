import { expect, test, vi } from 'vitest';
import { fakePhoneShell } from '../testing';
import { authenticateBiometric, checkBiometricAvailability, onDeviceScreenOff } from './biometrics';

test('offers nothing outside the phone', async () => {
  expect(await checkBiometricAvailability()).toEqual({ face: false, fingerprint: false });
  expect(await authenticateBiometric('face')).toBe('unavailable');
  onDeviceScreenOff(() => {})();
});

test.each([
  [async () => ({ success: true }), 'ok'],
  [async () => ({ success: false }), 'failed'],
  [() => Promise.reject(new Error('User canceled')), 'canceled'],
  [() => Promise.reject(new Error('NONE_ENROLLED')), 'unavailable'],
  [() => Promise.reject(new Error('sensor broke')), 'failed'],
])('tells how the prompt ended: %#', async (authenticate, result) => {
  fakePhoneShell({ plugins: { SecurityBiometric: { authenticate } } });
  expect(await authenticateBiometric('fingerprint')).toBe(result);
});

test('hears the screen turn off until it stops listening', async () => {
  const remove = vi.fn();
  const addListener = vi.fn(async () => ({ remove }));
  fakePhoneShell({ plugins: { SecurityBiometric: { addListener } } });
  const heard = vi.fn();
  const stop = onDeviceScreenOff(heard);
  expect(addListener).toHaveBeenCalledWith('deviceScreenOff', heard);
  stop();
  await vi.waitFor(() => expect(remove).toHaveBeenCalledOnce());
});
