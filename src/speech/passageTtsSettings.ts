import { announce, getElectronAPI, isPlainObject, jsonReader, storedValue } from '../platform';
import type { SpeechLanguageSlot } from '../scripture';
import type { SpeechPauses } from './segments';

/** How texts are read aloud. An empty voice key lets the app choose the best voice. */
export interface PassageTtsSettings extends SpeechPauses {
  /** Only for the desktop host with voices of its own. */
  backend: 'auto' | 'webspeech' | 'sapi';
  koVoiceKey: string;
  enVoiceKey: string;
  heVoiceKey: string;
  grVoiceKey: string;
  rateKo: number;
  rateEn: number;
  rateHe: number;
  rateGr: number;
  pitch: number;
}

const DEFAULTS: PassageTtsSettings = {
  backend: 'auto',
  koVoiceKey: '',
  enVoiceKey: '',
  heVoiceKey: '',
  grVoiceKey: '',
  rateKo: 0.95,
  rateEn: 0.95,
  rateHe: 0.9,
  rateGr: 0.9,
  pitch: 1,
  pauseMs: 200,
  sentencePauseMs: 180,
  clausePauseMs: 80,
};

const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value);
const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** Rates go in steps of 0.05. */
const snapSpeechRate = (rate: unknown): number =>
  isFiniteNumber(rate) ? Math.round(Math.round(clamp(rate, 0.5, 2) / 0.05) * 5) / 100 : 1;

const pause = (value: unknown, most: number, fallback: number) =>
  isFiniteNumber(value) ? Math.round(clamp(value, 0, most)) : fallback;

/** Defaults of earlier releases, which nobody chose. */
const OLD_DEFAULT_PAUSES: unknown[] = [220, 260];

function normalize(stored: Record<string, unknown>): PassageTtsSettings {
  const settings = { ...DEFAULTS, ...stored };
  const { backend, pitch, pauseMs, rateKo, rateEn, rateHe, rateGr } = settings;
  return {
    ...settings,
    backend: backend === 'webspeech' || backend === 'sapi' ? backend : 'auto',
    rateKo: snapSpeechRate(rateKo),
    rateEn: snapSpeechRate(rateEn),
    rateHe: snapSpeechRate(rateHe),
    rateGr: snapSpeechRate(rateGr),
    pitch: isFiniteNumber(pitch) ? pitch : DEFAULTS.pitch,
    pauseMs: OLD_DEFAULT_PAUSES.includes(pauseMs) ? DEFAULTS.pauseMs : pause(pauseMs, 800, DEFAULTS.pauseMs),
    sentencePauseMs: pause(settings.sentencePauseMs, 600, DEFAULTS.sentencePauseMs),
    clausePauseMs: pause(settings.clausePauseMs, 400, DEFAULTS.clausePauseMs),
  };
}

const stored = storedValue<PassageTtsSettings>({
  key: 'olvex_passage_tts_settings',
  read: jsonReader((value) => (isPlainObject(value) ? normalize(value) : undefined)),
  write: JSON.stringify,
  fallback: DEFAULTS,
});
/** The rate of a reading toolbar holds for every language. */
const toolbarRate = storedValue<number | null>({
  key: 'kv_passage_tts_toolbar_rate',
  read: jsonReader((value) => (isFiniteNumber(value) ? value : undefined)),
  fallback: null,
});

export const hasDesktopVoices = (): boolean => Boolean(getElectronAPI()?.passageTts);

/** Where no host speaks, it is the browser, whatever another device has stored. */
export const readPassageTtsSettings = (): PassageTtsSettings => ({
  ...stored.get(),
  ...(!hasDesktopVoices() && { backend: 'webspeech' }),
});

/** Changes some of the settings. False when the browser refused to keep them. */
export function savePassageTtsSettings(patch: Partial<PassageTtsSettings>): boolean {
  const settings = normalize({ ...stored.get(), ...patch });
  // It would hide the new rates.
  if ('rateKo' in patch) toolbarRate.remove();
  const isKept = stored.set(settings);
  if (isKept) announce('passage-tts-settings-changed', settings);
  return isKept;
}

const LANGUAGE_FIELDS = {
  ko: ['koVoiceKey', 'rateKo'],
  en: ['enVoiceKey', 'rateEn'],
  he: ['heVoiceKey', 'rateHe'],
  gr: ['grVoiceKey', 'rateGr'],
} as const;

export const voiceKeyForLanguage = (lang: SpeechLanguageSlot): string => String(stored.get()[LANGUAGE_FIELDS[lang][0]]);

/** How fast to read: as asked for, else as a toolbar or the settings say. */
export function rateForLanguage(lang: SpeechLanguageSlot, asked?: number): number {
  const chosen = asked ?? toolbarRate.get();
  return chosen === null ? stored.get()[LANGUAGE_FIELDS[lang][1]] : snapSpeechRate(chosen);
}

/** How fast to read, and how long to rest, as many times as usual; Hebrew and Greek stay slower than the others. */
const TIMES = {
  speed: { slow: 0.8, normal: 1, fast: 1.25, fastest: 1.5 },
  rests: { short: 0.4, normal: 1, long: 3 },
} as const;
export type SpeechSpeed = keyof typeof TIMES.speed;
export type SpeechRests = keyof typeof TIMES.rests;

const nearest = <Name extends string>(to: number, values: Readonly<Record<Name, number>>): Name =>
  (Object.keys(values) as Name[]).reduce((best, name) =>
    Math.abs(values[name] - to) < Math.abs(values[best] - to) ? name : best,
  );
const usual = <Name extends 'rateKo' | 'rateEn' | 'rateHe' | 'rateGr' | keyof SpeechPauses>(
  times: number,
  ...names: Name[]
) => Object.fromEntries(names.map((name) => [name, DEFAULTS[name] * times])) as Record<Name, number>;

export const speechSpeed = (): SpeechSpeed => nearest(rateForLanguage('ko') / DEFAULTS.rateKo, TIMES.speed);
export const saveSpeechSpeed = (speed: SpeechSpeed): boolean =>
  savePassageTtsSettings(usual(TIMES.speed[speed], 'rateKo', 'rateEn', 'rateHe', 'rateGr'));

export const speechRests = (): SpeechRests => nearest(stored.get().pauseMs / DEFAULTS.pauseMs, TIMES.rests);
export const saveSpeechRests = (rests: SpeechRests): boolean =>
  savePassageTtsSettings(usual(TIMES.rests[rests], 'pauseMs', 'sentencePauseMs', 'clausePauseMs'));

/** What reads a passage aloud; so far there is one. */
export type PassageReadingEngine = 'tts';
const readingEngine = storedValue<PassageReadingEngine>({
  key: 'olvex_original_passage_engine',
  read: (text) => (text === 'tts' ? text : undefined),
  fallback: 'tts',
});
export const readPassageReadingEngine = (): PassageReadingEngine => readingEngine.get();
export function savePassageReadingEngine(engine: PassageReadingEngine): boolean {
  const isKept = readingEngine.set(engine);
  if (isKept) announce('passage-reading-engine-changed', engine);
  return isKept;
}
