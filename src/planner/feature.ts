import { features } from '../shell';

features.add({
  kind: 'companion',
  id: 'sermon-reminders',
  place: 'background',
  load: () => import('./SermonReminders'),
});
