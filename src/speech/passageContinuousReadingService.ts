import {
  announce,
  applyBaptismTerm,
  errorMessage,
  isPlainObject,
  jsonReader,
  pickLocaleText,
  runOnce,
  storedValue,
  yieldToPage,
} from '../platform';
import {
  fetchAllReadVersions,
  loadPassageForTranslation,
  type ReadVersionOption,
  resolveTextLanguageHintFromScript,
  speechLanguageSlot,
} from '../scripture';
import {
  type BookChapter,
  MOST_VERSES,
  nextReadingChapter,
  type PassageReference,
  type ReadingRangeSettings,
  rangeContainsChapter,
  readingPassageInChapter,
  versesInChapter,
} from '../scripture/references';
import { type ReadAloudText, readAloud } from './PassageTtsService';
import { voiceKeyForLanguage } from './passageTtsSettings';
import { buildPassageSpeechMap, keepVerseRange } from './segments';
import { howToAddVoice } from './speechErrors';
import { resolveReadingVoice } from './voices';

export interface PassageRangeReading {
  /** The stretch to read in, and what comes at its end. Asked for each chapter: the user may change it meanwhile. */
  plan(at: BookChapter): Pick<ReadingRangeSettings, 'range' | 'mode'>;
  /** Where to begin; every translation of that chapter starts at the verse. */
  start: BookChapter & { verse?: number };
  /** The passage on screen; it narrows the reading of its own chapter. */
  viewPassage: PassageReference | null;
  /** The titles of the translations to read each chapter in, one after the other. */
  versions: readonly string[];
  onError(message: string): void;
}

export const passagePanelPlaybackKey = (version: string): string => `passage-panel:${version}`;

/** Voices that were chosen for single translations. */
const panelVoices = storedValue<Record<string, unknown>>({
  key: 'kv_passage_panel_tts_voice_v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  fallback: {},
});

const isSameChapter = (a: BookChapter, b: BookChapter) => a.book === b.book && a.chapter === b.chapter;

/** Some Bibles count more verses in a chapter than our table does; what ends with the table's last goes on through them. */
const toChapterEnd = (passage: PassageReference): PassageReference =>
  passage.endVerse >= versesInChapter(passage.book, passage.chapter) ? { ...passage, endVerse: MOST_VERSES } : passage;

/** The passage in one translation; null when it has none, or no voice to read it with. */
async function textToRead(
  { title, code, kvCode = code, language }: ReadVersionOption,
  passage: PassageReference,
  tellNoVoice: () => void,
): Promise<ReadAloudText | null> {
  const loaded = await loadPassageForTranslation(kvCode, passage, { purpose: 'tts' });
  if (!loaded) return null;
  const { text, language: ownLanguage } = loaded;
  const declared = language ?? ownLanguage ?? '';
  const { languageCode, suggestedTtsLang: lang, confidence } = resolveTextLanguageHintFromScript(text, declared);
  const voiceKey = String(panelVoices.get()[kvCode] || voiceKeyForLanguage(lang));
  // Latin letters don't tell Spanish from English.
  const isForeign = confidence === 'low' && speechLanguageSlot(declared) === 'en';
  const voice =
    (isForeign && (await resolveReadingVoice(declared, voiceKey))) ||
    (await resolveReadingVoice(languageCode, voiceKey));
  if (!voice) tellNoVoice();
  const { book, chapter } = passage;
  return (
    voice && {
      map: buildPassageSpeechMap(applyBaptismTerm(text), lang),
      lang,
      voice,
      playbackKey: passagePanelPlaybackKey(title),
      chapter: { book, chapter },
    }
  );
}

async function* readChapters(reading: PassageRangeReading, stopped: AbortSignal): AsyncGenerator<ReadAloudText> {
  const { plan, start, viewPassage, versions, onError } = reading;
  const catalog = await fetchAllReadVersions();
  const translations = versions.flatMap((version) => catalog.find(({ title }) => title === version) ?? []);
  const tellNoVoice = runOnce(async () =>
    onError(
      `${pickLocaleText('이 역본을 읽을 수 있는 음성이 없습니다.', 'No voice is available to read this version.')} ${howToAddVoice()}`,
    ),
  );
  let lastRead: BookChapter | null = null;
  let silentSince: BookChapter | null = null;
  let next: BookChapter | null = start;
  while (next) {
    const current: BookChapter = next;
    const { book, chapter } = current;
    const parsed = readingPassageInChapter(plan(current).range, book, chapter, viewPassage);
    // After a whole round in which nothing could be read, the next one would be as silent.
    if (!parsed || (silentSince && isSameChapter(silentSince, current))) return;
    const verseRanges = viewPassage && isSameChapter(viewPassage, current) ? viewPassage.verseRanges : undefined;

    for (const translation of translations) {
      const text = await textToRead(translation, { ...toChapterEnd(parsed), verseRanges }, tellNoVoice);
      if (stopped.aborted) return;
      if (!text?.map.length) continue;
      if (lastRead !== current) announce('kv-passage-continuous-reading-changed', { parsed, before: lastRead });
      lastRead = current;
      yield current === start && start.verse ? { ...text, map: keepVerseRange(text.map, start.verse) } : text;
    }
    silentSince = lastRead === current ? null : (silentSince ?? current);
    const { range, mode } = plan(current);
    next = nextReadingChapter(range, book, chapter, mode, { viewPassage });
    await yieldToPage();
  }
}

/** Reads on chapter after chapter, also when the screen that started it is closed. */
export function startPassageRangeReading(reading: PassageRangeReading): void {
  const { plan, start, viewPassage, versions, onError } = reading;
  const { range } = plan(start);
  if (!rangeContainsChapter(range, start.book, start.chapter)) {
    onError(
      pickLocaleText(
        '현재 본문이 읽기 범위 밖입니다. 범위를 확인해 주세요.',
        'The current passage is outside the reading range. Please check the range.',
      ),
    );
    return;
  }
  if (!readingPassageInChapter(range, start.book, start.chapter, viewPassage)) {
    onError(pickLocaleText('읽기 범위를 확인할 수 없습니다.', 'Could not determine the reading range.'));
    return;
  }
  readAloud((stopped) => readChapters(reading, stopped), passagePanelPlaybackKey(versions[0] ?? '')).catch((error) =>
    onError(errorMessage(error)),
  );
}
