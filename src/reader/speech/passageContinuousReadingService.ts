import {
  announce,
  errorMessage,
  isPlainObject,
  jsonReader,
  pickLocaleText,
  storedValue,
  yieldToPage,
} from '../../platform';
import { loadPassageForTranslation, resolveTextLanguageHintFromScript } from '../../scripture';
import {
  type BookChapter,
  formatPassageReference,
  nextReadingChapter,
  type PassageReference,
  type ReadingMode,
  type ReadingRange,
  rangeContainsChapter,
  readingPassageInChapter,
} from '../../scripture/references';
import { type ReadAloudText, readAloud } from './PassageTtsService';
import { voiceKeyForLanguage } from './passageTtsSettings';
import { buildPassageSpeechMap, type SpeechMap } from './segments';
import { chooseSpeechVoice } from './voices';

/** A Bible to read, and the language that its list names. */
export interface ReadingTranslation {
  code: string;
  language?: string;
}

export interface PassageRangeReading {
  range: ReadingRange;
  /** At the end of the range: stop, or begin again. */
  mode: ReadingMode;
  /** Where to begin; the verse counts only for the first translation. */
  start: BookChapter & { verse?: number };
  /** The passage on screen; it narrows the reading of its own chapter. */
  viewPassage: PassageReference | null;
  /** Each chapter is read in all of them, one after the other. */
  translations: readonly [ReadingTranslation, ...ReadingTranslation[]];
  onError(message: string): void;
}

export const passagePanelPlaybackKey = (code: string): string => `passage-panel:${code}`;

/** Voices that were chosen for single translations. */
const panelVoices = storedValue<Record<string, unknown>>({
  key: 'kv_passage_panel_tts_voice_v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  fallback: {},
});

const isSameChapter = (a: BookChapter, b: BookChapter) => a.book === b.book && a.chapter === b.chapter;

async function textOf({ code, language }: ReadingTranslation, passage: PassageReference) {
  const loaded = await loadPassageForTranslation(code, passage, { purpose: 'tts' });
  if (!loaded) return null;
  const { languageCode, suggestedTtsLang: lang } = resolveTextLanguageHintFromScript(
    loaded.text,
    language ?? loaded.language,
  );
  const voice = await chooseSpeechVoice(languageCode, String(panelVoices.get()[code] || voiceKeyForLanguage(lang)));
  return { map: buildPassageSpeechMap(loaded.text, lang), lang, voice };
}

const fromVerse = (map: SpeechMap, first = 0): SpeechMap => map.filter(({ verse }) => (verse ?? first) >= first);

async function* readChapters(reading: PassageRangeReading, stopped: AbortSignal): AsyncGenerator<ReadAloudText> {
  const { range, mode, start, viewPassage, translations, onError } = reading;
  const withoutVoice = new Set<string>();
  let silentSince: BookChapter | null = null;
  let next: BookChapter | null = start;
  while (next) {
    const { book, chapter } = next;
    const window = readingPassageInChapter(range, book, chapter, viewPassage);
    // A whole round in which nothing could be read would go on for ever.
    if (!window || (silentSince && isSameChapter(silentSince, next))) return;
    const isOnScreen = viewPassage && isSameChapter(viewPassage, next);
    const passage = { ...window, ...(isOnScreen && { verseRanges: viewPassage.verseRanges }) };

    let isSilent = true;
    for (const translation of translations) {
      const text = await textOf(translation, passage);
      if (stopped.aborted) return;
      if (!text?.map.length) continue;
      if (!text.voice) {
        if (!withoutVoice.has(translation.code)) onError(noVoiceText());
        withoutVoice.add(translation.code);
        continue;
      }
      if (isSilent)
        announce('kv-passage-continuous-reading-changed', {
          parsed: passage,
          formatted: formatPassageReference(passage),
        });
      isSilent = false;
      const map = next === start ? fromVerse(text.map, start.verse) : text.map;
      yield {
        ...text,
        map,
        voice: text.voice,
        playbackKey: passagePanelPlaybackKey(translation.code),
        chapter: { book, chapter },
      };
    }
    silentSince = isSilent ? (silentSince ?? next) : null;
    next = nextReadingChapter(range, book, chapter, mode, { viewPassage });
    await yieldToPage();
  }
}

const noVoiceText = () =>
  pickLocaleText('이 역본을 읽을 수 있는 음성이 없습니다.', 'No voice is available to read this version.');

/** Reads on chapter after chapter, also when the screen that started it is closed. */
export function startPassageRangeReading(reading: PassageRangeReading): void {
  const { range, start, translations, onError } = reading;
  if (!rangeContainsChapter(range, start.book, start.chapter)) {
    onError(
      pickLocaleText(
        '현재 본문이 읽기 범위 밖입니다. 범위를 확인해 주세요.',
        'The current passage is outside the reading range. Please check the range.',
      ),
    );
    return;
  }
  readAloud((stopped) => readChapters(reading, stopped), passagePanelPlaybackKey(translations[0].code)).catch((error) =>
    onError(errorMessage(error)),
  );
}
