export { readGenerationProgress } from './aiProgress';
export { generateSermon } from './sermon/generateSermon';
export { analyzeSermonManuscript, convertAnalysisSermon, reviseAnalysisSermon } from './evaluation/manuscriptTasks';
