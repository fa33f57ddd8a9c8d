export { type DictionaryIntentHit, searchDictionaryModulesByIntent } from './dictionarySearch';
export {
  type EncyclopediaHit,
  type PdfIndexProgress,
  sampleEncyclopedias,
  searchEncyclopediaResources,
} from './encyclopediaSearch';
export { excerptAroundMatch } from './excerpt';
export {
  isEncyclopediaDocument,
  isPdfDocCode,
  MOST_BOOKS,
  pdfDocIdFromCode,
  pdfDocumentResource,
} from './libraryBooks';
export { buildPersonProfile, type PersonProfile } from './personProfile';
export { collectScriptureRefs, dispatchOpenBiblePassage } from './scriptureRefs';
export { understoodTerms } from './understoodTerms';
