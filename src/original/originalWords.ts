// What `api` asks of this folder where there is no backend.
export { gatherBundledDictionaryEvidence } from './lexicon/evidence';
export { lookupStrongsEntry, searchStrongsEntries } from './lexicon/lexiconSearch';
export { getTaggedVersesForPassage } from './tagged/taggedBibleService';
