export { ReadAloudContent, ReadAloudRegion } from './ReadAloudRegion';
export { ResearchLocalReadAloudControls } from './ResearchLocalReadAloudControls';
