export { renderAiAnswer, renderBookAnswer } from './AiAnswer';
