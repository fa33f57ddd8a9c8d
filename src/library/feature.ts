import { FolderOpen, Image, MessageCircleHeart } from 'lucide-react';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['library'],
  load: () => import('./list/ResourceLibraryPanel'),
  menu: [
    {
      id: 'library',
      section: 'research',
      order: 110,
      label: { ko: '자료 보관함', en: 'Resource library' },
      description: { ko: '모아 둔 자료 찾기', en: 'Find saved materials' },
      icon: FolderOpen,
      keywords: ['자료', '자료실', '보관함', 'library', 'resource'],
      rail: 6,
      quiet: { at: 4, group: 'workspace' },
      phone: { page: 'materials', at: 2 },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['illustrations'],
  load: () => import('./illustrations/IllustrationMaterialFinder'),
  menu: [
    {
      id: 'illustrations',
      section: 'research',
      order: 100,
      label: { ko: '예화', en: 'Illustrations' },
      description: { ko: '설교 예화 찾기', en: 'Find sermon illustrations' },
      icon: MessageCircleHeart,
      keywords: ['예증', 'illustration'],
      phone: { page: 'materials', at: 6, label: { ko: '예화', en: 'Stories' } },
    },
  ],
});
features.add({
  kind: 'screen',
  views: ['image-studio'],
  load: () => import('./images/ImageStudioPanel'),
  menu: [
    {
      id: 'image-studio',
      section: 'planning',
      order: 150,
      label: { ko: '이미지', en: 'Image studio' },
      description: { ko: '설교 그림 만들기', en: 'Make sermon images' },
      icon: Image,
      keywords: ['그림', '사진', 'image', 'picture', 'photo'],
      phone: { page: 'materials', at: 8, label: { ko: '이미지', en: 'Images' } },
    },
  ],
});
