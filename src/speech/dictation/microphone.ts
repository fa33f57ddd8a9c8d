import {
  CodedError,
  errorMessage,
  isPhoneShellApp,
  isServedByDesktopHost,
  requestAndroidMicrophonePermission,
  setAndroidRecognitionBeepMuted,
} from '../../platform';
import {
  type MicOptions,
  micOptionsForSensitivity,
  micSilenceThreshold,
  readVoiceInputSettings,
} from './dictationSettings';

export const hasMicrophoneCapture = (): boolean => Boolean(globalThis.navigator?.mediaDevices?.getUserMedia);

/** A refusal has a name that tells the user more than its message. */
function microphoneErrorCode(error: unknown): string {
  const codes: Record<string, string> = {
    NotAllowedError: 'microphone_denied',
    NotFoundError: 'microphone_not_found',
    NotReadableError: 'microphone_busy',
  };
  return (error instanceof Error && codes[error.name]) || 'microphone_failed';
}

const openMicrophoneStream = ({ noiseSuppression }: MicOptions): Promise<MediaStream> =>
  navigator.mediaDevices.getUserMedia({
    audio: {
      echoCancellation: true,
      autoGainControl: true,
      noiseSuppression,
      channelCount: { ideal: 1 },
      sampleRate: { ideal: 48_000 },
    },
  });

const TARGET_LEVEL = 0.048;
/** Nothing but the noise of the device; more gain would only make it louder. */
const DEVICE_NOISE = 0.00006;
const GAIN_STEP = 0.14;

/** Makes a soft voice as loud as others, before it is compared with silence. */
function createSoftwareGainStage(context: AudioContext, { gainBoost, softwareAgcMaxGain }: MicOptions) {
  const node = context.createGain();
  let gain = gainBoost;
  node.gain.value = gain;
  return {
    node,
    /** Takes the measured level, and gives it as a listener would hear it. */
    update(level: number): number {
      if (level > DEVICE_NOISE) {
        const wanted = Math.min(softwareAgcMaxGain, Math.max(gainBoost, TARGET_LEVEL / level));
        gain += GAIN_STEP * (wanted - gain);
        node.gain.value = gain;
      }
      return level * gain;
    },
  };
}

const rootMeanSquare = (samples: Float32Array): number =>
  Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length);

/** Tells the level of each moment that the page is drawn. Gives the function that ends it. */
function startMicLevelMeter(stream: MediaStream, onLevel: (level: number) => void, options: MicOptions): () => void {
  const context = new AudioContext();
  const analyser = context.createAnalyser();
  const stage = createSoftwareGainStage(context, options);
  context.createMediaStreamSource(stream).connect(stage.node).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  let frame = requestAnimationFrame(function measure() {
    frame = requestAnimationFrame(measure);
    // A context that the browser holds back gives nothing but zeros.
    if (context.state !== 'running') return;
    analyser.getFloatTimeDomainData(samples);
    onLevel(stage.update(rootMeanSquare(samples)));
  });
  return () => {
    cancelAnimationFrame(frame);
    void context.close();
  };
}

/** About two and a half seconds; a speaker may well pause for one. */
const MOST_QUIET_MOMENTS = 150;

/** Tells when nothing has come in for a while, and when something does again. */
function watchLevel(stream: MediaStream, options: MicOptions, onQuiet: (isQuiet: boolean) => void): () => void {
  const silence = micSilenceThreshold(readVoiceInputSettings().micSensitivity) * (isServedByDesktopHost() ? 0.4 : 0.65);
  let quietMoments = 0;
  const onLevel = (level: number) => {
    if (level < silence) {
      if (++quietMoments === MOST_QUIET_MOMENTS) onQuiet(true);
      return;
    }
    if (quietMoments >= MOST_QUIET_MOMENTS) onQuiet(false);
    quietMoments = 0;
  };
  try {
    return startMicLevelMeter(stream, onLevel, options);
  } catch (error) {
    // Dictation works without it, too.
    console.warn('[dictation] The level of the microphone is unknown', error);
    return () => {};
  }
}

/**
 * Asks for the microphone, and keeps an eye on it. The recogniser listens by itself: on Android it even needs the
 * microphone for itself alone. Gives the function that closes it.
 */
export async function openMicrophoneForRecognition(onQuiet: (isQuiet: boolean) => void): Promise<() => void> {
  const options = micOptionsForSensitivity(readVoiceInputSettings().micSensitivity);
  try {
    await requestAndroidMicrophonePermission();
    const stream = isPhoneShellApp() ? null : await openMicrophoneStream(options);
    const stopTracks = () => {
      for (const track of stream?.getTracks() ?? []) track.stop();
    };
    if (!stream || /android/i.test(navigator.userAgent)) {
      stopTracks();
      setAndroidRecognitionBeepMuted(true);
      return () => setAndroidRecognitionBeepMuted(false);
    }
    const stopWatching = watchLevel(stream, options, onQuiet);
    return () => {
      stopWatching();
      stopTracks();
    };
  } catch (error) {
    throw new CodedError(microphoneErrorCode(error), errorMessage(error));
  }
}
