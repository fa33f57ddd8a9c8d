export { subscribeOverrides } from './edits/editNews';
export { useDictation } from './speech/useDictation';
