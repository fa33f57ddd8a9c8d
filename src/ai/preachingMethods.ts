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
