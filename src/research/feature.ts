import { features } from '../shell';

features.add({ kind: 'screen', views: ['bible'], load: () => import('./study/BibleStudy') });
