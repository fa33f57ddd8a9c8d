export type { VerseCount } from './bibleHits';
export {
  buildReferenceHitsTtsSequence,
  buildReferenceHitsTtsText,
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
  subscribeReferenceLibraryQuery,
} from './referenceLibrarySearchService';
export {
  clearReferenceSuggestionCache,
  type ReferenceSuggestion,
  suggestReferenceSearchTerms,
} from './referenceSearchSuggestionService';
