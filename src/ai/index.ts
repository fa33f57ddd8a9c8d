/**
 * Asking a model and reading its answer. The tasks themselves are reached through `api`, whose slots `feature.ts` fills.
 *
 * `study`: passage analyses, dictionary entries, illustrations, briefings. `methods`: the two preaching methods.
 * `sermon`: writing, judging and summing up sermons. `chat`: conversations. `setup`: a model on this computer.
 */
export { errorHttpStatus, isAbortLikeError, isTransientAiError, retryDelayMs } from './aiErrors';
export { parseAiJson } from './aiJson';
export { generateAiText, outputLanguageRule, withOutputLanguageRule } from './aiText';
export { aiAnswerToPlainText, normalizeAiText } from './answerText';
export { buildDictionarySessionContext, buildStudySessionContext } from './chat/aiSessionContext';
export { repairTruncatedJson } from './repairTruncatedJson';
export { neutralizeMethodLabels, neutralizeMethodLabelsDeep } from './sermon/methodLabels';
export type { DictionaryReferenceEntry } from './study/dictionaryEntry';
export type { IllustrationMaterial, IllustrationMaterialsResult } from './study/illustrations';
