import { localAnswer } from '../api';
import { features } from '../shell';

features.add({ kind: 'screen', views: ['dashboard'], load: () => import('./home/DashboardPage') });
features.add({ kind: 'screen', views: ['schedule'], load: () => import('./schedule/SchedulePanel') });
features.add({ kind: 'screen', views: ['sermon-idea-bank'], load: () => import('./ideas/SermonIdeaBank') });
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
