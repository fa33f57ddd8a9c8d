import { localAnswer } from '../api';
import { features } from '../shell';

features.add({
  kind: 'companion',
  id: 'sermon-reminders',
  place: 'background',
  load: () => import('./SermonReminders'),
});

localAnswer.overview.fill(async () => ({
  ...(await import('./dashboardSummary')),
  ...(await import('./storageInventory')),
}));
