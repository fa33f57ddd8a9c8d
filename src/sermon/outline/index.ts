export { firstMinorPointText, mainPointSectionText, type OutlineOrigin, type SermonSubPoint } from './mainPoints';
export {
  type BigIdeaProject,
  flattenToText,
  METHOD_CRITERIA,
  normalizeBigIdeaProject,
  normalizePericopeProject,
  type PericopeProject,
  type ProjectItem,
} from './methodProjects';
export { isBigIdeaPoint, normalizeBigIdeaPoint, onePointBodyText } from './onePointBody';
export {
  fillIntroConclusionFromManuscript,
  ONE_POINT_SECTION_KEYS,
  onePointTemplate,
  splitOnePointSections,
} from './onePointText';
export {
  bodyUsesPericopeOutline,
  buildPericopeOutlineTemplate,
  isPericopePoint,
  normalizePericopePoint,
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
