import {
  CodedError,
  errorMessage,
  isPhoneShellApp,
  requestAndroidMicrophonePermission,
  setAndroidRecognitionBeepMuted,
} from '../../platform';
import { readVoiceInputSettings } from './dictationSettings';

const CODES: Record<string, string> = {
  NotAllowedError: 'microphone_denied',
  NotFoundError: 'microphone_not_found',
  NotReadableError: 'microphone_busy',
};

const LOOK_EVERY_MS = 250;
const QUIET_FOR_MS = 2500;

/** Below this level a microphone is muted, broken or far away; the user's sensitivity moves it. */
function leastLevel(): number {
  const { micSensitivity } = readVoiceInputSettings();
  return (0.0032 - 0.000028 * micSensitivity) / (6 + 0.08 * micSensitivity);
}

/** Tells when nothing has come in for a while, and when something does again. */
function watchLevel(stream: MediaStream, onQuiet: (isQuiet: boolean) => void): () => void {
  const context = new AudioContext();
  const analyser = context.createAnalyser();
  context.createMediaStreamSource(stream).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  const least = leastLevel();
  let heardAt = performance.now();
  let wasQuiet = false;
  const timer = setInterval(() => {
    analyser.getFloatTimeDomainData(samples);
    const power = samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length;
    if (context.state !== 'running' || Math.sqrt(power) >= least) heardAt = performance.now();
    const isQuiet = performance.now() - heardAt >= QUIET_FOR_MS;
    if (isQuiet !== wasQuiet) onQuiet(isQuiet);
    wasQuiet = isQuiet;
  }, LOOK_EVERY_MS);
  return () => {
    clearInterval(timer);
    void context.close();
  };
}

/** Dictation works without it, too. */
function tryToWatch(...watched: Parameters<typeof watchLevel>): () => void {
  try {
    return watchLevel(...watched);
  } catch (error) {
    console.warn('[dictation] The level of the microphone is unknown', error);
    return () => {};
  }
}

/**
 * Asks for the microphone, and keeps an eye on it. The recogniser listens by itself: on Android it even needs the
 * microphone for itself alone. Gives the function that closes it.
 */
export async function openMicrophone(onQuiet: (isQuiet: boolean) => void): Promise<() => void> {
  try {
    await requestAndroidMicrophonePermission();
    const stream = isPhoneShellApp() ? null : await navigator.mediaDevices.getUserMedia({ audio: true });
    const stopTracks = () => {
      for (const track of stream?.getTracks() ?? []) track.stop();
    };
    if (!stream || /android/i.test(navigator.userAgent)) {
      stopTracks();
      setAndroidRecognitionBeepMuted(true);
      return () => setAndroidRecognitionBeepMuted(false);
    }
    const stopWatching = tryToWatch(stream, onQuiet);
    return () => {
      stopWatching();
      stopTracks();
    };
  } catch (error) {
    const code = error instanceof Error ? CODES[error.name] : undefined;
    throw new CodedError(code ?? 'microphone_failed', errorMessage(error));
  }
}
