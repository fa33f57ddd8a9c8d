import { isInBible } from './bibleBooks';
import type { PassageReference } from './passageReference';
import { RANGE_SIGNS } from './referencePatterns';
import { bookWithoutTypedChapter, readTypedReference } from './typedReference';
import { ENGLISH_BOOK, KOREAN_BOOK } from './writtenReferences';

export interface ReferenceInText {
  at: number;
  written: string;
  /** Null for a chapter or a verse that no Bible has. */
  passage: PassageReference | null;
}

const NUMBER = String.raw`\s?\d{1,3}`;
const TO = String.raw`(?:\s?절?\s?[${RANGE_SIGNS}]${NUMBER}(?:\s?[:：장]${NUMBER})?)?(?!\d)(?:\s?절)?`;
const REFERENCES = new RegExp(
  [
    String.raw`${KOREAN_BOOK}\s?제?${NUMBER}\s?(?:[:：]${NUMBER}${TO}|[장편](?:${NUMBER}(?=\s?(?:절|[${RANGE_SIGNS}]\s?\d))${TO})?)`,
    String.raw`(?:\b(?:First|Second|Third|I{1,3})\s)?${ENGLISH_BOOK}\.?\s?(?:chapter\s?)?\d{1,3}(?:\s?[:：]|,?\s(?:verses?|vv?\.))${NUMBER}${TO}`,
    String.raw`\b(?:Psalms?\s|${ENGLISH_BOOK}\schapter\s)\d{1,3}(?!\d)`,
  ].join('|'),
  'gi',
);

/** "수 7:30" is a Wednesday evening as well, "전 10:30" the time before which somebody comes. */
const TIME_OF_DAY = /^[가-힣]\s?(?:1?\d|2[0-4]):[0-5]\d$/;

function passageOf(written: string): PassageReference | null | undefined {
  const passage = readTypedReference(written);
  if (passage && isInBible(passage.book, passage.chapter, passage.startVerse)) return passage;
  return (passage || bookWithoutTypedChapter(written)) && !TIME_OF_DAY.test(written) ? null : undefined;
}

/** Every passage that running text names with its book, in either language. */
export const referencesIn = (text: string): ReferenceInText[] =>
  [...text.matchAll(REFERENCES)].flatMap(({ 0: written, index: at }) => {
    const passage = passageOf(written);
    return passage === undefined ? [] : { at, written, passage };
  });

/** Whether a field that holds a reference names what no Bible has. */
export const isNowhereInBible = (reference: string): boolean => passageOf(reference.trim()) === null;
