export {
  buildDictionaryBundle,
  cleanDictionaryBundle,
  cleanDictionaryRows,
  cleanTopicalBundle,
  type DictionaryBundle,
  type DictionaryEntry,
  type ImportedDictionaryEntry,
} from './dictionaryBundle';
export { cleanImportedBodyText } from './importedBody';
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
export { markupToPlainTextKeepingStrongs } from './markup';
export { reflowNumberedVerseText } from './numberedVerses';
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
