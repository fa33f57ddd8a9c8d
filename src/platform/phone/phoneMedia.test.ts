import { expect, test } from 'vitest';
import { fakePhoneShell } from '../testing';
import {
  openAndroidCameraSettings,
  pickAndroidImages,
  pickAndroidVideos,
  requestAndroidCameraPermission,
} from './phoneMedia';

test('does nothing outside the phone', async () => {
  await requestAndroidCameraPermission();
  expect(await openAndroidCameraSettings()).toBe(false);
  expect([await pickAndroidImages(), await pickAndroidVideos()]).toEqual([[], []]);
});

test('only a refusal by the user stops the camera', async () => {
  fakePhoneShell({ plugins: { CameraPermission: {} } });
  await requestAndroidCameraPermission();
  fakePhoneShell({ plugins: { CameraPermission: { request: async () => ({}) } } });
  await requestAndroidCameraPermission();
  fakePhoneShell({ plugins: { CameraPermission: { request: async () => ({ granted: false }) } } });
  await expect(requestAndroidCameraPermission()).rejects.toMatchObject({
    name: 'NotAllowedError',
    message: 'Camera permission denied.',
  });
});

test('takes only real pictures and videos from the phone', async () => {
  const image = 'data:image/png;base64,eA==';
  fakePhoneShell({
    plugins: {
      CameraPermission: {
        pickImages: async () => ({ images: [image, '/sdcard/a.png', null] }),
        pickVideos: async () => ({ videos: [{ filePath: '/a.mp4' }, { mime: 'video/mp4' }] }),
      },
    },
  });
  expect(await pickAndroidImages()).toEqual([image]);
  expect(await pickAndroidVideos()).toEqual([{ filePath: '/a.mp4', mime: 'video/mp4', thumbDataUrl: '' }]);
});
