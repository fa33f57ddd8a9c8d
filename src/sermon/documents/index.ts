export { assembleSermonFromFields, buildPlainManuscriptFromFields, parseSermonBody } from './mainText';
export {
  renderIllustrationBoxHtml,
  renderManuscriptBlockHtml,
  renderManuscriptBlocksHtml,
  renderManuscriptHtml,
  renderManuscriptText,
  splitManuscriptBlocks,
} from './manuscriptHtml';
export { MANUSCRIPT_PREVIEW_STYLES } from './manuscriptStyles';
export {
  type HiddenPassage,
  PassageMarkerError,
  type PassageOverrides,
  plainTextToHtml,
  reinsertPassage,
  replaceFullSermonSection,
  restoreHiddenPassage,
  stripBibleTextFromRecord,
  stripPassageFromContent,
  visibleManuscript,
} from './passageBlock';
export { findPassageRanges, findUnbalancedPassageMarker, isHtmlContent, type PassageRange } from './passageRanges';
export { buildManuscriptPreviewHtml } from './preview';
export { isOutlineScaffoldOnly } from './scaffolding';
export {
  buildPreviewManuscriptText,
  buildSermonMainText,
  buildTaggedManuscriptFromRecord,
  extractManuscriptSections,
  leadingVerses,
  type ManuscriptSections,
  manuscriptDivergesFromFields,
  pickSermonExportFields,
  rebuildTaggedContent,
  type SermonSide,
  sermonPassageText,
  sermonReference,
  sermonTitle,
} from './sections';
export {
  detectSermonType,
  exportSermonTxt,
  exportSermonWord,
  SERMON_TYPE_TAGS,
  type SermonType,
  sermonExportFilename,
  sermonTypeLabel,
} from './sermonExports';
export { buildSermonTxt, type SermonDocumentOptions } from './sermonTxt';
export {
  cleanManuscriptBody,
  cleanManuscriptHtml,
  convertVerseParagraphsToLines,
  dropVerseLinesAfterTitle,
  isRenderedManuscriptHtml,
  manuscriptNeedsRerender,
  renderSermonContentHtml,
} from './storedHtml';
