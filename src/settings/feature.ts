import { features } from '../shell';

features.add({ kind: 'screen', views: ['settings', 'settings-display'], load: () => import('./DisplaySettings') });
features.add({ kind: 'screen', views: ['settings-data'], load: () => import('./DataSettings') });
