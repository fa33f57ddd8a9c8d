import { BookA, BookOpen } from 'lucide-react';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['bible', 'bible-research'],
  load: () => import('./study/BibleStudy'),
  menu: [
    {
      id: 'bible',
      section: 'research',
      order: 70,
      label: { ko: '말씀 탐구', en: 'Bible study' },
      description: { ko: '성경 읽기와 원어·분석', en: 'Read scripture, original language, analysis' },
      icon: BookOpen,
      keywords: ['성경', '본문', '연구', '본문 연구', '말씀', '검색', '찾기', 'bible', 'study', 'search'],
      rail: 3,
      quiet: { at: 3, group: 'workspace', label: { ko: '성경 연구', en: 'Bible study' } },
      phone: { page: 'research', at: 2, label: { ko: '본문', en: 'Bible' } },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['dictionary'],
  load: () => import('./dictionary/views/BibleDictionary'),
  menu: [
    {
      id: 'dictionary',
      section: 'research',
      order: 90,
      label: { ko: 'AI 사전', en: 'AI dictionary' },
      description: { ko: '낱말 뜻을 AI로 찾기', en: 'Look up word meanings with AI' },
      icon: BookA,
      keywords: ['ai', '사전', '단어', '낱말', 'dictionary', 'word'],
      rail: 5,
      quiet: { at: 9, group: 'shortcuts' },
      classic: { label: { ko: 'AI 사전', en: 'AI Bible dictionary' } },
      phone: { page: 'research', at: 1, classic: { at: 4, label: { ko: 'AI 사전', en: 'Dictionary' } } },
    },
  ],
});
