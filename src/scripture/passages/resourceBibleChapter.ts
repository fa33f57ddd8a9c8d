import { cleanBibleChapter } from '../../documents/cleanup';
import { isRawUserImportCode, moduleDbGetBibleChapter, moduleDbHasBibleVerses } from '../../storage';
import { findBundleChapter } from '../bundles/bibleBundles';
import { getBibleResourceBundle } from '../bundles/resourceBundles';
import { withoutStrongs } from '../bundles/verseMarkup';
import { type BibleChapter, bookCodeFromName } from '../references';
import { fetchHelloAoChapter, resolveHelloAoTranslationId } from '../registry/helloAoApi';

/** A chapter of an installed Bible module, in plain words; null when the module doesn't have it. */
export async function getResourceBibleChapter(
  ...wanted: Parameters<typeof storedChapter>
): Promise<BibleChapter | null> {
  const found = await storedChapter(...wanted);
  if (!found?.verses.some(({ text }) => text.includes('<W'))) return found;
  return {
    ...found,
    verses: found.verses.map((verse) => {
      const text = withoutStrongs(verse.text);
      return text === verse.text ? verse : { ...verse, text, tagged: verse.text };
    }),
  };
}

async function storedChapter(
  code: string,
  book: string,
  chapter: number,
  { localOnly = true }: { localOnly?: boolean } = {},
): Promise<BibleChapter | null> {
  const stored = await moduleDbGetBibleChapter(code, book, chapter);
  if (stored?.verses.length) return stored;
  if (isRawUserImportCode(code)) return null;
  // Reading a whole Bible for one chapter is worth it only where it can hold what the verse rows don't.
  const mayBeInDocument = !localOnly || !(await moduleDbHasBibleVerses(code));
  const bundle = mayBeInDocument ? await getBibleResourceBundle(code) : null;
  const found = bundle && findBundleChapter(bundle, book, chapter);
  if (found) return cleanBibleChapter(found);
  return localOnly ? null : fetchChapter(code, book, chapter);
}

async function fetchChapter(code: string, book: string, chapter: number): Promise<BibleChapter | null> {
  const translationId = resolveHelloAoTranslationId(code);
  const bookCode = bookCodeFromName(book);
  if (!translationId || !bookCode) return null;
  try {
    const { verses } = await fetchHelloAoChapter(translationId, bookCode, chapter);
    return verses.length ? cleanBibleChapter({ chapter, verses }) : null;
  } catch (error) {
    console.warn(`[bible] ${code} ${book} ${chapter} can't be fetched`, error);
    return null;
  }
}
