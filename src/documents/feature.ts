import { BookMarked } from 'lucide-react';
import { isBooksFeatureEnabled, moments, scheduleDeferredStartup } from '../platform';
import { features } from '../shell';

moments.add({
  moment: 'stores-filled',
  name: 'encyclopedias of the library',
  run: () =>
    scheduleDeferredStartup(async () =>
      (await import('./encyclopedia/registration/atStart')).listLibraryEncyclopedias(),
    ),
});

if (isBooksFeatureEnabled()) {
  features.add({
    kind: 'screen',
    views: ['books'],
    load: () => import('./books/BookScreen'),
    menu: [
      {
        id: 'books',
        section: 'research',
        order: 115,
        label: { ko: '책', en: 'Books' },
        description: { ko: '책 파일 찾기·요약', en: 'Find and summarize book files' },
        icon: BookMarked,
        keywords: ['도서', 'pdf'],
        unlisted: true,
        classic: { label: { ko: '도서', en: 'Books' } },
        phone: { page: 'materials', at: 7 },
      },
    ],
  });
  features.add({ kind: 'companion', id: 'books', place: 'background', load: () => import('./books/VaultListener') });
}
