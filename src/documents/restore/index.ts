export { type PdfCorrectionMode, type PdfCorrectionResult, runPdfOcrCorrectionBatch } from './correctionJob';
export { changedWords, withAcceptedChanges } from './correctionPairs';
export { LocalOcrAutoRestoreEngine } from './engine';
export { joinWrappedLines, normalizePdfOcrImportedProse, normalizePdfOcrImportedProseForPreview } from './prose';
export {
  type BookKnowledge,
  OCR_RESTORE_STRENGTHS,
  type OcrLine,
  type OcrRestoreLog,
  type OcrRestoreStrength,
  type PlacedText,
} from './restoreState';
export { clampScore, countMatches, medianOfPositive } from './scores';
export { isOcrAutoRestoreEnabled, ocrAutoRestoreStrength } from './settings';
export { type BookWords, breaksKoreanWord, endsWithSentencePunctuation, wordsInsideLine } from './words';
