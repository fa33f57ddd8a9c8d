export { applyTextCorrections, type CorrectionScopes, hasCorrectionReplaceRules } from './applyCorrections';
export {
  addCorrectionRule,
  getCorrectionDictionaryVersion,
  getCorrectionRules,
  subscribeCorrectionDictionary,
} from './correctionDictionary';
export { expandUserSynonyms, getUserExclusionWords } from './searchCorrections';
export { useCorrectionDictionaryVersion } from './useCorrections';
