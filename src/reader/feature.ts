import { textLayer } from '../scripture';
import { features } from '../shell';

textLayer.fill(async () => {
  const [{ loadOverrides }, { applyTextCorrections }] = await Promise.all([
    import('./edits/bibleTextOverrideStore'),
    import('./corrections'),
  ]);
  return { loadOverrides, applyTextCorrections };
});

features.add(
  {
    kind: 'companion',
    id: 'selection-correction',
    place: 'background',
    load: () => import('./corrections/SelectionCorrectionButton'),
  },
  { kind: 'screen', views: ['bible-versions'], load: () => import('./RegisteredResources') },
);
