import { getAppLocale } from '../platform';
import {
  type BibleSlot,
  getCatalogEntry,
  type LoadedPassage,
  loadPassageForTranslation,
  type OwnBible,
  originalLangForBibleCode,
  ownBibles,
} from '../scripture';
import {
  formatPassageReferenceForLanguage,
  type PassageReference,
  passageSpansChapters,
  passagesToLookUp,
} from '../scripture/references';

/** A passage in the Bible that the user writes sermons with. */
export interface SermonWritingPassage {
  reference: string;
  /** The code of the Bible. */
  translation: string;
  translationLabel: string;
  /** Absent: words of neither language can be looked for in this text. */
  matchLanguage?: BibleSlot;
  /** `number` is "16", or "3:16" in a passage over several chapters. */
  verses: { number: string; text: string }[];
}

const BUILT_IN_CHOICE: Readonly<Record<BibleSlot, string>> = { ko: 'krv', en: 'kjv' };
const ORIGINAL_LANGUAGE = /^(?:he|gr|el|hbo|arc)(?![a-z])|hebrew|greek|aramaic/i;

/** Not every stored choice names its language. */
const isOriginalText = ({ code, language }: OwnBible): boolean =>
  Boolean(originalLangForBibleCode(code)) || ORIGINAL_LANGUAGE.test(language.trim());

/** The verses of a text written as "16. …" or "3:16. …", one a line; other lines are left out. */
export const parseNumberedVerseLines = (text: string): SermonWritingPassage['verses'] =>
  text.split('\n').flatMap((line) => {
    const [, number, words] = /^(\d+(?::\d+)?)\.\s*(.+)$/.exec(line.trim()) ?? [];
    return number && words ? [{ number, text: words }] : [];
  });

function scriptureMatchLanguage(tag: string, code: string): BibleSlot | undefined {
  const [language] = tag.toLowerCase().split(/[-_]/);
  const slots = ['ko', 'en'] as const;
  return slots.find((slot) => code === BUILT_IN_CHOICE[slot]) ?? slots.find((slot) => language === slot);
}

/** The passage in the first of the user's own Bibles that has it; null when none has. */
export async function loadPreferredScripturePassage(
  reference: PassageReference,
  slot: BibleSlot,
): Promise<SermonWritingPassage | null> {
  for (const { code, language } of (await ownBibles(slot)).filter((bible) => !isOriginalText(bible))) {
    const passage = await loadPassageForTranslation(code, reference);
    if (passage) return describePassage(reference, code, { ...passage, language: language || passage.language }, slot);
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
    matchLanguage: scriptureMatchLanguage(language, code),
    verses: verses.map(({ chapter, verse, text }) => ({ number: spans ? `${chapter}:${verse}` : `${verse}`, text })),
  };
}

/** The same for the first passage that a text names; null also when it names none. */
export async function loadScripturePassageForText(
  referenceText: string,
  slot: BibleSlot = getAppLocale(),
): Promise<SermonWritingPassage | null> {
  // A model writes "시편 23편 1절", "Jude 3" or "출 3:14; 요 8:58", as people do.
  const [reference] = passagesToLookUp(referenceText);
  return reference ? loadPreferredScripturePassage(reference, slot) : null;
}

/** For a card that suggests a translation: the language alone chooses the Bible. */
export const fetchSermonWritingPassage = (referenceText: string, _suggested: string, slot: BibleSlot) =>
  loadScripturePassageForText(referenceText, slot);
