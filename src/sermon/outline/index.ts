export {
  firstMinorPointText,
  mainPointSectionText,
  type OutlinedPoint,
  outlineLineFromText,
  removeIllustrationFromSection,
  type SermonMainPoint,
  type SermonSubPoint,
  splitOutlineAndBody,
} from './mainPoints';
export {
  type BigIdeaProject,
  flattenToText,
  type ItemSpec,
  METHOD_CRITERIA,
  normalizeBigIdeaProject,
  normalizePericopeProject,
  normalizeProjectItem,
  normalizeSermonFramework,
  type PericopeProject,
  type ProjectItem,
  toItemList,
  toProjectItem,
  toTextList,
} from './methodProjects';
export { isBigIdeaPoint, normalizeBigIdeaPoint, onePointBodyText, pickOnePointSectionSource } from './onePointBody';
export { dedupeOnePointManuscript, mergeOnePointManuscripts, removeRepeatedLead } from './onePointRepair';
export {
  buildOnePointManuscript,
  dedupeIllustrationText,
  fillIntroConclusionFromManuscript,
  hasOnePointOutline,
  hasRichOnePointOutline,
  isNearDuplicateText,
  ONE_POINT_SECTION_KEYS,
  ONE_POINT_SECTION_LABELS,
  type OnePointKey,
  type OnePointSections,
  onePointLabels,
  onePointTemplate,
  scanOnePointHeadings,
  splitOnePointSections,
} from './onePointText';
export {
  bodyUsesPericopeOutline,
  buildPericopeOutlineTemplate,
  isCompletePericopeBody,
  isPericopeManuscript,
  isPericopePoint,
  normalizePericopePoint,
  PERICOPE_SECTION_TITLES,
  pericopeBodyText,
  pericopeFrameText,
  pericopePointHeadings,
  pericopePointText,
  pericopeSectionText,
  splitIllustrationMarker,
  splitPericopePoints,
  splitPericopeSections,
  textBeforePoints,
} from './pericope';
export {
  buildPericopeResearchAppendix,
  fillMovesFromBody,
  leadingNumeral,
  pericopeSermonMoves,
  savePericopeResearchAppendix,
} from './pericopeAppendix';
export { formatPointReference, stripTrailingPointReference, trailingPointReference } from './pointReferences';
