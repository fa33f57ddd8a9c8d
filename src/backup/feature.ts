import { localAnswer, registerPostLoginHandler } from '../api';
import { moments } from '../platform';
import { features } from '../shell';

features.add({ kind: 'companion', id: 'backup', place: 'background', load: () => import('./BackupHelpers') });

localAnswer.backup.fill(() => import('./localAnswers'));

registerPostLoginHandler(async (info) => (await import('./vault/vaultService')).handlePostLogin(info));

moments.add(
  {
    moment: 'before-first-screen',
    name: 'restore',
    run: async () => (await import('./restore/restoreAtStart')).restoreAtStart(),
  },
  {
    moment: 'saved-for-exit',
    name: 'last backup',
    run: async () => (await import('./auto/closeBackup')).runCloseBackupAtExit(),
  },
);
