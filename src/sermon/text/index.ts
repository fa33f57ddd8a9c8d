export {
  cleanSermonSection,
  cutBeforeEmbeddedJson,
  extractFirstJsonObject,
  hasConclusionHeading,
  keepLongestConclusion,
  looksLikeSermonJson,
  manuscriptFromSermonJson,
  normalizeSermonMainText,
  recoverJsonParagraphs,
  sermonTextFromJson,
  toPlainSermonText,
} from './aiRepair';
export {
  type BackgroundEntry,
  backgroundEntryKind,
  backgroundEntryRef,
  backgroundEntryTitle,
  cleanBackgroundText,
  DEFAULT_BACKGROUND_TITLE,
  intentionLabel,
  isNearSameText,
  isSameBackgroundEntry,
  mergeBackgroundEntries,
  normalizeBackgroundEntries,
  normalizeBackgroundEntry,
  stripIntentLabel,
} from './background';
export { finalizeGeneratedSermon, normalizeGeneratedSermonFields } from './generatedSermon';
export { startsManuscriptBlock, toRomanNumeral } from './headings';
export {
  classifyHymnKind,
  cleanHymnNumber,
  cleanHymnTitle,
  formatHymnLine,
  formatHymnRecommendations,
  HYMN_ROW_STYLES,
  type HymnKind,
  type HymnRecommendation,
  hymnKindLabel,
  hymnReasonPrefix,
  hymnShortLabel,
  isCcmEntry,
  parseHymnList,
  splitHymnTextLines,
} from './hymns';
export { type CoreVerseEntry, normalizeCoreVerses } from './keyVerses';
export {
  type ManuscriptBlock,
  type ManuscriptBlockKind,
  manuscriptBlocks,
  withoutPassageBoxes,
} from './manuscriptBlocks';
export {
  breakNumberedParagraphs,
  DEFAULT_PARAGRAPH_RULES,
  dedupeParagraphs,
  distinctTexts,
  endsSentence,
  joinParagraphs,
  longestText,
  nonEmptyLines,
  normalizeLineBreaks,
  type ParagraphRules,
  packLinesIntoParagraphs,
  packSentencesIntoParagraphs,
  paragraphizeSermonText,
  paragraphizeText,
  paragraphsOf,
  SERMON_PARAGRAPH_RULES,
  splitDistinctParagraphs,
  splitSermonSentences,
  wordsPattern,
} from './paragraphs';
export {
  cleanManuscriptText,
  contentAsText,
  dropEmptyBracketLines,
  hasMarkup,
  htmlToPlainText,
  stripEmbeddedImages,
  stripPageCitations,
  stripPageCitationsDeep,
  unescapeJsonEscapes,
} from './plainText';
export { preachedText } from './preachedText';
export { cleanSermonRecord } from './recordCleanup';
export { type LooseSermon, localizeReference, normalizeResearchFields, sermonReferenceOf } from './researchFields';
export {
  breakManuscriptStructure,
  buildTaggedManuscript,
  type ManuscriptParts,
  paragraphizeTaggedManuscript,
  splitLongLines,
} from './taggedManuscript';
export {
  hasIllustrationMarker,
  ILLUSTRATION_MARKER,
  localizeSectionLines,
  type SectionName,
  stripSectionTags,
  withoutIllustrationMarker,
} from './tags';
export {
  formatWordStudyMeaning,
  mergeOriginalAndPronunciation,
  normalizeWordStudies,
  splitWordStudyMeaning,
  stripLeadingLabel,
  stripRepeatedMeaningLabel,
  toParagraphList,
  type WordStudy,
} from './wordStudies';
