export { applyTextCorrections, type CorrectionScopes, hasCorrectionReplaceRules } from './applyCorrections';
export { getCorrectionDictionaryVersion, subscribeCorrectionDictionary } from './correctionDictionary';
export { expandUserSynonyms, getUserExclusionWords } from './searchCorrections';
