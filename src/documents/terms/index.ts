export { type KrvVocabulary, loadKrvVocabulary } from './krvVocabulary';
export { getTermMatcher, normalizeForMatch } from './termMatcher';
