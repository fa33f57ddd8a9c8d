import { expect, onTestFinished, test } from 'vitest';
import { useLastingNotices } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { restoreAtStart } from '../restore/restoreAtStart';
import { restoreOutcome } from '../restore/waitingRestore';
import { runAutoBackups } from './autoBackupHost';
import { getAutoBackupRunner } from './autoBackupRunners';

test('nothing says any longer that backups are off once they are on', async () => {
  fakeCommandHost();
  restoreOutcome.set('unguarded');
  await restoreAtStart();
  onTestFinished(runAutoBackups());
  expect(Object.values(useLastingNotices.getState())).toHaveLength(1);
  getAutoBackupRunner().saveConfig({ enabled: true });
  expect(Object.values(useLastingNotices.getState())).toEqual([]);
  expect(restoreOutcome.get()).toBe('');
});
