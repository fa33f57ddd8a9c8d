import { moments } from '../platform';
import { features } from '../shell';
import { runStartupChecks } from './onepass/startupChecks';

moments.add({ moment: 'before-first-screen', name: 'device sync', run: runStartupChecks });

features.add(
  { kind: 'companion', id: 'device sync', place: 'background', load: () => import('./SyncHost') },
  { kind: 'companion', id: 'sync sign-in', place: 'banner', load: () => import('./SignInBanner') },
);
