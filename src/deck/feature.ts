/*
 * Registers the audience window, loaded on demand for addresses with `hvAudience=1`.
 */
import { features } from '../shell';

features.add({
  kind: 'window',
  id: 'audience',
  matches: (address) => address.get('hvAudience') === '1',
  load: () => import('./show/PptAudienceWindow'),
});
