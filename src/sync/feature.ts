/*
 * Hooks device sync into the app: four companions, one event handler and two moments. The
 * companions, the slide erasing and the sign-out step import their code when they are called, so
 * registering them loads none of it; the startup checks are imported along with this registration.
 */
import { inBackground, moments, onAppEvent } from '../platform';
import { features } from '../shell';
import { runStartupChecks } from './onepass/startupChecks';

features.add(
  { kind: 'companion', id: 'edit-lease', place: 'background', load: () => import('./lease/EditLeaseHost') },
  { kind: 'companion', id: 'edit-lease-mark', place: 'header', load: () => import('./lease/EditLeaseMark') },
  { kind: 'companion', id: 'edit-lease-banner', place: 'banner', load: () => import('./lease/EditLeaseBanner') },
  { kind: 'companion', id: 'device-sync', place: 'background', load: () => import('./SyncHost') },
);

onAppEvent('halvenmoor:sermons-erased', ({ ids }) =>
  inBackground('slides of deleted sermons', async () => (await import('./erasedSermons')).eraseSlidesOfErased(ids)),
);

moments.add(
  { moment: 'before-first-screen', name: 'device sync', run: runStartupChecks },
  {
    moment: 'before-sign-out',
    name: 'device sync',
    run: async () => (await import('./leaveDevice')).leaveDevice(),
  },
);
