export { describeBookAiModel, describeLibraryAiEngine } from './modelNames';
export { objectInAnswer } from './objectInAnswer';
export { errorInAnswer, isTalk, refusalWith, textsIn } from './refusedAnswer';
export { withoutThoughts } from './thoughts';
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
