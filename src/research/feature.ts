import { features } from '../shell';

features.add({ kind: 'screen', views: ['bible', 'bible-research'], load: () => import('./study/BibleStudy') });
features.add({ kind: 'screen', views: ['dictionary'], load: () => import('./dictionary/views/BibleDictionary') });
