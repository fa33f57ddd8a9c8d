export { useReadAloudLanguage } from './useReadAloudLanguage';
