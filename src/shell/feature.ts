/*
 * Importing this module registers the shell's own companions and screens in `features`; their code
 * is loaded through each `load`, not here.
 */
import { ShieldCheck } from 'lucide-react';
import { features } from './features';

/** The frame's own screens and helpers. */
features.add(
  { kind: 'companion', id: 'helpers', place: 'background', load: () => import('./start/BackgroundHelpers') },
  { kind: 'companion', id: 'notices', place: 'notices', load: () => import('./notices/Toasts') },
  {
    kind: 'screen',
    views: [
      'mobile-menu-home',
      'mobile-menu-sermon',
      'mobile-menu-research',
      'mobile-menu-materials',
      'mobile-menu-settings',
    ],
    // The five views share one mounted page, as the frame keys a screen by its first view.
    load: () => import('./phone/MobileMenuPage'),
  },
  {
    kind: 'screen',
    views: ['settings-security'],
    // The `id` in the menu has to be among `views`: menus navigate by it, and screens are found by
    // their views.
    load: () => import('./privacyLock/SermonSecurityLockPage'),
    menu: [
      {
        id: 'settings-security',
        section: 'system',
        order: 190,
        label: { ko: '보안 잠금', en: 'Security lock' },
        description: { ko: '프로그램 화면 잠그기', en: 'Lock the screens of the program' },
        icon: ShieldCheck,
        keywords: ['보안', '잠금', '암호', '비밀번호', '패턴', 'security', 'lock', 'password', 'pattern'],
        phone: { page: 'settings', at: 3 },
      },
    ],
  },
);
