import { moments, scheduleDeferredStartup } from '../platform';

moments.add({
  moment: 'stores-filled',
  name: 'compared Bibles',
  run: () => scheduleDeferredStartup(async () => (await import('./passageSelection')).prunePassageSelection()),
});
