export { readGenerationProgress } from '../../ai';
export { analyzeSermonManuscript, convertAnalysisSermon, reviseAnalysisSermon } from './evaluation/manuscriptTasks';
export { generateSermon } from './writing/generateSermon';
