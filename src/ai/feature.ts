import { localAnswer } from '../api';

localAnswer.aiTasks.fill(() => import('./aiTasks'));
localAnswer.sermonWriting.fill(() => import('./sermonWriting'));
localAnswer.preachingMethods.fill(() => import('./preachingMethods'));
