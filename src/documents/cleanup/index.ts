export { collapseRepeatedLabel } from './collapseRepeatedLabel';
export {
  buildDictionaryBundle,
  /** @public */ cleanDictionaryBundle,
  /** @public */ cleanDictionaryRows,
  /** @public */ cleanTopicalBundle,
  type DictionaryBundle,
  type DictionaryBundleEntry,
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
  TESTIMONY_PAGE_EXAMPLES,
} from './korean/ruleExamples';
export {
  buildKoreanLikePatterns,
  /** @public */ countKoreanStemMatches,
  escapeLikePattern,
  findKoreanWordMatches,
  isKoreanStemQuery,
  KOREAN_PARTICLES,
  koreanParticleLengthAt,
  normalizeSearchText,
  particleFitsStem,
  withoutAccents,
  withoutPunctuation,
} from './koreanWordMatch';
export { ABBREVIATION, breakAtNumberedItems } from './listItems';
export { reflowNumberedVerseText } from './numberedVerses';
export { joinHyphenatedLineBreaks } from './ocrDamage';
export {
  groupSentencesIntoParagraphs,
  splitReadableSentences,
} from './readableParagraphs';
export {
  formatReadableBody,
  formatReadablePreviewSnippet,
  formatReferenceLibraryBodyForExport,
} from './readableText';
export { stripInvisibleCharacters } from './script/glyphs';
export {
  detectScriptFamily,
  /** @public */ isSpacedAlphabeticScript,
  isUnspacedScript,
  type ScriptFamily,
} from './script/scriptFamily';
export { collapseSpacedLetters } from './spacedLetters';
export {
  type BookVerseRow,
  /** @public */ chapterToVerseLines,
  cleanBibleChapter,
  mergeDuplicateVerseRows,
} from './verseRows';
export { cleanVerseText, joinVerseRows, joinVerseTexts, stripRtfControlWords } from './verseText';
export {
  splitAtWordStudyLabels,
  splitWordStudyParagraphs,
  WORD_STUDY_FIELD_LABELS,
  WORD_STUDY_LABELS,
  wordStudyCopyText,
} from './wordStudyParts';
