import { Languages } from 'lucide-react';
import { localAnswer } from '../api';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['original'],
  load: () => import('./screen/OriginalLanguagePanel'),
  menu: [
    {
      id: 'original',
      section: 'research',
      order: 80,
      label: { ko: '원어 & 주석', en: 'Original & commentary' },
      description: { ko: '히브리어·헬라어 원문', en: 'Hebrew and Greek original text' },
      icon: Languages,
      keywords: ['원어', '주석', '헬라어', '히브리어', 'original', 'greek', 'hebrew'],
      classic: {
        hint: {
          ko: '히브리어·헬라어 원문과 주석을 함께 봅니다.',
          en: 'Read the Hebrew and Greek text with commentaries.',
        },
      },
      phone: { page: 'research', at: 3, label: { ko: '원어', en: 'Original' } },
    },
  ],
});
localAnswer.originalWords.fill(() => import('./originalWords'));
