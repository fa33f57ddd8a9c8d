import { ChartNoAxesCombined, Layers, Library, PenLine } from 'lucide-react';
import { localAnswer } from '../api';
import { moments } from '../platform';
import { features } from '../shell';

localAnswer.sermons.fill(() => import('./records/sermons'));
localAnswer.analysisSermons.fill(() => import('./records/analysisSermons'));
localAnswer.sermonWriting.fill(() => import('./ai/sermonWriting'));
localAnswer.preachingMethods.fill(() => import('./ai/preachingMethods'));

features.add({
  kind: 'screen',
  views: ['sermon'],
  load: () => import('./workspace/SermonWorkspaceHub'),
  menu: [
    {
      id: 'sermon',
      section: 'writing',
      order: 20,
      label: { ko: '설교 작업실', en: 'Sermon workspace' },
      description: { ko: '새로 쓰고 이어 쓰기', en: 'Write a new sermon or continue one' },
      icon: PenLine,
      keywords: ['설교', '작성', '설교 작성', '원고', '새 설교', 'sermon', 'write', 'draft', 'ㅅㄱ'],
      rail: 2,
      quiet: { at: 2, group: 'workspace', label: { ko: '설교', en: 'Sermons' } },
      classic: { label: { ko: '설교 작성', en: 'Sermon writing' } },
      phone: { page: 'sermon', at: 1, label: { ko: '설교', en: 'Sermon' } },
    },
    {
      id: 'sermon-db',
      section: 'writing',
      order: 30,
      label: { ko: '설교 자료', en: 'My sermons' },
      description: { ko: '저장한 설교 찾기', en: 'Find saved sermons' },
      icon: Library,
      keywords: [
        '내 설교',
        '설교',
        '보관함',
        '목록',
        '설교 목록',
        '설교 DB',
        '휴지통',
        'trash',
        'sermons',
        'archive',
        'list',
      ],
      rail: 4,
      quiet: { at: 8, group: 'shortcuts' },
      classic: false,
      phone: { page: 'sermon', at: 6, classic: { label: { ko: '설교 DB', en: 'Sermon DB' } } },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['sermon-analysis'],
  load: () => import('./analysis/SermonAnalysisManager'),
  menu: [
    {
      id: 'sermon-analysis',
      section: 'writing',
      order: 40,
      label: { ko: '설교 분석', en: 'Sermon analysis' },
      description: { ko: '설교 구조 살펴보기', en: 'Review sermon structure' },
      icon: ChartNoAxesCombined,
      keywords: ['분석', '기존 설교 분석', 'analysis', 'analyze your sermon'],
      phone: { page: 'sermon', at: 2, label: { ko: '설교 분석', en: 'Review' } },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['sermon-stats'],
  load: () => import('./stats/SermonStatsPanel'),
  menu: [
    {
      id: 'sermon-stats',
      section: 'writing',
      order: 210,
      label: { ko: '설교 통계', en: 'Sermon statistics' },
      description: { ko: '설교 통계 그림', en: 'Sermon statistics charts' },
      icon: ChartNoAxesCombined,
      keywords: ['통계', 'statistics', 'charts'],
      unlisted: true,
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['series'],
  load: () => import('./series/SermonSeriesPanel'),
  menu: [
    {
      id: 'series',
      section: 'writing',
      order: 60,
      label: { ko: '시리즈', en: 'Series' },
      description: { ko: '여러 편을 한 흐름으로', en: 'Group several sermons into one flow' },
      icon: Layers,
      keywords: [],
      quiet: { at: 6, group: 'workspace' },
      phone: { page: 'sermon', at: 4 },
    },
  ],
});
features.add({
  kind: 'window',
  id: 'sermon-series-help',
  matches: (address) => address.get('window') === 'sermon-series-help',
  load: () => import('./series/SeriesHelpWindow'),
});

features.add({
  kind: 'window',
  id: 'research-wizard',
  matches: (address) => address.get('window') === 'research-wizard',
  load: () => import('./wizards/ResearchWizardWindow'),
});

moments.add({
  // No list may be read without them.
  moment: 'before-first-screen',
  name: 'unsaved sermons',
  run: async () => (await import('./open/unsavedCopies')).recoverUnsavedSermons(),
});
