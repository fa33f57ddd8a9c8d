import { moments } from '../platform';
import { features } from '../shell';

features.add({ kind: 'screen', views: ['bible-import'], load: () => import('./ImportScreen') });

moments.add({
  moment: 'stores-open',
  name: 'interrupted imports',
  async run() {
    const { pendingImportKeys } = await import('./pipeline/pendingImports');
    if ((await pendingImportKeys()).length) await (await import('./pipeline/staging')).settleInterruptedImports();
  },
});
