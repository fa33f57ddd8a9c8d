export interface SpeechRequest {
  segments: readonly string[];
  /** How long to rest after each segment but the last. */
  pauseAfterMs: readonly number[];
  /** Empty where the browser tells no voices; it then chooses one by the language. */
  voiceKey: string;
  /** A language tag. */
  lang: string;
  rate: number;
  pitch: number;
}

/** What the app sends to its hidden speech frame … */
export type ToSpeechFrame = { source: 'passage-tts-parent' } & (
  | { type: 'stop' }
  | ({ type: 'speak'; sessionId: number } & SpeechRequest)
);

/** … and what the frame answers. `current` counts from 1. */
export type FromSpeechFrame = { source: 'passage-tts-frame' } & (
  | { type: 'ready' }
  | { type: 'progress'; sessionId: number; current: number; total: number }
  | { type: 'done'; sessionId: number }
  | { type: 'error'; sessionId: number; error: string }
);

/** How settings remember a voice of the browser. */
export const speechVoiceKey = ({ voiceURI, name }: SpeechSynthesisVoice): string => `${voiceURI}::${name}`;

type SpeakMessage = Extract<ToSpeechFrame, { type: 'speak' }>;

const NO_VOICE = ['language-unavailable', 'voice-unavailable', 'synthesis-unavailable'];

/** Chrome falls silent after some 15 seconds of an online voice, unless it is nudged. */
const NUDGE_MS = 10_000;

/** Speaks segments one after another. Gives the function that takes the app's messages. */
export function createSpeechEngine(post: (message: FromSpeechFrame) => void): (message: ToSpeechFrame) => void {
  const source = 'passage-tts-frame';
  /** What is being said; also keeps it from being collected, after which it would never tell its end. */
  let current: SpeechSynthesisUtterance | null = null;
  let rest: ReturnType<typeof setTimeout> | undefined;
  let nudge: ReturnType<typeof setInterval> | undefined;

  function stop() {
    current = null;
    clearTimeout(rest);
    clearInterval(nudge);
    speechSynthesis.cancel();
  }

  function say(message: SpeakMessage, index: number) {
    const { sessionId, segments, pauseAfterMs, lang, voiceKey, rate, pitch } = message;
    const text = segments[index];
    if (text === undefined) return post({ source, type: 'done', sessionId });
    const voice = speechSynthesis.getVoices().find((listed) => speechVoiceKey(listed) === voiceKey);
    const utterance = new SpeechSynthesisUtterance(text);
    Object.assign(utterance, { rate, pitch, lang: voice?.lang ?? lang, ...(voice && { voice }) });
    utterance.onend = () => {
      if (current !== utterance) return;
      clearInterval(nudge);
      rest = setTimeout(() => say(message, index + 1), pauseAfterMs[index] ?? 0);
    };
    utterance.onerror = ({ error }) => {
      if (current !== utterance) return;
      const hasNoVoice = NO_VOICE.includes(error) || !speechSynthesis.getVoices().length;
      stop();
      post({ source, type: 'error', sessionId, error: hasNoVoice ? 'no-voice' : error });
    };
    current = utterance;
    post({ source, type: 'progress', sessionId, current: index + 1, total: segments.length });
    speechSynthesis.speak(utterance);
    if (voice && !voice.localService) {
      nudge = setInterval(() => {
        speechSynthesis.pause();
        speechSynthesis.resume();
      }, NUDGE_MS);
    }
  }

  return (message) => {
    stop();
    // A page that was closed while it paused leaves the browser's speech paused.
    if (message.type === 'speak') {
      speechSynthesis.resume();
      say(message, 0);
    }
  };
}
