import { Presentation } from 'lucide-react';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['ppt'],
  load: () => import('./PptStudioPanel'),
  menu: [
    {
      id: 'ppt',
      section: 'planning',
      order: 160,
      label: { ko: 'PPT', en: 'PPT' },
      description: { ko: '설교를 슬라이드로', en: 'Turn a sermon into slides' },
      icon: Presentation,
      keywords: ['슬라이드', '발표', '파워포인트', 'slides', 'powerpoint', 'presentation'],
      rail: 8,
      quiet: { at: 7, group: 'workspace', label: { ko: '슬라이드', en: 'Presentations' } },
      phone: { page: 'materials', at: 9, label: { ko: 'PPT', en: 'Slides' } },
    },
  ],
});
