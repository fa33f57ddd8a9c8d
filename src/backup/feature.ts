import { moments } from '../platform';
import { features } from '../shell';

features.add({ kind: 'companion', id: 'backup', place: 'background', load: () => import('./BackupHelpers') });
moments.add({
  moment: 'saved-for-exit',
  name: 'last backup',
  run: async () => (await import('./auto/closeBackup')).runCloseBackupAtExit(),
});
