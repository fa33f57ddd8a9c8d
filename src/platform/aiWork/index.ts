export { describeBookAiModel, describeLibraryAiEngine } from './modelNames';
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
