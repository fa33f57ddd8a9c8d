import { coreBible, isCoreBibleCode, isWithheldBible } from '../bundles/coreBibles';
import { catalogEntryOf, isTranslationApplicable, resolveCatalogEntry } from '../catalog/bibleCatalog';
import { formatCollectedVerseLines, type PassageReference, passageSpansChapters, type VerseRow } from '../references';
import type { LayerInfo, LayerOptions } from './bibleTextLayers';
import { readPassageRows } from './passageRows';

export interface LoadedPassage {
  versionName: string;
  language: string;
  verses: VerseRow[];
  /** "16. For God …", a line for each verse; "3:16. …" in a passage over several chapters. */
  text: string;
  /** Only when the text was layered. */
  layerInfo?: LayerInfo;
}

/**
 * A passage in one Bible of this device; null when that Bible doesn't have it. With `layers` the text carries the
 * user's edits, without them it is the translation's own.
 */
export async function loadPassageForTranslation(
  code: string,
  reference: PassageReference,
  layers?: Partial<LayerOptions>,
): Promise<LoadedPassage | null> {
  if (isWithheldBible(code)) return null;
  try {
    // Of a module that was never registered only the text is known.
    const bible = (await resolveCatalogEntry(code)) ?? catalogEntryOf({ code, title: code, language: 'ko' });
    if (!isTranslationApplicable(bible, reference.book)) return null;
    const { rows, info } = await readPassageRows(code, reference, layers && { purpose: 'reader', ...layers });
    if (!rows.length) return null;
    const text = formatCollectedVerseLines(rows, passageSpansChapters(reference));
    const versionName = isCoreBibleCode(code) ? coreBible(code).versionName : bible.title;
    const language = bible.languageCode;
    return { versionName, language, verses: rows, text, ...(layers && { layerInfo: info }) };
  } catch (error) {
    console.warn(`[bible] ${code} can't be read`, error);
    return null;
  }
}
