import { create } from 'zustand';
import { shallow } from 'zustand/shallow';
import { errorMessage, hasErrorCode, onAppEvent, pickLocaleText, withTimeout } from '../platform';
import type { SpeechLanguageSlot } from '../scripture';
import type { BookChapter } from '../scripture/references';
import { stopAiVoice } from './AiVoiceService';
import { stopDictation } from './dictation/dictation';
import { rateForLanguage, readPassageTtsSettings, voiceKeyForLanguage } from './passageTtsSettings';
import {
  buildPassageSpeechMap,
  buildProseSpeechMap,
  computeSegmentPauses,
  keepVerseRange,
  type SpeechMap,
} from './segments';
import { speakSegments } from './speechEngines';
import { speechError } from './speechErrors';
import { resolveReadingVoice, type SpeechVoiceEntry } from './voices';

/** What is read aloud in this window; there is never more than one reading. */
export interface PassageTtsState {
  /** True from the press on "play" on, also while voices and texts load. */
  active: boolean;
  paused: boolean;
  /** Names the place on screen that the text comes from. */
  playbackKey: string | null;
  /** The chapter and verse that are being read, when the text is one of the Bible. */
  chapter: BookChapter | null;
  verse: number | null;
  /** The piece of the text that is being said, from 1 on. */
  progress: { current: number; total: number } | null;
  /** The language that is read, or was read last. */
  lang: SpeechLanguageSlot;
}

const IDLE = { active: false, paused: false, playbackKey: null, chapter: null, verse: null, progress: null };
export const usePassageTts = create<PassageTtsState>()(() => ({ ...IDLE, lang: 'ko' }));
const show = usePassageTts.setState;

/** For what isn't a component: the listener hears the state at once and after every change. @public */
export function subscribePassageTts(
  listener: (state: PassageTtsState) => void,
  { includeProgress = true } = {},
): () => void {
  listener(usePassageTts.getState());
  return usePassageTts.subscribe((state, before) => {
    if (includeProgress || !shallow({ ...state, progress: null }, { ...before, progress: null })) listener(state);
  });
}

export interface ReadAloudText {
  map: SpeechMap;
  lang: SpeechLanguageSlot;
  voice: SpeechVoiceEntry;
  /** Other than the settings say. */
  rate?: number;
  playbackKey: string | null;
  chapter: BookChapter | null;
}

/** A reading asks `stopped` after everything that it waited for. */
interface Reading {
  readonly stopped: AbortController;
  /** Ends only what is being said now. */
  silence: AbortController;
  isPaused: boolean;
  wake(): void;
}
let reading: Reading | null = null;

async function speakText(own: Reading, { map, lang, voice, rate, playbackKey, chapter }: ReadAloudText) {
  const settings = readPassageTtsSettings();
  show({ playbackKey, chapter, verse: null, lang });
  let next = 0;
  while (next < map.length) {
    while (own.isPaused) {
      await new Promise<void>((resolve) => {
        own.wake = resolve;
      });
    }
    own.stopped.signal.throwIfAborted();
    own.silence = new AbortController();
    const first = next;
    const rest = map.slice(first);
    const request = {
      segments: rest.map(({ text }) => text),
      pauseAfterMs: computeSegmentPauses(rest, settings),
      voiceKey: voice.key,
      lang: voice.lang,
      rate: rateForLanguage(lang, rate),
      pitch: settings.pitch,
    };
    const onSegment = (index: number) => {
      next = first + index;
      show({ verse: map[next]?.verse ?? null, progress: { current: next + 1, total: map.length } });
    };
    try {
      await speakSegments(request, { signal: own.silence.signal, onSegment });
      return;
    } catch (error) {
      // After a pause the interrupted piece is said again.
      if (!own.silence.signal.aborted) throw error;
    }
  }
}

type Texts = Iterable<ReadAloudText> | AsyncIterable<ReadAloudText>;

/** Reads texts one after another, in place of what is being read. False when it was stopped before the end. */
export async function readAloud(
  texts: (stopped: AbortSignal) => Texts,
  playbackKey: string | null = null,
): Promise<boolean> {
  forceStopPassageTts();
  // It would write down what is read.
  stopDictation();
  const own: Reading = {
    stopped: new AbortController(),
    silence: new AbortController(),
    isPaused: false,
    wake() {},
  };
  const { signal } = own.stopped;
  reading = own;
  show({ active: true, playbackKey });
  try {
    for await (const text of texts(signal)) {
      signal.throwIfAborted();
      await speakText(own, text);
    }
    return !signal.aborted;
  } catch (error) {
    if (signal.aborted) return false;
    throw error;
  } finally {
    if (reading === own) {
      reading = null;
      show(IDLE);
    }
  }
}

// The piece that is being said begins again as it is wanted now.
onAppEvent('passage-tts-settings-changed', () => reading?.silence.abort());

/** Ends what is being read or about to be read, at once. */
export function forceStopPassageTts(): void {
  stopAiVoice();
  reading?.stopped.abort();
  reading?.silence.abort();
  resumePassageTts();
  reading = null;
  show(IDLE);
}

/** False when nothing is being read. */
export function pausePassageTts(): boolean {
  if (!reading || reading.isPaused) return false;
  reading.isPaused = true;
  reading.silence.abort();
  show({ active: false, paused: true });
  return true;
}

/** Goes on with the piece that the pause interrupted. False when nothing is paused. */
export function resumePassageTts(): boolean {
  if (!reading?.isPaused) return false;
  reading.isPaused = false;
  reading.wake();
  show({ active: true, paused: false });
  return true;
}

export const togglePassageTtsPauseResume = (): boolean => pausePassageTts() || resumePassageTts();

/** True while this place is read, or what is selected in it. */
export function isPassageTtsPlayingKey(key: string): boolean {
  const { active, playbackKey } = usePassageTts.getState();
  return active && (playbackKey === key || playbackKey === `${key}:selection`);
}

export function canResumePassageTtsKey(key: string): boolean {
  const { paused, playbackKey } = usePassageTts.getState();
  return paused && playbackKey === key;
}

export interface ReadAloudOptions {
  playbackKey?: string;
  rate?: number;
  voiceKey?: string;
  /** Reads these verses only. */
  fromVerse?: number;
  toVerse?: number;
  onError?(message: string): void;
}

async function withVoice(
  map: SpeechMap,
  lang: SpeechLanguageSlot,
  { playbackKey, rate, voiceKey = voiceKeyForLanguage(lang) }: ReadAloudOptions = {},
): Promise<ReadAloudText> {
  const voice = await resolveReadingVoice(lang, voiceKey);
  if (!voice) throw speechError('no-voice');
  return { map, lang, voice, rate, playbackKey: playbackKey ?? null, chapter: null };
}

type TextInLanguage = { text: string; lang: SpeechLanguageSlot };

function read(texts: TextInLanguage[], toMap: typeof buildPassageSpeechMap, options: ReadAloudOptions) {
  const { playbackKey, fromVerse, toVerse, onError } = options;
  const mapOf = ({ text, lang }: TextInLanguage) => {
    const map = toMap(text, lang);
    return fromVerse ? keepVerseRange(map, fromVerse, toVerse) : map;
  };
  const maps = texts.map((text) => ({ lang: text.lang, map: mapOf(text) })).filter(({ map }) => map.length);
  if (!maps.length) return;
  async function* withVoices() {
    for (const { map, lang } of maps) yield withVoice(map, lang, options);
  }
  readAloud(withVoices, playbackKey).catch((error) => onError?.(errorMessage(error)));
}

/** Reads Bible text, a verse a line. */
export const speakPassageText = (text: string, lang: SpeechLanguageSlot, options: ReadAloudOptions = {}): void =>
  read([{ text, lang }], buildPassageSpeechMap, options);

/** Reads prose. */
export const speakPassageContent = (text: string, lang: SpeechLanguageSlot, options: ReadAloudOptions = {}): void =>
  read([{ text, lang }], buildProseSpeechMap, options);

/** Reads texts in several languages one after another. */
export const speakPassageSequence = (texts: TextInLanguage[], options: ReadAloudOptions = {}): void =>
  read(texts, buildPassageSpeechMap, options);

export type SpokenSnippet = { ok: true } | { ok: false; message: string };
const SNIPPET_TIMEOUT_MS = 45_000;

/** Says a word or a short text and waits for its end. A stop by the user has no message. */
export async function speakPassageTtsSnippet(text: string, lang: SpeechLanguageSlot): Promise<SpokenSnippet> {
  const map = buildProseSpeechMap(text, lang);
  if (!map.length) return { ok: false, message: pickLocaleText('읽을 단어가 없습니다.', 'There is no word to read.') };
  try {
    const ended = await withTimeout(
      readAloud(async function* () {
        yield withVoice(map, lang);
      }),
      SNIPPET_TIMEOUT_MS,
    );
    return ended ? { ok: true } : { ok: false, message: '' };
  } catch (error) {
    if (!hasErrorCode(error, 'TIMEOUT')) return { ok: false, message: errorMessage(error) };
    forceStopPassageTts();
    return {
      ok: false,
      message: pickLocaleText('음성 재생 시간이 초과되었습니다.', 'Audio playback timed out.'),
    };
  }
}
