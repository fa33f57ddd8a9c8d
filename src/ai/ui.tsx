export { PageCitationBadge, renderAiAnswer, renderBookAnswer } from './AiAnswer';
export { AiImageCard } from './AiImageCard';
export { AiChatPanel, type AiChatPanelProps } from './chat/AiChatPanel';
export { AiSetupWizard } from './setup/AiSetupWizard';
