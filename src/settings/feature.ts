import { features } from '../shell';

features.add(
  { kind: 'overlay', id: 'settings', load: () => import('./SettingsOverlay') },
  {
    kind: 'screen',
    views: ['settings-display', 'settings-data', 'settings-update'],
    load: () => import('./SettingsPage'),
  },
);
