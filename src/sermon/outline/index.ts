export {
  firstMinorPointText,
  mainPointSectionText,
  type OutlineOrigin,
  outlineLineFromText,
  type SermonMainPoint,
  type SermonSubPoint,
} from './mainPoints';
export {
  type BigIdeaProject,
  flattenToText,
  METHOD_CRITERIA,
  normalizeBigIdeaProject,
  normalizePericopeProject,
  normalizeSermonFramework,
  type PericopeProject,
  type ProjectItem,
} from './methodProjects';
export { isBigIdeaPoint, normalizeBigIdeaPoint, onePointBodyText } from './onePointBody';
export { dedupeOnePointManuscript, mergeOnePointManuscripts } from './onePointRepair';
export {
  fillIntroConclusionFromManuscript,
  hasOnePointOutline,
  ONE_POINT_SECTION_KEYS,
  ONE_POINT_SECTION_LABELS,
  onePointTemplate,
  splitOnePointSections,
} from './onePointText';
export {
  bodyUsesPericopeOutline,
  buildPericopeOutlineTemplate,
  isPericopeManuscript,
  isPericopePoint,
  normalizePericopePoint,
  PERICOPE_SECTION_TITLES,
  pericopeBodyText,
  pericopeFrameText,
  pericopePointHeadings,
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
