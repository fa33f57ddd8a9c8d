export {
  type BibleVerseRow,
  buildBibleBundleFromRows,
  findBundleChapter,
  type LooseBibleBundle,
  normalizeBibleBundle,
} from './bibleBundles';
export {
  BIBLE_SOURCE_NOTICES,
  type BibleSourceNotice,
  BUILT_IN_BIBLE_NOTICE_IDS,
  bibleCreditLines,
  isKjvRestrictedRegion,
  KJV_UK_RIGHTS_NOTICE,
  STRONGS_LEXICON_CREDIT,
  STRONGS_LEXICON_NOTICE,
} from './bibleSourceNotices';
export {
  checkBibleDataHealth,
  DEFAULT_KOREAN_BIBLE_ID,
  ensureAllBibleTranslationsLoaded,
  ensureBibleTranslationLoaded,
  findMissingBuiltInBibles,
  getBibleCopyrightNotice,
  getBibleCopyrightNotices,
  getBibleTranslationBundle,
  getChapterVerses,
  isBibleTranslationLoaded,
  releaseInactiveBibleBundles,
} from './builtInBibles';
export {
  clearResourceBundleMemoryCache,
  forgetResourceBundleCache,
  forgetSearchedText,
  invalidateReadableBibleCache,
  pruneResourceBundleMemoryCache,
} from './bundleMemory';
export type { ResourceBundle, TopicalBundle, TopicalEntry } from './cleanBundle';
export { coreBible, correctionScopesOf, isCoreBibleCode } from './coreBibles';
export { bibleLoadFailureMessage } from './pageBibles';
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
  isMyBibleNewTestamentNumber,
  looksLikeMyBibleBookNumbers,
  stripVerseMarkup,
  withoutStrongs,
  wordsWithStrongs,
} from './verseMarkup';
