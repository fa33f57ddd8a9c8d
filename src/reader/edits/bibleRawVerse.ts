import {
  applyBibleTextLayersDetailed,
  getChapterVerses,
  getResourceBibleChapter,
  isCoreBibleCode,
  verseKey,
} from '../../scripture';
import type { ChapterSourceRow } from '../../scripture/references';
import type { EditedPlace } from './bibleEditRecord';
import { loadOverrides } from './bibleTextOverrideStore';
import type { EditMode } from './verseEditAction';

/** The verses of a chapter as the Bible itself has them; null when this device can't read it. */
export async function readChapterForEdits(
  versionCode: string,
  book: string,
  chapter: number,
): Promise<readonly ChapterSourceRow[] | null> {
  if (isCoreBibleCode(versionCode)) return getChapterVerses(versionCode, book, chapter);
  return (await getResourceBibleChapter(versionCode, book, chapter))?.verses ?? null;
}

/** The texts that some verses have now, by `verseKey`: a Bible may have been replaced since it was looked at. */
export async function readOriginals(places: readonly EditedPlace[]): Promise<Map<string, string>> {
  const originals = new Map<string, string>();
  const chapters = new Map(places.map((place) => [verseKey(place.versionCode, place.book, place.chapter, 0), place]));
  for (const { versionCode, book, chapter } of chapters.values()) {
    for (const { verse, text } of (await readChapterForEdits(versionCode, book, chapter)) ?? []) {
      originals.set(verseKey(versionCode, book, chapter, Number(verse)), text ?? '');
    }
  }
  return originals;
}

/** What the edit dialog starts with. */
export interface VerseToEdit {
  originalText: string;
  currentText: string;
  initialMode: EditMode;
}

/** Null when this device can't read the verse. */
export async function readVerseToEdit(place: EditedPlace): Promise<VerseToEdit | null> {
  const { versionCode, book, chapter, verse } = place;
  const rows = await readChapterForEdits(versionCode, book, chapter);
  const original = rows?.find((candidate) => Number(candidate.verse) === verse);
  if (!original) return null;
  const { text: originalText, tagged } = { ...original, text: original.text ?? '' };
  const { texts } = await loadOverrides(versionCode, { book, chapter });
  const row = { book, chapter, verse, text: originalText, tagged };
  const layered = await applyBibleTextLayersDetailed(versionCode, [row], {
    purpose: 'reader',
    applyCorrections: false,
  });
  return {
    originalText,
    currentText: layered.rows[0]?.text ?? originalText,
    initialMode: texts.has(verseKey(versionCode, book, chapter, verse)) ? 'text' : 'spacing',
  };
}
