import { getAppLocale } from '../platform';
import { getCatalogEntry, type LoadedPassage, loadPassageForTranslation } from '../scripture';
import {
  formatPassageReferenceForLanguage,
  type PassageReference,
  passageSpansChapters,
  resolvePassageFromCitationLine,
} from '../scripture/references';
import { type BibleSlot, readSermonWritingBiblePreference, sermonBibleLanguageForOption } from './sermonWritingBible';

/** A passage in the Bible that the user writes sermons with. */
export interface SermonWritingPassage {
  reference: string;
  /** The code of the Bible. */
  translation: string;
  translationLabel: string;
  /** Null: words of neither language can be looked for in this text. */
  matchLanguage: BibleSlot | null;
  /** `number` is "16", or "3:16" in a passage over several chapters. */
  verses: { number: string; text: string }[];
}

const BUILT_IN_CHOICE: Readonly<Record<BibleSlot, string>> = { ko: 'krv', en: 'kjv' };
const ORIGINAL_LANGUAGE = /^(?:he|gr|el|hbo|arc)(?![a-z])|hebrew|greek|aramaic/i;

function candidates(slot: BibleSlot): string[] {
  const preferred = readSermonWritingBiblePreference(slot);
  if (!preferred || ORIGINAL_LANGUAGE.test(preferred.language.trim())) return [BUILT_IN_CHOICE[slot]];
  return [preferred.kvCode || preferred.code || preferred.id, BUILT_IN_CHOICE[slot]];
}

/** The first passage that the text names; null when it names none, or no Bible of that language has it. */
export async function fetchSermonWritingPassage(
  referenceText: string,
  slot: BibleSlot = getAppLocale(),
): Promise<SermonWritingPassage | null> {
  const reference = resolvePassageFromCitationLine(referenceText);
  if (!reference) return null;
  for (const code of new Set(candidates(slot))) {
    const passage = await loadPassageForTranslation(code, reference);
    if (passage) return describePassage(reference, code, passage, slot);
  }
  return null;
}

function describePassage(
  reference: PassageReference,
  code: string,
  { versionName, language, verses }: LoadedPassage,
  slot: BibleSlot,
): SermonWritingPassage {
  const spans = passageSpansChapters(reference);
  return {
    reference: formatPassageReferenceForLanguage(reference, slot),
    translation: code,
    translationLabel: getCatalogEntry(code)?.title ?? versionName,
    matchLanguage: sermonBibleLanguageForOption({ language, code, title: versionName }),
    verses: verses.map(({ chapter, verse, text }) => ({ number: spans ? `${chapter}:${verse}` : `${verse}`, text })),
  };
}
