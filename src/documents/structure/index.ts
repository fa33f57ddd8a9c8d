export { handbookAuthorOf, looksLikeEncyclopediaHandbook } from './handbookTitles';
export { buildStructuredDocument, type StructuredDocument, type StructuredPage } from './structuredDocument';
