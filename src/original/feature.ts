import { localAnswer } from '../api';
import { features } from '../shell';

features.add({ kind: 'screen', views: ['original'], load: () => import('./screen/OriginalLanguagePanel') });
localAnswer.originalWords.fill(() => import('./originalWords'));
