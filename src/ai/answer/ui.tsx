export { renderAiAnswer, renderBookAnswer } from './AiAnswer';
export { CutNote } from './CutNote';
export { WithTables } from './WithTables';
