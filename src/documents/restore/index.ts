export {
  type PdfCorrectionMode,
  type PdfCorrectionProgress,
  type PdfCorrectionResult,
  runPdfOcrCorrectionBatch,
} from './correctionJob';
export { changedWords, extractOcrCorrectionPairs, type OcrCorrectionPair } from './correctionPairs';
export { extractScriptureReferences, LocalOcrAutoRestoreEngine, type OcrRestoreResult } from './engine';
export {
  flowPdfOcrProse,
  normalizePdfOcrImportedProse,
  normalizePdfOcrImportedProseForPreview,
} from './prose';
export {
  type BookKnowledge,
  OCR_RESTORE_STRENGTHS,
  type OcrLine,
  type OcrRestoreLog,
  type OcrRestoreStrength,
  type PlacedText,
} from './restoreState';
export { clampScore, computeLocalOcrQualityScore, countMatches } from './scores';
export { isOcrAutoRestoreEnabled, ocrAutoRestoreStrength } from './settings';
export { type BookWords, wordsInsideLine } from './words';
