// For the analysis workspace and the research of the two methods. `sermon/index.ts` must not lead here: `ai` imports it.
export * from './manuscriptTools';
export * from './researchWindows';
