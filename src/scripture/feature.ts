import { moments, scheduleDeferredStartup } from '../platform';

moments.add({
  moment: 'stores-filled',
  name: 'compared Bibles',
  run: () => scheduleDeferredStartup(async () => (await import('./passages/passageSelection')).prunePassageSelection()),
});
