export { AiChatPanel, type AiChatPanelProps } from './chat/AiChatPanel';
export { AiSetupWizard } from './setup/AiSetupWizard';
