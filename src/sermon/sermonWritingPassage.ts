import { getAppLocale } from '../platform';
import { getCatalogEntry, type LoadedPassage, loadPassageForTranslation, originalLangForBibleCode } from '../scripture';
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
  const code = preferred && (preferred.kvCode || preferred.code || preferred.id);
  // Not every stored choice names its language.
  const isOriginal = code && (originalLangForBibleCode(code) || ORIGINAL_LANGUAGE.test(preferred.language.trim()));
  return [...(code && !isOriginal ? [code] : []), BUILT_IN_CHOICE[slot]];
}

/** The passage in the Bible that the user writes sermons with, else in the built-in one; null when neither has it. */
export async function loadPreferredScripturePassage(
  reference: PassageReference,
  slot: BibleSlot,
): Promise<SermonWritingPassage | null> {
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

/** The same for the first passage that a text names; null also when it names none. */
export async function fetchSermonWritingPassage(
  referenceText: string,
  slot: BibleSlot = getAppLocale(),
): Promise<SermonWritingPassage | null> {
  const reference = resolvePassageFromCitationLine(referenceText);
  return reference && loadPreferredScripturePassage(reference, slot);
}
