export { AiErrorGuideDialog } from './AiErrorGuideDialog';
