export { CorrectionDictionaryPanel } from './CorrectionDictionaryPanel';
