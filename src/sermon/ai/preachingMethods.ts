export {
  analyzeOstrelBigIdea,
  approveOstrelBigIdea,
  evaluateOstrelSermon,
  validateOstrelBigIdea,
} from './methods/bigIdea';
export {
  analyzePellisandPericope,
  approvePellisandPericope,
  evaluatePellisandSermon,
  validatePellisandPericope,
} from './methods/pericope';
export { getPellisandTestPericopes, validatePellisandAnalysis } from './methods/testPericopes';
