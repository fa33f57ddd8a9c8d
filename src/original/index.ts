// Nothing behind this door imports `ai`, which writes its prompt with it.

// lexicon: Strong's entries, how a word sounds, what it means in Korean, and what the device knows of it.
export {
  getStrongsAttribution,
  getStrongsCopyrightNotice,
  STRONGS_LEXICON_TITLE,
  searchStrongsDictionary,
  strongsEntryToDictionary,
} from './lexicon/dictionaryRecord';
export {
  cleanStrongsEntryText,
  extractModuleGloss,
  segmentStrongsEntryText,
  stripEntryHtml,
} from './lexicon/entryText';
export {
  type DictionaryEvidence,
  type EvidenceOccurrence,
  gatherBundledDictionaryEvidence,
} from './lexicon/evidence';
export { type KoreanStrongsGloss, resolveKoreanGloss, useKoreanStrongsGloss } from './lexicon/koreanGloss';
export { transliterationToHangul } from './lexicon/koreanPhonetics';
export { firstPlaces } from './lexicon/lexiconPlaces';
export {
  lookupStrongsByKoreanPhonetic,
  lookupStrongsByTransliteration,
  lookupStrongsEntry,
  searchStrongsEntries,
} from './lexicon/lexiconSearch';
export {
  detectStrongsDctKind,
  lookupEnglishStrongsEntry,
  tagStrongsDictionaryResource,
} from './lexicon/linkedDictionaries';
export {
  detectOriginalLanguage,
  originalLanguageTag,
  originalTextDirection,
  originalWordClassName,
  resolveDisplayLemma,
  resolveEntryLanguage,
  resolveWordTransliteration,
  type TaggedWord,
} from './lexicon/originalWord';
export {
  clearStrongsEntryCache,
  isOfflineStrongsLexiconAvailable,
  isStrongsLexiconIndexed,
  lookupBundledStrongsEntry,
  preloadStrongsLexicon,
  pruneStrongsEntryCache,
  releaseStrongsLexiconMemoryIfIndexed,
} from './lexicon/strongsLexiconService';
export {
  normalizeTransliterationKey,
  type OriginalLanguage,
  parseStrongNumber,
  pickPrimaryLemma,
  type StrongsEntry,
} from './lexicon/strongsNumber';

export { formatStudyParagraphs } from './studyParagraphs';

// tagged: the Hebrew and Greek texts, word by word.
export {
  originalLanguageOfReference,
  preloadOriginalPassage,
  preloadTaggedPassage,
} from './tagged/originalPassage';
export {
  getCachedTaggedChapter,
  getTaggedVerses,
  getTaggedVersesForPassage,
  isTaggedBibleAvailable,
  isTaggedBibleCached,
  isTaggedChapterCached,
  preloadTaggedBible,
  preloadTaggedChapter,
  type TaggedLanguage,
  type TaggedVerse,
} from './tagged/taggedBibleService';
export { useLookup } from './useLookup';
