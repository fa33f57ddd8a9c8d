import { getIpcRenderer, isPhoneShellApp } from '../platform';
import { features } from '../shell';

features.add(
  { kind: 'overlay', id: 'settings', load: () => import('./SettingsOverlay') },
  {
    kind: 'screen',
    views: ['settings-display', 'settings-data', 'settings-update'],
    load: () => import('./SettingsPage'),
  },
  { kind: 'screen', views: ['help'], load: () => import('./help/HelpCenter') },
  { kind: 'companion', id: 'bell', place: 'header', load: () => import('./notices/NoticePanel') },
  { kind: 'overlay', id: 'notices', load: () => import('./notices/MobileUpdateSheet') },
  { kind: 'companion', id: 'new notices', place: 'background', load: () => import('./notices/StartNotices') },
  {
    kind: 'companion',
    id: 'new version',
    place: 'background',
    load: () => import('./updates/CommandHostUpdateNotice'),
  },
);

if (getIpcRenderer() || isPhoneShellApp())
  features.add({
    kind: 'companion',
    id: 'installing updates',
    place: 'background',
    load: () => import('./updates/UpdateDialogs'),
  });
