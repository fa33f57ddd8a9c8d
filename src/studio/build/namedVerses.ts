import { createLocalBibleLoader } from '../../deck';
import { type PassageReference, parsePassageReference, readTypedReference } from '../../scripture/references';
import { extractManuscriptSections, type LooseSermon, pickSermonExportFields } from '../../sermon';
import { deckLanguage, headOf } from './sermonParts';

/** A longer passage is read from the Bible, not from slides. */
const MOST_VERSES = 30;

const NAMES_VERSES = /\d\s*(?:[:：]|장\s*)\s*\d/;

/** Also a whole chapter, as "시편 23편". */
export function readNamedPassage(text: string): PassageReference | null {
  if (NAMES_VERSES.test(text)) return parsePassageReference(text);
  const chapter = readTypedReference(text);
  return chapter?.endChapter ? null : chapter;
}

/** The verses of a sermon that names its passage but doesn't hold it, from the Bible that the user writes with. */
export async function namedVersesOf(
  detail: LooseSermon,
  locale = deckLanguage(detail),
  load = createLocalBibleLoader(locale, { parse: readNamedPassage }),
): Promise<string> {
  const { reference, bible } = headOf({
    detail,
    locale,
    sections: extractManuscriptSections(pickSermonExportFields(detail)),
  });
  if (bible || !reference) return '';
  const passages = await Promise.all(reference.split(/\s*;\s*/).map(load));
  const lines = passages.flatMap((found) => found ?? []);
  return passages.includes(null) || lines.length > MOST_VERSES ? '' : lines.join('\n');
}
