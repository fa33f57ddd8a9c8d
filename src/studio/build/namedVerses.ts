import { createLocalBibleLoader } from '../../deck';
import type { AppLocale } from '../../platform';
import { extractManuscriptSections, type LooseSermon, pickSermonExportFields } from '../../sermon';
import { headOf } from './sermonParts';

/** A longer passage is read from the Bible, not from slides. */
const MOST_VERSES = 30;

/** Of a chapter without verses only the first one would be found. */
const NAMES_VERSES = /\d\s*(?:[:：]|장\s*)\s*\d/;

/** The verses of a sermon that names its passage but doesn't hold it, from the Bible that the user writes with. */
export async function namedVersesOf(
  detail: LooseSermon,
  locale: AppLocale,
  load = createLocalBibleLoader(locale),
): Promise<string> {
  const { reference, bible } = headOf({ detail, sections: extractManuscriptSections(pickSermonExportFields(detail)) });
  if (bible || !reference) return '';
  const passages = await Promise.all(
    reference.split(/\s*;\s*/).map((passage) => (NAMES_VERSES.test(passage) ? load(passage) : null)),
  );
  const lines = passages.flatMap((found) => found ?? []);
  return passages.includes(null) || lines.length > MOST_VERSES ? '' : lines.join('\n');
}
