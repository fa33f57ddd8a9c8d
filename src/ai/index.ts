/**
 * Asking a model and reading its answer. The tasks themselves are reached through `api`, whose slots `feature.ts` fills.
 *
 * `study`: passage analyses, dictionary entries, illustrations, briefings. `methods`: the two preaching methods.
 * `sermon`: writing one. `evaluation`: judging, revising and summing up a manuscript. `chat`: conversations.
 * `setup`: a model on this computer. `answer`: how an answer is shown.
 */
export { errorHttpStatus, isAbortLikeError, isTransientAiError, retryDelayMs } from './aiErrors';
export { parseAiJson } from './aiJson';
export { generateAiText, outputLanguageRule, withOutputLanguageRule } from './aiText';
export {
  aiAnswerToPlainText,
  normalizeAiText,
  parseChatTranscript,
  splitAiParagraphs,
  stripAiMarkup,
  stripTagsExceptBold,
} from './answerText';
export { buildDictionarySessionContext, buildStudySessionContext } from './chat/aiSessionContext';
export {
  MULTI_POINT_CRITERIA_KEYS,
  manuscriptEvaluationSkeleton,
  ONE_POINT_CRITERIA_KEYS,
} from './evaluation/evaluationPrompt';
export { normalizeManuscriptEvaluation } from './evaluation/manuscriptEvaluation';
export type { ApprovedBigIdea } from './methods/bigIdea';
export type { ApprovedPericopalTheology } from './methods/pericope';
export { repairTruncatedJson } from './repairTruncatedJson';
export { charsForMinutes, clampSermonMinutes } from './sermon/lengths';
export { neutralizeMethodLabels, neutralizeMethodLabelsDeep } from './sermon/methodLabels';
export type { SermonGenerationRequest } from './sermon/sermonRequest';
export type { DictionaryReferenceEntry } from './study/dictionaryEntry';
export type { IllustrationMaterial, IllustrationMaterialsResult } from './study/illustrations';
