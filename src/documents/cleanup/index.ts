export { collapseRepeatedLabel } from './collapseRepeatedLabel';
export {
  buildDictionaryBundle,
  cleanDictionaryBundle,
  cleanDictionaryRows,
  cleanTopicalBundle,
  type DictionaryBundle,
  type DictionaryEntry,
  type ImportedDictionaryEntry,
} from './dictionaryBundle';
export { mendLetters, mendSpacing, repairExtractedTextByScript } from './extractedText';
export { cleanImportedBodyText } from './importedBody';
export { attachKoreanParticles } from './korean/brokenLines';
export { attachLoneParticles } from './korean/damagedKorean';
export { applyOcrLearnedCorrections, isLearnableWord, type LearnedCorrections } from './korean/learnedCorrections';
export { repairKoreanOcrText } from './korean/ocrRepair';
export {
  BROKEN_HANGUL_EXAMPLES,
  DEVOTIONAL_PAGE_EXAMPLES,
  HANDBOOK_MAP_EXAMPLES,
  HANDBOOK_PREFACE_EXAMPLES,
  KOREAN_OCR_CORE_EXAMPLES,
  KOREAN_SPACING_EXAMPLES,
  type RuleExample,
  TESTIMONY_PAGE_EXAMPLES,
} from './korean/ruleExamples';
export {
  buildKoreanLikePatterns,
  countKoreanStemMatches,
  escapeLikePattern,
  findKoreanWordMatches,
  isKoreanStemQuery,
  KOREAN_PARTICLES,
  koreanParticleChainLength,
  koreanParticleLengthAt,
  type MatchRange,
  matchesKoreanStemAt,
  normalizeSearchText,
  particleFitsStem,
  splitKoreanStemAndParticles,
  tokenizeQuery,
} from './koreanWordMatch';
export { breakAtNumberedItems, relocateSectionIndexMarkers } from './listItems';
export { reflowNumberedVerseText } from './numberedVerses';
export { joinHyphenatedLineBreaks } from './ocrDamage';
export {
  collapseParagraphLineBreaks,
  groupSentencesIntoParagraphs,
  splitReadableSentences,
} from './readableParagraphs';
export {
  formatReadableBody,
  formatReadableBodyForDisplay,
  formatReadablePreviewSnippet,
  formatReferenceLibraryBodyForExport,
} from './readableText';
export { stripInvisibleCharacters } from './script/glyphs';
export {
  detectScriptFamily,
  isSpacedAlphabeticScript,
  isUnspacedScript,
  type ScriptFamily,
} from './script/scriptFamily';
export { collapseSpacedLetters } from './spacedLetters';
export {
  type BookVerseRow,
  chapterToVerseLines,
  cleanBibleChapter,
  formatMergedVerseLines,
  type ImportedVerseRow,
  mergeDuplicateVerseRows,
  mergeVersesByNumber,
} from './verseRows';
export { cleanVerseText, joinVerseTexts, stripRtfControlWords } from './verseText';
