import { getElectronAPI, isPlainObject, runOnce, wait } from '../platform';
import { type SpeechLanguageSlot, speechLanguageSlot, speechLocaleTag, toTwoLetterLanguageCode } from '../scripture';
import { hasDesktopVoices, readPassageTtsSettings, voiceKeyForLanguage } from './passageTtsSettings';
import { speechVoiceKey } from './tts-worker-core';

/** A voice of the browser or of the desktop host. */
export interface SpeechVoiceEntry {
  /** A browser's voice: its address, "::" and its name. */
  key: string;
  name: string;
  /** Its language tag. */
  lang: string;
  localService: boolean;
  isDefault: boolean;
  /** "sapi" for the basic voices of Windows, which only a desktop host can use. */
  backend: string;
}

export const hasPageSpeechSynthesis = (): boolean => typeof globalThis.speechSynthesis !== 'undefined';

/** Whether anything here can read aloud; which languages, only the voices tell. */
export const isPassageTtsSupported = (): boolean => hasDesktopVoices() || hasPageSpeechSynthesis();

const VOICES_RETRY_MS = 450;
/** Browsers give their voices late and in parts, so a list counts only when it was read a few times. */
const LEAST_TRIES = 3;
const MOST_TRIES = 15;

/** Resolves when the browser knows its voices, or after about six seconds without any. */
export const waitForSpeechVoices = runOnce(async () => {
  for (let tries = 1; hasPageSpeechSynthesis(); tries++) {
    if (tries >= (speechSynthesis.getVoices().length ? LEAST_TRIES : MOST_TRIES)) return;
    await wait(VOICES_RETRY_MS);
  }
});

const listPageVoices = (): SpeechVoiceEntry[] =>
  (hasPageSpeechSynthesis() ? speechSynthesis.getVoices() : []).map((voice) => ({
    key: speechVoiceKey(voice),
    name: voice.name,
    lang: voice.lang,
    localService: voice.localService,
    isDefault: voice.default,
    backend: 'webspeech',
  }));

/** The desktop host's own voices. */
async function listDesktopNativeVoices(): Promise<SpeechVoiceEntry[]> {
  try {
    const answer = await getElectronAPI()?.passageTts?.listVoices?.();
    const voices = isPlainObject(answer) && Array.isArray(answer.voices) ? answer.voices.filter(isPlainObject) : [];
    return voices.map(({ key, name, lang, backend }) => ({
      key: String(key ?? ''),
      name: String(name ?? ''),
      lang: String(lang ?? ''),
      localService: true,
      isDefault: false,
      backend: String(key).startsWith('sapi::') ? 'sapi' : String(backend ?? 'webspeech'),
    }));
  } catch (error) {
    console.warn('[TTS] The host gives no voices', error);
    return [];
  }
}

interface ReadingLanguage {
  /** Its tags, the best first. */
  tags: readonly string[];
  /** Voices that say their language only in their name. */
  names?: RegExp;
  /** Voices that are known to read well, and what that is worth. */
  good: readonly [RegExp, number][];
}

const READING_LANGUAGES: Record<SpeechLanguageSlot, ReadingLanguage> = {
  ko: {
    tags: ['ko-kr', 'ko'],
    good: [
      [/sunhi|injoon|hyunsu|yujin|heami|yuna|sin-ji|sinji|meijia/, 40],
      [/(sunhi|injoon|yuna|sin-ji).*(natural|neural|enhanced|premium)/, 35],
    ],
  },
  en: {
    tags: ['en-us', 'en-gb', 'en'],
    good: [
      [/aria|jenny|guy|zira|david|samantha|aaron|karen|daniel/, 25],
      [/(aria|jenny|guy|samantha|aaron).*(natural|neural|enhanced|premium)/, 30],
    ],
  },
  he: {
    tags: ['he-il', 'he', 'iw-il', 'iw'],
    names: /hebrew|israel|עבר|\b(hila|avri|asaf|carmit)\b|\b(he|iw)-il\b/i,
    good: [[/carmit|sara|zoe|hebrew/, 30]],
  },
  gr: {
    tags: ['el-gr', 'el', 'gr-gr', 'gr'],
    names: /greek|hellen|ελλην|\b(stefanos|nestor|apollo|socrates|athina)\b|\bel-gr\b/i,
    good: [[/melina|nikos|greek/, 30]],
  },
};
const { he, gr } = READING_LANGUAGES;

const partsOf = (tag: string): string[] => {
  const sameAs: Record<string, string> = { iw: 'he', gr: 'el' };
  return tag
    .toLowerCase()
    .split(/[^a-z]+/)
    .filter(Boolean)
    .map((part) => sameAs[part] ?? part);
};

/** Any common part of the tags will do: where nothing else speaks English, "es-US" does. */
function voiceMatchesReadingLanguage({ name, lang, key }: SpeechVoiceEntry, language: ReadingLanguage): boolean {
  if (!language.names && (he.names?.test(name) || gr.names?.test(name))) return false;
  const parts = partsOf(language.tags.join());
  return partsOf(lang).some((part) => parts.includes(part)) || Boolean(language.names?.test(`${lang} ${name} ${key}`));
}

function scoreVoiceForReadingLanguage(voice: SpeechVoiceEntry, language: ReadingLanguage | null): number {
  const name = voice.name.toLowerCase();
  const tag = voice.lang.toLowerCase().replaceAll('_', '-');
  const isNatural = /natural|neural/.test(`${name} ${voice.key.toLowerCase()}`);
  const place = language?.tags.findIndex((listed) => tag === listed || tag.startsWith(`${listed}-`)) ?? -1;
  const points: [boolean, number][] = [
    [isNatural, 120],
    [!voice.localService && name.includes('google'), 100],
    [!voice.localService && /microsoft.*online/.test(name), 90],
    [/premium|enhanced|wavenet/.test(name), 70],
    [!isNatural && name.includes('desktop'), -45],
    [!isNatural && name.includes('mobile'), -20],
    [voice.isDefault, 10],
    [voice.localService, 5],
    [place >= 0, 30 - 5 * place],
    ...(language?.good ?? []).map(([names, worth]): [boolean, number] => [names.test(name), worth]),
  ];
  return points.reduce((sum, [applies, worth]) => sum + (applies ? worth : 0), 0);
}

/** "en" is also what speech settings use for every language without a place of its own. */
const isReadingLanguage = (code: string) => speechLanguageSlot(code) !== 'en' || partsOf(code)[0]?.startsWith('en');

export function filterVoicesForLanguage(voices: readonly SpeechVoiceEntry[], code: string): SpeechVoiceEntry[] {
  const language = isReadingLanguage(code) ? READING_LANGUAGES[speechLanguageSlot(code)] : null;
  return voices.filter((voice) =>
    language ? voiceMatchesReadingLanguage(voice, language) : partsOf(voice.lang)[0] === toTwoLetterLanguageCode(code),
  );
}

/** The voices for a language ("ko", "hbo", "es"), the best first; Windows' own only lead when the user prefers them. */
export async function listVoiceCandidates(code: string): Promise<SpeechVoiceEntry[]> {
  await waitForSpeechVoices();
  const language = isReadingLanguage(code) ? READING_LANGUAGES[speechLanguageSlot(code)] : null;
  const prefersSapi = readPassageTtsSettings().backend === 'sapi';
  return filterVoicesForLanguage([...(await listDesktopNativeVoices()), ...listPageVoices()], code)
    .map((voice) => ({
      voice,
      isPreferred: Number((voice.backend === 'sapi') === prefersSapi),
      score: scoreVoiceForReadingLanguage(voice, language),
    }))
    .sort((a, b) => b.isPreferred - a.isPreferred || b.score - a.score)
    .map(({ voice }) => voice);
}

/** The wanted voice when there is one, else the best; null when none speaks the language. */
export async function resolveReadingVoice(code: string, wantedKey = ''): Promise<SpeechVoiceEntry | null> {
  const voices = await listVoiceCandidates(code);
  const wantedName = wantedKey.split('::').at(-1);
  const chosen = voices.find(({ key }) => key === wantedKey) ?? voices.find(({ name }) => name === wantedName);
  if (chosen ?? voices[0]) return chosen ?? voices[0] ?? null;
  // Some browsers tell no voices and choose one themselves, by the language.
  const mayHaveOne = hasPageSpeechSynthesis() && !speechSynthesis.getVoices().length;
  return mayHaveOne
    ? { key: '', name: '', lang: speechLocaleTag(code), localService: true, isDefault: true, backend: 'webspeech' }
    : null;
}

/** The voice that reads each language as the settings are; null where the device has none. @public */
export async function listPassageTtsVoices(): Promise<Record<SpeechLanguageSlot, SpeechVoiceEntry | null>> {
  const voiceFor = (lang: SpeechLanguageSlot) => resolveReadingVoice(lang, voiceKeyForLanguage(lang));
  return { ko: await voiceFor('ko'), en: await voiceFor('en'), he: await voiceFor('he'), gr: await voiceFor('gr') };
}
