export { looksLikeEncyclopediaHandbook } from './handbookTitles';
export { buildStructuredDocument, type StructuredPage } from './structuredDocument';
