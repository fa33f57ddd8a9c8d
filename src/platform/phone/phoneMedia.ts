import { inBackground } from '../async';
import { isPhoneShellApp } from '../runtime/runtime';
import { isPlainObject } from '../values';
import { loadPhonePlugin } from './phoneShell';

const camera = () => (isPhoneShellApp() ? loadPhonePlugin('CameraPermission') : null);
const microphone = () => (isPhoneShellApp() ? loadPhonePlugin('MicrophonePermission') : null);

/** Only a refusal by the user stops the caller; a phone that can't be asked may still allow it. */
async function requestPermission(
  plugin: { request(): Promise<{ granted?: boolean }> } | null,
  refusal: string,
): Promise<void> {
  const answer = await plugin?.request().catch(() => null);
  if (answer?.granted === false) throw new DOMException(refusal, 'NotAllowedError');
}

export const requestAndroidCameraPermission = (): Promise<void> =>
  requestPermission(camera(), 'Camera permission denied.');
export const requestAndroidMicrophonePermission = (): Promise<void> =>
  requestPermission(microphone(), 'Microphone permission denied.');

/** Opens the phone's page with the app's permissions. False when it did not open. */
export async function openAndroidCameraSettings(): Promise<boolean> {
  try {
    const plugin = camera();
    await plugin?.openSettings();
    return plugin !== null;
  } catch {
    return false;
  }
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** The pictures that the user chooses, as data URLs; none outside the phone or on any failure. */
export async function pickAndroidImages(): Promise<string[]> {
  const answer = await camera()
    ?.pickImages()
    .catch(() => null);
  return listOf(answer?.images).filter(
    (image): image is string => typeof image === 'string' && image.startsWith('data:image/'),
  );
}

export interface PickedVideo {
  filePath: string;
  mime: string;
  thumbDataUrl: string;
}

/** The videos that the user chooses; none outside the phone or on any failure. */
export async function pickAndroidVideos(): Promise<PickedVideo[]> {
  const answer = await camera()
    ?.pickVideos()
    .catch(() => null);
  return listOf(answer?.canceled ? [] : answer?.videos).flatMap((video) =>
    isPlainObject(video) && video.filePath
      ? [
          {
            filePath: String(video.filePath),
            mime: String(video.mime || 'video/mp4'),
            thumbDataUrl: String(video.thumbDataUrl || ''),
          },
        ]
      : [],
  );
}

/** The phone would beep at each start of speech recognition. */
export function setAndroidRecognitionBeepMuted(muted: boolean): void {
  inBackground('recognition beep', () => microphone()?.setRecognitionBeepMuted({ muted }));
}
