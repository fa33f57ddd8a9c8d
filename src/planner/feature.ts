import { CalendarDays, House, Lightbulb } from 'lucide-react';
import { localAnswer } from '../api';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['dashboard'],
  load: () => import('./home/DashboardPage'),
  menu: [
    {
      id: 'dashboard',
      section: 'home',
      order: 10,
      label: { ko: '홈', en: 'Home' },
      description: { ko: '오늘 할 일과 최근 설교', en: "Today's tasks and recent sermons" },
      icon: House,
      keywords: ['대시보드', '날씨', 'dashboard', 'weather'],
      rail: 1,
      quiet: { at: 1, group: 'workspace' },
      phone: { page: 'home', at: 1 },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['schedule'],
  load: () => import('./schedule/SchedulePanel'),
  menu: [
    {
      id: 'schedule',
      section: 'planning',
      order: 140,
      label: { ko: '일정 관리', en: 'Schedule' },
      description: { ko: '설교 날짜와 일정', en: 'Sermon dates and schedule' },
      icon: CalendarDays,
      keywords: ['일정', '달력', '캘린더', '행사', '예배', '심방', 'calendar', 'event'],
      rail: 9,
      quiet: { at: 5, group: 'workspace', label: { ko: '일정', en: 'Schedule' } },
      classic: { label: { ko: '일정', en: 'Schedule' } },
      phone: { page: 'sermon', at: 5 },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['sermon-idea-bank'],
  load: () => import('./ideas/SermonIdeaBank'),
  menu: [
    {
      id: 'sermon-idea-bank',
      section: 'writing',
      order: 50,
      label: { ko: '아이디어 뱅크', en: 'Idea bank' },
      description: { ko: '떠오른 생각 모아 두기', en: 'Keep ideas in one place' },
      icon: Lightbulb,
      keywords: ['아이디어', '메모', '노트', 'idea', 'bank', 'notes'],
      classic: { label: { ko: '설교 아이디어 뱅크', en: 'Idea bank' } },
      phone: { page: 'sermon', at: 3, label: { ko: '설교 아이디어 뱅크', en: 'Idea bank' } },
    },
  ],
});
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
