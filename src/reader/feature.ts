import { textLayer } from '../scripture';
import { features } from '../shell';

textLayer.fill(async () => {
  const [{ loadOverrides }, { applyTextCorrections }] = await Promise.all([
    import('./edits/bibleTextOverrideStore'),
    import('../scripture/corrections'),
  ]);
  return { loadOverrides, applyTextCorrections };
});

features.add({ kind: 'screen', views: ['bible-versions'], load: () => import('./resources/RegisteredResources') });
