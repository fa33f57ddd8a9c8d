import { features } from '../shell';

features.add({ kind: 'screen', views: ['ppt'], load: () => import('./PptStudioPanel') });
