export { PageCitationBadge, renderAiAnswer, renderBookAnswer } from './AiAnswer';
