import { createLocalBibleLoader } from '../../deck';
import { type Fields, textOf } from '../../platform';
import { type PassageReference, readPassages } from '../../scripture/references';
import { extractManuscriptSections, pickSermonExportFields, sermonLanguage, withoutReadings } from '../../sermon';
import { withWholeLines } from './brokenLines';
import { headOf, ownVerses } from './sermonParts';

/** A longer passage is read from the Bible, not from slides. */
const MOST_VERSES = 30;

/**
 * The verses of a passage that the sermon only names, or has in another language. They come from the Bible that the
 * user writes with.
 */
export async function namedVersesOf(
  given: Fields,
  locale = sermonLanguage(given),
  load = (passage: PassageReference) => createLocalBibleLoader(locale, { parse: () => passage })(''),
): Promise<string> {
  const detail = { ...given, content: withoutReadings(withWholeLines(textOf(given.content))) };
  const sections = extractManuscriptSections(pickSermonExportFields(detail));
  const { reference, bible } = headOf({ detail, locale, sections });
  const { passages, unread } = readPassages(reference);
  if (ownVerses(bible, locale) || unread || passages.some(({ endChapter }) => endChapter)) return '';
  const found = await Promise.all(passages.map(load));
  const lines = found.flatMap((verses) => verses ?? []);
  return found.includes(null) || lines.length > MOST_VERSES ? '' : lines.join('\n');
}
