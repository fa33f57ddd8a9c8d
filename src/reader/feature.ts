import { LibraryBig } from 'lucide-react';
import { installedBible } from '../ai';
import { getAppLocale } from '../platform';
import { textLayer } from '../scripture';
import { features } from '../shell';

textLayer.fill(async () => {
  const [{ loadOverrides }, { applyTextCorrections, hasCorrectionReplaceRules }] = await Promise.all([
    import('./edits/bibleTextOverrideStore'),
    import('../scripture/corrections'),
  ]);
  return { loadOverrides, applyTextCorrections, hasCorrectionReplaceRules };
});

installedBible.fill(async (reference, { signal }) => {
  const { loadPassageTextForAnalysis } = await import('./passage/passageText');
  return loadPassageTextForAnalysis(reference, { signal, language: getAppLocale() });
});

features.add({
  kind: 'screen',
  views: ['bible-versions'],
  load: () => import('./resources/RegisteredResources'),
  menu: [
    {
      id: 'bible-versions',
      section: 'materials',
      order: 120,
      label: { ko: '등록된 자료', en: 'Registered resources' },
      description: { ko: '넣은 성경·주석 관리', en: 'Manage imported Bibles and commentaries' },
      icon: LibraryBig,
      keywords: [
        '성경 버전',
        '역본',
        '번역',
        'translation',
        '버전',
        '설치 자료',
        '띄어쓰기',
        '교정 사전',
        'versions',
        'spacing',
        'correction dictionary',
        'resources',
      ],
      lights: 'bible-import',
      phone: { page: 'materials', at: 4 },
    },
  ],
});
