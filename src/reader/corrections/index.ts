export { applyTextCorrections, type CorrectionScopes, hasCorrectionReplaceRules } from './applyCorrections';
export {
  getCorrectionDictionaryVersion,
  getCorrectionRules,
  subscribeCorrectionDictionary,
} from './correctionDictionary';
export { expandUserSynonyms, getUserExclusionWords } from './searchCorrections';
