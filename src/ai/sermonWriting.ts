export { readGenerationProgress } from './aiProgress';
export { analyzeSermonManuscript, convertAnalysisSermon, reviseAnalysisSermon } from './evaluation/manuscriptTasks';
export { generateSermon } from './sermon/generateSermon';
