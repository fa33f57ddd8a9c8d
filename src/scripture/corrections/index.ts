export { applyTextCorrections, hasCorrectionReplaceRules } from './applyCorrections';
export {
  addCorrectionRule,
  getCorrectionDictionaryVersion,
  subscribeCorrectionDictionary,
} from './correctionDictionary';
export { expandUserSynonyms, getUserExclusionWords, wordsShownAs } from './searchCorrections';
export { useCorrectionDictionaryVersion } from './useCorrections';
