// Nothing behind this door imports `ai`, which writes its prompt with it.

// lexicon: Strong's entries, how a word sounds, what it means in Korean, and what the device knows of it.
export {
  /** @public */ getStrongsCopyrightNotice,
  STRONGS_LEXICON_TITLE,
  /** @public */ searchStrongsDictionary,
} from './lexicon/dictionaryRecord';
export {
  type DictionaryEvidence,
  entryOfTerm,
  gatherBundledDictionaryEvidence,
} from './lexicon/evidence';
export { explainGrammar } from './lexicon/grammar';
export { resolveKoreanGloss, useKoreanStrongsGloss } from './lexicon/koreanGloss';
export { transliterationToHangul } from './lexicon/koreanPhonetics';
export { firstPlaces } from './lexicon/lexiconPlaces';
export {
  englishNamesOf,
  isQuotedForm,
  lookupStrongsEntry,
  searchStrongsEntries,
} from './lexicon/lexiconSearch';
export {
  /** @public */ detectStrongsDctKind,
  /** @public */ tagStrongsDictionaryResource,
} from './lexicon/linkedDictionaries';
export {
  detectOriginalLanguage,
  originalLanguageTag,
  originalTextDirection,
  originalWordClassName,
  resolveEntryLanguage,
} from './lexicon/originalWord';
export {
  isOfflineStrongsLexiconAvailable,
  lookupBundledStrongsEntry,
  preloadStrongsLexicon,
} from './lexicon/strongsLexiconService';
export {
  /** @public */ normalizeTransliterationKey,
  parseStrongNumber,
  pickPrimaryLemma,
  type StrongsEntry,
} from './lexicon/strongsNumber';
// tagged: the Hebrew and Greek texts, word by word.
export {
  originalLanguageOfReference,
  preloadOriginalPassage,
  preloadTaggedPassage,
} from './tagged/originalPassage';
export { getTaggedVersesForPassage } from './tagged/taggedBibleService';
export { useLookup } from './useLookup';
