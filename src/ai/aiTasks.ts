export { chatSermons, generateAI } from './chat/chatAnswers';
export { summarizeSermon } from './sermonSummary';
export { generateDictionaryEntry } from './study/dictionaryEntry';
export { generateIllustrationMaterials } from './study/illustrations';
export { analyzeBible } from './study/passageAnalysis';
export { webResearch } from './study/webBriefing';
