import { moments } from '../platform';
import { features } from '../shell';

features.add(
  { kind: 'companion', id: 'read-aloud', place: 'background', load: () => import('./ReadingPlayer') },
  { kind: 'companion', id: 'speech', place: 'settings', load: () => import('./SpeechSettings') },
);

moments.add(
  {
    moment: 'before-save',
    name: 'dictation',
    run: async () => (await import('./dictation/dictation')).stopDictation(),
  },
  {
    moment: 'exit',
    name: 'reading',
    run: async () => (await import('./PassageTtsService')).forceStopPassageTts(),
  },
);
