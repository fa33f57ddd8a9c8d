/**
 * Asking a model and reading its answer. The tasks themselves are reached through `api`, whose slots `feature.ts` fills.
 *
 * `asking`: what an answer is to hold, and whether it does. `scripture`: verses from the installed Bible. `study`: passage analyses, dictionary entries, illustrations, briefings. `chat`: conversations. `setup`: a model on
 * this computer. `answer`: how an answer is shown. What writes and judges sermons stands in `sermon/ai`.
 */
export {
  errorHttpStatus,
  isAbortLikeError,
  isTransientAiError,
  receivedTextOf,
  rethrowIfStopped,
  retryDelayMs,
} from './aiErrors';
export { type AnswerFields, parseAiJson, unreadableAnswer } from './aiJson';
export { readGenerationProgress, reportAiProgress, withAiProgress } from './aiProgress';
export {
  type AskOptions,
  generateAiText,
  lines,
  outputLanguageRule,
  paragraphs,
  withOutputLanguageRule,
} from './aiText';
export {
  aiAnswerToPlainText,
  normalizeAiText,
  parseChatTranscript,
  splitAiParagraphs,
  stripAiMarkup,
  stripTagsExceptBold,
} from './answerText';
export { fieldsOf, objectsOf, proseOf, textFields, textsOf } from './answerValues';
export { isAnswerRefused, judgeAnswer, proseAnswer } from './asking/answerFaults';
export { askForForm, readAnswer, readAnswerFields } from './asking/askForForm';
export {
  type AnswerOf,
  choice,
  type Form,
  type FormField,
  flag,
  formRequest,
  group,
  isFilled,
  list,
  readForm,
  score,
  text,
  texts,
} from './asking/form';
export { buildDictionarySessionContext, buildStudySessionContext } from './chat/aiSessionContext';
export { resolveLibraryImageSrc } from './imageSource';
export { neutralizeMethodLabels, neutralizeMethodLabelsDeep } from './methodLabels';
export { repairTruncatedJson } from './repairTruncatedJson';
export { saveImageWithPicker, saveLibraryImage } from './saveImageWithPicker';
export { type InstalledPassage, installedBible, passageFromBible } from './scripture/installedBible';
export { withTrueVerses, withTrueVersesDeep } from './scripture/quotedVerses';
export { formatSummaryParagraphs, summarizeSermon } from './sermonSummary';
export type { DictionaryReferenceEntry } from './study/dictionaryEntry';
export type { IllustrationMaterial, IllustrationMaterialsResult } from './study/illustrations';
export { originalWords, passageFacts } from './study/passageFacts';
export { backfillSermonStudies, needsStudyBackfill } from './study/studyLists';
