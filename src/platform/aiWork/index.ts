export { describeBookAiModel, describeLibraryAiEngine } from './modelNames';
export { refusedAnswerIn, textsIn } from './refusedAnswer';
export {
  asPlainObject,
  attachGenerationTokenUsage,
  coerceJsonObject,
  findTokenUsage,
  pickNonNegativeNumber,
  sumTokenUsage,
  type TokenUsage,
  toNonNegativeInt,
} from './tokenUsage';
