export {
  BIBLE_BOOK_CODES,
  BIBLE_BOOK_OPTIONS,
  BIBLE_BOOK_VERSE_COUNTS,
  bookCodeFromName,
  bookIndexOf,
  bookNameFromNumber,
  bookNameFromUsfmCode,
  bookOfOption,
  chapterCountOfBook,
  chapterLabel,
  chapterUnit,
  englishBookName,
  findBibleBookOption,
  isNewTestamentBook,
  isOldTestamentBook,
  KOREAN_BOOK_SET,
  KOREAN_BOOKS,
  localizeBookName,
  MOST_VERSES,
  OT_BOOK_COUNT,
  versesInChapter,
} from './bibleBooks';
export {
  type BibleBundle,
  type BibleChapter,
  type BibleVerse,
  BUILT_IN_BIBLE_CODES,
  type BuiltInBibleCode,
  bundleHasVerseText,
} from './bibleBundle';
export {
  type BookNameResolution,
  type BookToken,
  bookNameVariants,
  buildBookTokenList,
  canonicalBookName,
  KOREAN_BOOK_ABBREVIATIONS,
  KOREAN_BOOK_NAMES,
  KOREAN_BOOK_TOKEN_PATTERN,
  KOREAN_BOOK_TOKENS,
  resolveBookHeading,
  resolveBookName,
  resolveCanonicalBookName,
} from './bookNames';
export { canonicalizeParenthesizedRefs, joinBrokenBookReferences, joinBrokenReferenceLists } from './brokenReferences';
export { ENGLISH_BOOK_ABBREVIATIONS, resolveEnglishBookName } from './englishAbbreviations';
export {
  buildPassageReference,
  buildPassageReference as getFullReferenceLegacy,
  extractLeadingBookName,
  matchLeadingBookToken,
  normalizeReferenceInput,
  parseChapterVerseSpec,
  parsePassageReference,
  rebindPassageToBook,
  resolvePassageFromCitationLine,
  resolveStudyPassage,
} from './parsePassageReference';
export {
  type ChapterSourceRow,
  chapterBeside,
  collectPassageVerseRows,
  formatCollectedVerseLines,
  formatPassageReference,
  formatPassageReferenceForLanguage,
  formatReferenceParts,
  iterPassageChapters,
  type PassageReference,
  passageContainsVerse,
  passageEndChapter,
  passageSpansChapters,
  type VerseRange,
  type VerseRow,
  verseRangeInChapter,
  wholeChapter,
} from './passageReference';
export {
  type BookChapter,
  chapterWindowInRange,
  defaultReadingRange,
  formatReadingRange,
  nextChapterInRange,
  nextReadingChapter,
  normalizeReadingRange,
  type ReadingMode,
  type ReadingPosition,
  type ReadingRange,
  type ReadingScope,
  type ReadingView,
  rangeContainsChapter,
  readingPassageInChapter,
  readingRangeFromPassage,
  readingWindowInChapter,
} from './readingRange';
export {
  needsChapterVerseSelection,
  type ReadingRangeSettings,
  readReadingRangeSettings,
  resolvePassageForReading,
  resolvePassageFromReadingRangeStart,
  resolvePassageViewAnchor,
  resolvePassageViewLabel,
  saveReadingRangeSettings,
} from './readingSettings';
export {
  normalizeBookValue,
  parseCompactVerseRef,
  parseOsisStyleRef,
  parseReferenceTextLine,
  stripUsfmMarkers,
  type VerseReference,
} from './referenceLines';
export {
  bookNamePattern,
  KOREAN_VERSE_REF_PATTERN,
  PARENTHESIZED_REFS_PATTERN,
  VERSE_REF_PATTERN,
} from './referencePatterns';
export {
  normalizeReferenceText,
  type ProtectedText,
  protectScriptureRefs,
  rejoinSplitBookNames,
  restoreScriptureRefs,
  tightenVerseRanges,
} from './referenceText';
export { type PassageReading, readPassages } from './sermonPassages';
export {
  BILINGUAL_BOOK_SPELLINGS,
  bilingualBookKoreanPart,
  COMPACT_BOOK_SPELLINGS,
  canonicalSermonBook,
  englishBookPrefixes,
  formatBilingualBookName,
  formatParsedReference,
  hasVerseNumber,
  normalizeSermonReference,
  parseReferenceText,
  parseSingleReference,
  SERMON_BOOK_NAMES_EN,
  SERMON_BOOK_NAMES_KO,
  type SermonReference,
} from './sermonReferences';
export { shortBookName } from './shortBookName';
export { bookWithoutTypedChapter, endWithinBook, type NamedPassage, readTypedReference } from './typedReference';
export { ABSENT_VERSE_NOTE, isVerseNote, SHARED_VERSE_NOTE } from './verseNotes';
export {
  joinBrokenScriptureLineBreaks,
  normalizeScriptureReference,
  protectWrittenReferences,
} from './writtenReferences';
