import { synthesizeSpeechWithVellicord, VellicordApiError } from '../api';
import { START_WITH } from '../i18n';
import {
  bytesFromBase64,
  type Cancelable,
  CodedError,
  inBackground,
  isAbortError,
  pickLocaleText,
  withoutCantillation,
} from '../platform';
import { readVoiceClip, storeVoiceClip, type VoiceClip } from './aiVoiceClips';

export interface AiVoiceRequest {
  text: string;
  /** "hbo" for Hebrew, "grc" for Greek. */
  language: string;
  /** A word is kept on the device; what else is said, isn't. */
  purpose?: 'word' | 'passage';
  voice?: string;
  /** A Latin transliteration that guides how a word is pronounced. */
  hint?: string;
}

export type AiVoiceSource = 'ai-local-cache' | 'ai-server-cache' | 'ai-generated';
export type AiVoiceErrorCode =
  | 'ABORTED'
  | 'OFFLINE_NOT_CACHED'
  | 'LOGIN_REQUIRED'
  | 'FEATURE_PAUSED'
  | 'SPEECH_UNSUPPORTED'
  | 'RATE_LIMITED'
  | 'PROVIDER_UNAVAILABLE'
  | 'PLAYBACK_BLOCKED'
  | 'INVALID_TEXT';
export type AiVoiceResult =
  { ok: true; source: AiVoiceSource } | { ok: false; errorCode: AiVoiceErrorCode; message: string };

const FAILURES: Record<AiVoiceErrorCode, readonly [string, string]> = {
  ABORTED: ['', ''],
  OFFLINE_NOT_CACHED: [
    '오프라인이라 AI 음성을 받을 수 없습니다. 한 번 들은 단어는 오프라인에서도 다시 들을 수 있습니다.',
    'AI voices need a connection. A word that you have heard once can also be heard offline.',
  ],
  LOGIN_REQUIRED: ['AI 음성은 로그인한 뒤 사용할 수 있습니다.', 'AI voice is available after you sign in.'],
  FEATURE_PAUSED: [
    'AI 음성이 잠시 중지되었습니다. 나중에 다시 시도해 주세요.',
    'AI voices are paused for now. Try again later.',
  ],
  SPEECH_UNSUPPORTED: [
    `AI 음성을 만들 수 있는 서버가 연결되어 있지 않습니다. 서버가 음성을 만들 수 있다면 프로그램을 한 번 이렇게 시작해 음성 모델을 정하세요: ${START_WITH} --ai-speech-model=<모델>`,
    `No server that makes AI voices is connected. If yours can speak, name its model by starting the program once like this: ${START_WITH} --ai-speech-model=<name>`,
  ],
  RATE_LIMITED: ['잠시 후 다시 시도해 주세요.', 'Please try again in a moment.'],
  PROVIDER_UNAVAILABLE: [
    'AI 음성을 만들지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Could not make the AI voice. Please try again in a moment.',
  ],
  PLAYBACK_BLOCKED: [
    '소리 재생이 허용되지 않았습니다. 단추를 다시 눌러 주세요.',
    'The browser did not allow sound. Please press the button again.',
  ],
  INVALID_TEXT: ['읽을 단어가 없습니다.', 'There is no word to read.'],
};

const MARKS = /[.,;:!?'"\u0374\u0375\u037a\u05c0\u05c3\u05c6]/g;
/** Between the two words of a name such as בֵּית־אֵל; many write it as their own hyphen. */
const HYPHEN = '[\\u05be\\u2010\\u2011-]';

/** A text without its cantillation, and a word also without its gloss and its marks. */
function normalizeAiVoiceText({ text, language, purpose = 'word' }: AiVoiceRequest): string {
  const letters = language === 'hbo' ? withoutCantillation(text.normalize('NFC')) : text;
  const whole = letters.normalize('NFC');
  // Lines are heard, too.
  if (purpose !== 'word') return whole.replace(/[^\S\n]+/g, ' ').trim();
  const [word = ''] = whole.split(/[,;\u00b7]/);
  return word.replace(new RegExp(HYPHEN, 'g'), ' ').replace(MARKS, '').replace(/\s+/g, ' ').trim();
}

function checkPronunciationHint({ hint = '', purpose = 'word' }: AiVoiceRequest): string {
  if (purpose !== 'word') return '';
  const latin = hint.normalize('NFC').trim();
  return /^[a-z\u00c0-\u024f' .-]{1,80}$/i.test(latin) ? latin : '';
}

const fail = (code: AiVoiceErrorCode) => new CodedError(code, code);

async function fetchAudio(
  request: AiVoiceRequest,
  signal: AbortSignal,
): Promise<VoiceClip & { source: AiVoiceSource }> {
  const { language, purpose = 'word', voice = 'default' } = request;
  const text = normalizeAiVoiceText(request);
  const hint = checkPronunciationHint(request);
  if (!text) throw fail('INVALID_TEXT');
  const key = JSON.stringify([language, voice, text, hint]);
  const heard = purpose === 'word' && (await readVoiceClip(key));
  if (heard) return { ...heard, source: 'ai-local-cache' };
  if (!navigator.onLine) throw fail('OFFLINE_NOT_CACHED');
  signal.throwIfAborted();
  const made = await synthesizeSpeechWithVellicord(
    { text, language, purpose, voice, ...(hint && { hint }) },
    { signal },
  );
  const clip = { key, audio: bytesFromBase64(made.audioBase64).buffer, mime: made.mimeType };
  if (purpose === 'word') inBackground('ai-tts', () => storeVoiceClip(clip));
  return { ...clip, source: made.cache === 'hit' ? 'ai-server-cache' : 'ai-generated' };
}

/** One element for all sounds: what a press once allowed may play later, too. */
let player: HTMLAudioElement | null = null;
const getPlayer = () => {
  player ??= new Audio();
  return player;
};

const SILENCE = 'data:audio/wav;base64,UklGRiQAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQAAAAA=';

/** Call it in the press on a button, before anything is awaited: browsers then allow the sound that follows. */
export function primeAudioPlayback(): void {
  const audio = getPlayer();
  audio.src = SILENCE;
  audio.play().catch(() => {});
}

async function play({ audio, mime }: VoiceClip, playbackRate: number, signal: AbortSignal): Promise<void> {
  const element = getPlayer();
  const address = URL.createObjectURL(new Blob([audio], { type: mime }));
  const playing = new AbortController();
  const until = { signal: playing.signal };
  try {
    await new Promise<void>((resolve, reject) => {
      element.addEventListener('ended', () => resolve(), until);
      element.addEventListener('error', () => reject(fail('PROVIDER_UNAVAILABLE')), until);
      signal.addEventListener('abort', () => reject(signal.reason), until);
      element.src = address;
      // A new source begins at the usual speed.
      element.playbackRate = Math.min(1.5, Math.max(0.5, playbackRate));
      element.play().catch(reject);
    });
  } finally {
    playing.abort();
    element.pause();
    URL.revokeObjectURL(address);
  }
}

const SERVICE_CODES: Record<string, AiVoiceErrorCode> = {
  AI_FEATURE_PAUSED: 'FEATURE_PAUSED',
  AI_MAINTENANCE: 'FEATURE_PAUSED',
  AI_SPEECH_UNSUPPORTED: 'SPEECH_UNSUPPORTED',
  AI_ROUTING_NOT_CONFIGURED: 'SPEECH_UNSUPPORTED',
  CLOUD_AI_DISABLED: 'LOGIN_REQUIRED',
  AUTH_REQUIRED: 'LOGIN_REQUIRED',
  SESSION_CHANGED: 'LOGIN_REQUIRED',
};

function classifyAiVoiceError(error: unknown): AiVoiceErrorCode {
  if (isAbortError(error)) return 'ABORTED';
  if (error instanceof DOMException && error.name === 'NotAllowedError') return 'PLAYBACK_BLOCKED';
  const code = error instanceof CodedError ? error.code : '';
  if (code in FAILURES) return code as AiVoiceErrorCode;
  const status = error instanceof VellicordApiError ? error.status : 0;
  if (status === 401) return 'LOGIN_REQUIRED';
  if (status === 422 && !code.startsWith('AI_')) return 'INVALID_TEXT';
  return SERVICE_CODES[code] ?? (navigator.onLine ? 'PROVIDER_UNAVAILABLE' : 'OFFLINE_NOT_CACHED');
}

let speaking: AbortController | null = null;

/** Ends the AI voice, also one that is still on its way; its caller hears "ABORTED". */
export function stopAiVoice(): void {
  speaking?.abort();
  speaking = null;
}

/** Says a Hebrew or Greek word with a voice of the cloud. Heard once, it works offline too. */
export async function speakWithAiVoice(
  request: AiVoiceRequest,
  { signal: cancelled, playbackRate = 1 }: Cancelable & { playbackRate?: number } = {},
): Promise<AiVoiceResult> {
  stopAiVoice();
  speaking = new AbortController();
  const signal = cancelled ? AbortSignal.any([speaking.signal, cancelled]) : speaking.signal;
  try {
    const clip = await fetchAudio(request, signal);
    signal.throwIfAborted();
    await play(clip, playbackRate, signal);
    return { ok: true, source: clip.source };
  } catch (error) {
    const errorCode = classifyAiVoiceError(error);
    // The service knows better what keeps its AI server from speaking, and what to do.
    const own = errorCode === 'PROVIDER_UNAVAILABLE' && error instanceof VellicordApiError && error.message;
    return { ok: false, errorCode, message: own || pickLocaleText(...FAILURES[errorCode]) };
  }
}

const HEBREW = String.raw`[\u0590-\u05ff\ufb1d-\ufb4f]+`;
const GREEK = String.raw`[\u0370-\u03ff\u1f00-\u1fff]+`;
const ORIGINAL_SCRIPT = new RegExp(`${HEBREW}(?:(?: |${HYPHEN})${HEBREW})*|${GREEK}(?: ${GREEK})*`);

/** The first Hebrew or Greek words in a text. */
export const extractOriginalScriptRun = (text: string): string => ORIGINAL_SCRIPT.exec(text)?.[0] ?? '';
