import { inBackground, onAppEvent } from '../platform';
import { features } from '../shell';

features.add({
  kind: 'window',
  id: 'audience',
  matches: (address) => address.get('hvAudience') === '1',
  load: () => import('./show/PptAudienceWindow'),
});

onAppEvent('halvenmoor:sermons-erased', ({ ids }) =>
  inBackground('slides of deleted sermons', async () => (await import('./model/deckRecords')).eraseDecksOf(ids)),
);
