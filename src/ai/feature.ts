import { localAnswer } from '../api';

localAnswer.aiTasks.fill(() => import('./aiTasks'));
