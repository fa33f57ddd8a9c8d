export { cutBeforeEmbeddedJson, hasConclusionHeading, normalizeSermonMainText } from './aiRepair';
export { backgroundEntryKind, intentionLabel, isNearSameText, normalizeBackgroundEntries } from './background';
export { finalizeGeneratedSermon } from './generatedSermon';
export { headingKindOf, toRomanNumeral } from './headings';
export {
  cleanHymnTitle,
  formatHymnRecommendations,
  HYMN_ROW_STYLES,
  hymnShortLabel,
  isHymnLine,
  isHymnNumber,
  parseHymnList,
} from './hymns';
export { normalizeCoreVerses } from './keyVerses';
export {
  type ManuscriptBlock,
  type ManuscriptBlockKind,
  manuscriptBlocks,
  withoutPassageBoxes,
} from './manuscriptBlocks';
export {
  breakNumberedParagraphs,
  dedupeParagraphs,
  endsSentence,
  joinParagraphs,
  longestText,
  nonEmptyLines,
  normalizeLineBreaks,
  paragraphizeSermonText,
  paragraphsOf,
  splitDistinctParagraphs,
  wordsPattern,
} from './paragraphs';
export { cleanManuscriptText, contentAsText, hasMarkup, htmlToPlainText, stripEmbeddedImages } from './plainText';
export { preachedText } from './preachedText';
export { withoutReadings } from './readings';
export { cleanSermonRecord } from './recordCleanup';
export {
  type LooseSermon,
  localizeReference,
  normalizeResearchFields,
  sermonReferenceOf,
  studiedElsewhere,
} from './researchFields';
export { sermonMinutes } from './spokenTime';
export { buildTaggedManuscript, paragraphizeTaggedManuscript } from './taggedManuscript';
export {
  ILLUSTRATION_MARKER,
  isIllustrationMarker,
  localizeSectionLines,
  type SectionName,
  withoutIllustrationMarker,
} from './tags';
export { normalizeWordStudies, withRemark, wordStudyParts } from './wordStudies';
