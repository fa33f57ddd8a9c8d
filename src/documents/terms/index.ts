export { type KrvVocabulary, loadKrvVocabulary } from './krvVocabulary';
export { getTermMatcher, normalizeForMatch, type TermMatcher } from './termMatcher';
