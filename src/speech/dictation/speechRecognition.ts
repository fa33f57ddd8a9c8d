import { CodedError } from '../../platform';
import {
  DICTATION_AUTO_LOCALE,
  guessLocaleFromScript,
  lastDetectedLocale,
  rememberDetectedLocale,
  resolveRecognitionLanguage,
} from './dictationSettings';
import { hasMicrophoneCapture, openMicrophoneForRecognition } from './microphone';
import { mergeTranscript, newTranscriptTail, normalizeSpeechTranscript } from './transcripts';

interface RecognitionResult {
  isFinal: boolean;
  0: { transcript: string };
}

/** The browser's speech recogniser, as far as it is used. */
interface Recogniser {
  lang: string;
  continuous: boolean;
  interimResults: boolean;
  start(): void;
  /** Ends listening; what was heard so far may still come as a result. */
  stop(): void;
  onstart: (() => void) | null;
  onresult: ((event: { results: ArrayLike<RecognitionResult> }) => void) | null;
  onerror: ((event: { error: string }) => void) | null;
  onend: (() => void) | null;
}

declare global {
  interface Window {
    SpeechRecognition?: new () => Recogniser;
    webkitSpeechRecognition?: new () => Recogniser;
  }
}

const getSpeechRecognitionEngine = () =>
  globalThis.window?.SpeechRecognition ?? globalThis.window?.webkitSpeechRecognition;

export interface SpeechHandlers {
  /** The end of what is being said; it may still change. */
  onInterim(text: string): void;
  /** A piece that is certain; none comes twice. */
  onFinal(text: string): void;
  /** Nothing has come in for a while, or something does again. */
  onQuiet(isQuiet: boolean): void;
}

const MICROPHONE_ERRORS = ['not-allowed', 'service-not-allowed', 'audio-capture'];
/** The recogniser simply begins again. */
const PASSING_ERRORS = ['no-speech', 'aborted'];
const MOST_NETWORK_ERRORS = 4;
const MOST_FAILED_STARTS = 6;

/** The languages to try in turn while nobody has been understood. */
function otherLocale(locale: string, silentEnds: number): string {
  if (!locale) return 'ko-KR';
  if (locale === 'ko-KR' && silentEnds >= 2) return 'en-US';
  return locale === 'en-US' && silentEnds >= 3 ? 'ko-KR' : locale;
}

const textOf = (results: RecognitionResult[]): string =>
  results.map(({ 0: best }) => normalizeSpeechTranscript(best.transcript)).reduce(mergeTranscript, '');

/** Listens until it is told to stop; rejects with a code when that becomes impossible. */
function listen(Engine: new () => Recogniser, signal: AbortSignal, handlers: SpeechHandlers): Promise<void> {
  const chosenLocale = resolveRecognitionLanguage();
  const isAutomatic = chosenLocale === DICTATION_AUTO_LOCALE;
  let locale = isAutomatic ? lastDetectedLocale() : chosenLocale;
  let recogniser: Recogniser | null = null;
  let timer: ReturnType<typeof setTimeout>;
  let committed = '';
  let hasHeard = false;
  let silentEnds = 0;
  let networkErrors = 0;
  let failedStarts = 0;

  return new Promise((resolve, reject) => {
    function end(settle: () => void) {
      clearTimeout(timer);
      // Its last words may still come.
      recogniser?.stop();
      recogniser = null;
      settle();
    }
    const fail = (code: string) => end(() => reject(new CodedError(code, code)));
    signal.addEventListener('abort', () => end(resolve), { once: true });

    function begin() {
      const own = new Engine();
      let nextResult = 0;
      const beginAgain = (afterMs: number) => {
        recogniser = null;
        timer = setTimeout(begin, afterMs);
      };
      Object.assign(own, { lang: locale, continuous: true, interimResults: true });
      own.onstart = () => {
        failedStarts = 0;
      };
      own.onresult = ({ results }) => {
        const open = Array.from(results).slice(nextResult);
        nextResult += open.findLastIndex(({ isFinal }) => isFinal) + 1;
        const final = textOf(open.filter(({ isFinal }) => isFinal));
        const interim = textOf(open.filter(({ isFinal }) => !isFinal));
        if (!final && !interim) return;
        hasHeard = true;
        networkErrors = 0;
        const guess = isAutomatic ? guessLocaleFromScript(final + interim) : null;
        if (guess && guess !== locale) {
          locale = guess;
          rememberDetectedLocale(guess);
        }
        const news = newTranscriptTail(committed, final);
        committed = mergeTranscript(committed, final);
        if (news) handlers.onFinal(news);
        const unfinished = newTranscriptTail(committed, interim);
        if (unfinished) handlers.onInterim(unfinished);
      };
      own.onerror = ({ error }) => {
        if (recogniser !== own || PASSING_ERRORS.includes(error)) return;
        if (MICROPHONE_ERRORS.includes(error)) return fail('microphone_denied');
        if (error !== 'network') return fail(error || 'speech_recognition_error');
        if (++networkErrors >= MOST_NETWORK_ERRORS) return fail('speech_network');
        beginAgain(500 + 250 * networkErrors);
      };
      own.onend = () => {
        if (recogniser !== own) return;
        if (isAutomatic && !hasHeard) locale = otherLocale(locale, ++silentEnds);
        beginAgain(0);
      };
      recogniser = own;
      try {
        own.start();
      } catch {
        if (++failedStarts >= MOST_FAILED_STARTS) fail('speech_start_failed');
        else beginAgain(300 + 150 * failedStarts);
      }
    }
    begin();
  });
}

/** Turns speech into text until the signal ends it; rejects with a code when that is impossible. */
export async function startSpeechRecognitionSession(signal: AbortSignal, handlers: SpeechHandlers): Promise<void> {
  const Engine = getSpeechRecognitionEngine();
  if (!Engine || !hasMicrophoneCapture()) throw new CodedError('unsupported_browser', 'No speech recognition');
  const close = await openMicrophoneForRecognition(handlers.onQuiet);
  try {
    if (!signal.aborted) await listen(Engine, signal, handlers);
  } finally {
    close();
  }
}
