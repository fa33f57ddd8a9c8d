import { originalTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import {
  forceStopPassageTts,
  isPassageTtsSupported,
  listVoiceCandidates,
  speakPassageTtsSnippet,
  speakWithAiVoice,
  stopAiVoice,
} from '../../speech';
import type { OriginalLanguage } from '../lexicon/strongsNumber';

export type OriginalWordVoiceSource = 'ai-voice' | 'system-original' | 'system-transliteration';

export type OriginalWordVoiceResult =
  | { ok: true; source: OriginalWordVoiceSource; usedFallback?: 'transliteration'; message?: string }
  | { ok: false; message?: string; errorCode?: string; deviceFallbackAvailable?: boolean };

type Language = OriginalLanguage | null | undefined;

const CODES = { hebrew: { ai: 'hbo', device: 'he' }, greek: { ai: 'grc', device: 'gr' } } as const;
const KINDS = {
  'ai-voice': 'ai',
  'planned-ai': 'ai',
  'system-original': 'tts',
  'system-transliteration': 'tts-fallback',
} as const;

export function describeOriginalWordVoiceSource(source: keyof typeof KINDS) {
  const kind = KINDS[source];
  return { source, kind, label: kind === 'ai' ? 'AI' : 'TTS', detail: pickTexts(originalTexts).voice.sources[source] };
}
export const plannedOriginalWordVoiceSource = () => describeOriginalWordVoiceSource('planned-ai');

/** The AI voice can always be asked; it says for itself what it lacks. @public */
export const isOriginalWordVoiceAvailable = (): boolean => true;

const cleanOriginalWordForSpeech = (text: string): string =>
  (text.split(/[,·;]/)[0] ?? '')
    .replace(/[\u05be\u2010\u2011-]/g, ' ')
    .replace(/[.:!?'"\u0374\u0375\u037a\u05c0\u05c3\u05c6]/g, '')
    .trim();

const hasDeviceVoice = async (code: string): Promise<boolean> =>
  isPassageTtsSupported() && (await listVoiceCandidates(code).catch(() => [])).length > 0;

/** Ends the reading aloud, too: one sound plays at a time. */
export const stopOriginalWordAudio = (): void => forceStopPassageTts();

export async function speakOriginalWordWithAiVoice(
  word: string,
  language: Language,
  hint = '',
): Promise<OriginalWordVoiceResult> {
  const { voice } = pickTexts(originalTexts);
  const text = cleanOriginalWordForSpeech(word);
  if (!language) return { ok: false, message: voice.unknownLanguage };
  if (!text) return { ok: false, message: voice.noWord };
  forceStopPassageTts();
  const result = await speakWithAiVoice({ text, language: CODES[language].ai, purpose: 'word', hint });
  if (result.ok) return { ok: true, source: 'ai-voice' };
  if (result.errorCode === 'ABORTED') return { ok: false, errorCode: 'ABORTED' };
  const deviceFallbackAvailable =
    (await hasDeviceVoice(CODES[language].device)) || (hint.trim() !== '' && (await hasDeviceVoice('en')));
  return { ...result, deviceFallbackAvailable };
}

/** Where the device can't say the word itself, an English voice reads its transliteration. */
export async function speakOriginalWordWithDeviceVoice(
  word: string,
  language: Language,
  transliteration = '',
): Promise<OriginalWordVoiceResult> {
  const { voice } = pickTexts(originalTexts);
  if (!language) return { ok: false, message: voice.unknownLanguage };
  stopAiVoice();
  if (!isPassageTtsSupported()) return { ok: false, message: voice.unsupported };
  const text = cleanOriginalWordForSpeech(word);
  if (!text) return { ok: false, message: voice.noWord };
  const { device } = CODES[language];
  const spoken = (await hasDeviceVoice(device)) ? await speakPassageTtsSnippet(text, device) : null;
  if (spoken?.ok) return { ok: true, source: 'system-original' };
  // No message: the user stopped it.
  if (spoken?.message === '') return { ok: false };
  if (transliteration.trim() && (await speakPassageTtsSnippet(transliteration.trim(), 'en')).ok)
    return {
      ok: true,
      source: 'system-transliteration',
      usedFallback: 'transliteration',
      message: voice.transliterated[language],
    };
  return { ok: false, message: spoken?.message ?? voice.missing[language] };
}
