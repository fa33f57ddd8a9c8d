export { formatStudyParagraphs } from './studyParagraphs';
