import { features } from './features';

/** The frame's own screens and helpers. */
features.add(
  { kind: 'companion', id: 'helpers', place: 'background', load: () => import('./start/BackgroundHelpers') },
  {
    kind: 'screen',
    views: [
      'mobile-menu-home',
      'mobile-menu-sermon',
      'mobile-menu-research',
      'mobile-menu-materials',
      'mobile-menu-settings',
    ],
    load: () => import('./phone/MobileMenuPage'),
  },
  {
    kind: 'screen',
    views: ['settings-security'],
    load: () => import('./privacyLock/SermonSecurityLockPage'),
  },
);
