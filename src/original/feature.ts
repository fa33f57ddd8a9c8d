import { localAnswer } from '../api';

localAnswer.originalWords.fill(() => import('./originalWords'));
