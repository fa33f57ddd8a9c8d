export { buildBibleBundleFromRows, findBundleChapter, normalizeBibleBundle } from './bibleBundles';
export {
  BIBLE_SOURCE_NOTICES,
  isKjvRestrictedRegion,
  KJV_UK_RIGHTS_NOTICE,
  STRONGS_LEXICON_CREDIT,
  STRONGS_LEXICON_NOTICE,
} from './bibleSourceNotices';
export {
  findMissingBuiltInBibles,
  getBibleTranslationBundle,
  getChapterVerses,
  isBibleTranslationLoaded,
  releaseInactiveBibleBundles,
} from './builtInBibles';
export { clearResourceBundleMemoryCache, forgetResourceBundleCache, forgetSearchedText } from './bundleMemory';
export { coreBible, correctionScopesOf, isCoreBibleCode } from './coreBibles';
export {
  clearResourceBundle,
  finalizeBibleModuleBundle,
  getBibleResourceBundle,
  hasReadableBibleModuleContent,
  isResourceBundleInstalled,
  listInstalledResourceCodes,
  type ResourceKind,
  storeResourceBundle,
} from './resourceBundles';
export {
  bookIndexFromMyBibleNumber,
  hasStrongsTags,
  looksLikeMyBibleBookNumbers,
  stripVerseMarkup,
  strongsMarks,
  withoutStrongs,
  wordsWithStrongs,
} from './verseMarkup';
