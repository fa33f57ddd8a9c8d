import { resolveCatalogEntry } from './bibleCatalog';
import type { LayerInfo, LayerOptions } from './bibleTextLayers';
import { coreBible, isCoreBibleCode, isWithheldBible } from './coreBibles';
import { readPassageRows } from './passageRows';
import { formatCollectedVerseLines, type PassageReference, passageSpansChapters, type VerseRow } from './references';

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
    const { rows, info } = await readPassageRows(code, reference, layers && { purpose: 'reader', ...layers });
    if (!rows.length) return null;
    const text = formatCollectedVerseLines(rows, passageSpansChapters(reference));
    return { ...(await headerOf(code)), verses: rows, text, ...(layers && { layerInfo: info }) };
  } catch (error) {
    console.warn(`[bible] ${code} can't be read`, error);
    return null;
  }
}

async function headerOf(code: string): Promise<Pick<LoadedPassage, 'versionName' | 'language'>> {
  const { title, languageCode } = await resolveCatalogEntry(code);
  return { versionName: isCoreBibleCode(code) ? coreBible(code).versionName : title, language: languageCode };
}
