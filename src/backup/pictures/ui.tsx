export { DictionaryImageArchivePanel } from './DictionaryImageArchivePanel';
