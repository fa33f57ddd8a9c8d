export { normalizeSermonMainText } from './aiRepair';
export { DEFAULT_BACKGROUND_TITLE, intentionLabel, isNearSameText, normalizeBackgroundEntries } from './background';
export {
  CLOSING,
  headingKindOf,
  OPENING,
  toRomanNumeral,
  VERSE_NUMBER,
  withoutFrameNumerals,
  withoutOrdinal,
} from './headings';
export {
  cleanHymnTitle,
  formatHymnRecommendations,
  hymnShortLabel,
  isHymnLine,
  isHymnNumber,
  namesSong,
  parseHymnList,
  SONG_LABEL,
} from './hymns';
export { normalizeCoreVerses } from './keyVerses';
export { manuscriptBlocks, splitBibleText, withoutPassageBoxes } from './manuscriptBlocks';
export {
  breakNumberedParagraphs,
  dedupeParagraphs,
  endsInAmen,
  joinParagraphs,
  nonEmptyLines,
  paragraphizeSermonText,
  paragraphsOf,
  splitDistinctParagraphs,
  wordsPattern,
} from './paragraphs';
export { contentAsText, htmlToPlainText } from './plainText';
export { preachedText } from './preachedText';
export { withoutReadings } from './readings';
export { cleanSermonRecord } from './recordCleanup';
export { localizeReference, normalizeResearchFields, sermonReferenceOf, studiedElsewhere } from './researchFields';
export { sermonMinutes } from './spokenTime';
export { paragraphizeTaggedManuscript } from './taggedManuscript';
export { isIllustrationMarker, localizeSectionLines } from './tags';
export { normalizeWordStudies, withRemark, wordStudyParts } from './wordStudies';
