import { isDesktopSyncPlatform } from '../../places';
import { invokeDesktopCommandQuietly, onAppEvent, withTimeout } from '../../platform';
import { saveEverything } from '../../shell';
import { deviceSync } from '../deviceSync';
import type { AutoBackupRunner } from './autoBackupRunners';

const CLOSE_ARM_POLL_MS = 15_000;
const RUNNER_LOAD_TIMEOUT_MS = 3000;
const CLOSE_BUDGET_MS = 8000;
/** What saving may take of that time. */
const SAVES_MS = 2000;

const logged = (error: unknown) => console.warn('[last backup]', error);

async function loadAutoBackupRunners(): Promise<AutoBackupRunner[]> {
  const { getAutoBackupRunner, getDriveAutoBackupRunner } = await import('./autoBackupRunners');
  const runners: AutoBackupRunner[] = [];
  for (const getRunner of [getAutoBackupRunner, getDriveAutoBackupRunner]) {
    try {
      runners.push(getRunner());
    } catch (error) {
      logged(error);
    }
  }
  return runners;
}

function isArmed(runner: AutoBackupRunner): boolean {
  try {
    return runner.closeArmed();
  } catch {
    return false;
  }
}

/**
 * Publishes what the other devices wait for, then backs up to every place where changes wait. A failure is only logged:
 * nobody is there any more to read it.
 */
async function flushAutoBackupsForClose(budgetMs: number): Promise<void> {
  const deadline = Date.now() + budgetMs;
  try {
    const sync = deviceSync.get();
    if (sync) await withTimeout(sync.leave(), budgetMs).catch(logged);
    const runners = await withTimeout(loadAutoBackupRunners(), RUNNER_LOAD_TIMEOUT_MS);
    for (const runner of runners.filter(isArmed)) {
      await withTimeout(runner.flushForClose(deadline), Math.max(0, deadline - Date.now())).catch(logged);
    }
  } catch (error) {
    logged(error);
  }
}

const setArmed = (armed: boolean) => invokeDesktopCommandQuietly('set_close_backup_armed', { armed });

/** The last backup when the user leaves by the app's own exit. */
export async function runCloseBackupAtExit(): Promise<void> {
  if (!isDesktopSyncPlatform()) return;
  await flushAutoBackupsForClose(CLOSE_BUDGET_MS);
  await setArmed(false);
}

/** Saves, makes the last backup unless the user skips it, and lets the window close. */
async function finishClose(skipped: Promise<void>): Promise<void> {
  await saveEverything(SAVES_MS).catch(logged);
  await Promise.race([flushAutoBackupsForClose(CLOSE_BUDGET_MS - SAVES_MS), skipped]);
  await invokeDesktopCommandQuietly('finish_close_backup');
}

/**
 * Lets the window wait when it closes while changes wait for a backup. `onClosing` hears of it once, with the way to
 * skip the backup.
 */
export function watchClose(onClosing: (skipBackup: () => void) => void): () => void {
  if (!isDesktopSyncPlatform()) return () => {};
  const stops: (() => void)[] = [];
  let stopped = false;
  let armed = false;
  void setArmed(false);

  async function keepArmed() {
    const runners = await loadAutoBackupRunners();
    if (stopped) return;
    const check = () => {
      const waiting = runners.some(isArmed) || deviceSync.get()?.closeArmed() === true;
      if (waiting === armed) return;
      armed = waiting;
      void setArmed(armed);
    };
    const timer = setInterval(check, CLOSE_ARM_POLL_MS);
    // After the sync has heard of the change, too.
    const onChange = onAppEvent('halvenmoor-local-data-changed', () => setTimeout(check));
    stops.push(() => clearInterval(timer), onChange, ...runners.map((runner) => runner.subscribe(check)));
    check();
  }
  keepArmed().catch(logged);

  const onRequest = () => {
    let skipBackup = () => {};
    const skipped = new Promise<void>((resolve) => {
      skipBackup = resolve;
    });
    onClosing(skipBackup);
    void finishClose(skipped);
  };
  window.addEventListener('halvenmoor:close-requested', onRequest, { once: true });

  return () => {
    stopped = true;
    window.removeEventListener('halvenmoor:close-requested', onRequest);
    for (const stop of stops) stop();
    void setArmed(false);
  };
}
