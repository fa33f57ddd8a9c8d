import { getElectronAPI, inBackground, isPlainObject, moments, onAppEvent, scheduleDeferredStartup } from '../platform';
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

moments.add({
  moment: 'stores-filled',
  name: 'health of the built-in Bibles',
  async run() {
    if (!getElectronAPI()) return;
    const health = await (await import('./bundles/builtInBibles')).checkBibleDataHealth();
    if (isPlainObject(health) && health.ok === false) console.warn('[bible] the desktop host reports a fault', health);
  },
});

// A built-in Bible holds some megabytes, and is read again when a screen asks for it.
onAppEvent('kv-passage-selection-changed', ({ codes }) =>
  inBackground('bible memory', async () => {
    const { DEFAULT_KOREAN_BIBLE_ID, releaseInactiveBibleBundles } = await import('./bundles/builtInBibles');
    releaseInactiveBibleBundles([DEFAULT_KOREAN_BIBLE_ID, ...codes]);
  }),
);
