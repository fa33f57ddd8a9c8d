import { localAnswer } from '../api';
import { features } from '../shell';

features.add({ kind: 'screen', views: ['original'], load: () => import('./screen/OriginalLanguagePanel') });
features.add({ kind: 'screen', views: ['dictionary'], load: () => import('./dictionary/views/BibleDictionary') });
localAnswer.originalWords.fill(() => import('./originalWords'));
