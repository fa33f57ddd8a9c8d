export { applyTextCorrections, hasCorrectionReplaceRules } from './applyCorrections';
export {
  addCorrectionRule,
  getCorrectionDictionaryVersion,
  subscribeCorrectionDictionary,
} from './correctionDictionary';
export { expandUserSynonyms, getUserExclusionWords, standsForAnother } from './searchCorrections';
export { useCorrectionDictionaryVersion } from './useCorrections';
