import { localAnswer } from '../api';
import { isLocalAiEnabled } from '../platform';
import { features } from '../shell';

localAnswer.aiTasks.fill(() => import('./aiTasks'));

if (isLocalAiEnabled())
  features.add({ kind: 'companion', id: 'ai-setup', place: 'background', load: () => import('./setup/AiSetupHost') });
