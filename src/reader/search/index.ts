export { type DictionaryIntentHit, searchDictionaryModulesByIntent } from './dictionarySearch';
export {
  type EncyclopediaHit,
  type PdfIndexProgress,
  sampleEncyclopedias,
  searchEncyclopediaResources,
} from './encyclopediaSearch';
export { excerptAroundMatch } from './excerpt';
export { buildPersonProfile, type PersonProfile } from './personProfile';
export { dispatchOpenBiblePassage } from './scriptureRefs';
export { understoodTerms } from './understoodTerms';
