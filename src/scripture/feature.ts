import { moments, scheduleDeferredStartup } from '../platform';
import { features } from '../shell';

features.add({
  kind: 'companion',
  id: 'selection-correction',
  place: 'background',
  load: () => import('./corrections/SelectionCorrectionButton'),
});

moments.add({
  moment: 'stores-filled',
  name: 'compared Bibles',
  run: () => scheduleDeferredStartup(async () => (await import('./passages/passageSelection')).prunePassageSelection()),
});
