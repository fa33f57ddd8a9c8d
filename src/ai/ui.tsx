export { AiChatPanel, type AiChatPanelProps } from './chat/AiChatPanel';
