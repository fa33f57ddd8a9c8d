import { FileInput } from 'lucide-react';
import { moments } from '../platform';
import { features } from '../shell';

features.add({
  kind: 'screen',
  views: ['bible-import'],
  load: () => import('./ImportScreen'),
  menu: [
    {
      id: 'bible-import',
      section: 'materials',
      order: 130,
      label: { ko: '자료 가져오기', en: 'Import resources' },
      description: { ko: '내 파일을 자료로 넣기', en: 'Add your files as materials' },
      icon: FileInput,
      keywords: ['가져오기', '불러오기', '파일', 'import', 'file', 'pdf'],
      rail: 7,
      quiet: { at: 10, group: 'shortcuts' },
      phone: { page: 'materials', at: 3 },
    },
  ],
});

moments.add({
  moment: 'stores-open',
  name: 'interrupted imports',
  async run() {
    const { pendingImportKeys } = await import('./pipeline/pendingImports');
    if ((await pendingImportKeys()).length) await (await import('./pipeline/staging')).settleInterruptedImports();
  },
});
