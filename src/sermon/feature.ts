import { localAnswer } from '../api';

localAnswer.sermons.fill(() => import('./records/sermons'));
localAnswer.analysisSermons.fill(() => import('./records/analysisSermons'));
