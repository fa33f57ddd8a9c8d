export type { VerseCount } from './bibleHits';
export {
  buildReferenceHitsTtsSequence,
  /** @public */ buildReferenceHitsTtsText,
  prepareReferenceHitsReadAloud,
  referenceHitMetadataLanguageCode,
  referenceHitPlaybackKey,
  referenceHitReadAloudSourceLang,
} from './hitSpeech';
export {
  filterHitsByCategory,
  REFERENCE_CATEGORY_FILTERS,
  type ReferenceCategoryFilter,
  type ReferenceHit,
} from './referenceHits';
export {
  prepareReferenceSearch,
  pushReferenceLibraryQuery,
  type ReferenceSearchResult,
  searchReferenceLibrary,
  searchRelatedResourcesForPassage,
} from './referenceLibrarySearchService';
export {
  type ReferenceSuggestion,
  suggestReferenceSearchTerms,
} from './referenceSearchSuggestionService';
