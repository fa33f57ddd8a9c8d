import { moments } from '../platform';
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
  { kind: 'companion', id: 'read-aloud', place: 'background', load: () => import('./speech/ReadingPlayer') },
  { kind: 'companion', id: 'speech', place: 'settings', load: () => import('./speech/SpeechSettings') },
  { kind: 'screen', views: ['bible-versions'], load: () => import('./resources/RegisteredResources') },
);

moments.add(
  {
    moment: 'before-save',
    name: 'dictation',
    run: async () => (await import('./speech/dictation/dictation')).stopDictation(),
  },
  {
    moment: 'exit',
    name: 'reading',
    run: async () => (await import('./speech/PassageTtsService')).forceStopPassageTts(),
  },
);
