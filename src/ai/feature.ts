import { localAnswer } from '../api';
import { isLocalAiEnabled } from '../platform';
import { features } from '../shell';

localAnswer.aiTasks.fill(() => import('./aiTasks'));
localAnswer.sermonWriting.fill(() => import('./sermonWriting'));
localAnswer.preachingMethods.fill(() => import('./preachingMethods'));

if (isLocalAiEnabled())
  features.add({ kind: 'companion', id: 'ai-setup', place: 'background', load: () => import('./setup/AiSetupHost') });
