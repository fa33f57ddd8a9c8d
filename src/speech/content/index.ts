export { speakContentText, stripLightMarkdown } from './speakContentText';
export { useReadAloudLanguage } from './useReadAloudLanguage';
