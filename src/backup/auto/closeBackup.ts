import { create } from 'zustand';
import { isDesktopSyncPlatform } from '../../places';
import { inBackground, invokeDesktopCommandQuietly, onAppEvent, withTimeout } from '../../platform';
import { saveEverything } from '../../shell';
import { deviceSync } from '../deviceSync';
import type { AutoBackupRunner } from './autoBackupRunners';

const CLOSE_ARM_POLL_MS = 15_000;
/** The place may be out of reach. The next start makes up for what didn't get there. */
const CLOSE_BUDGET_MS = 8000;

const logged = (error: unknown) => console.warn('[last backup]', error);

/** None when they can't be loaded: then nothing holds the window. */
async function loadAutoBackupRunners(): Promise<AutoBackupRunner[]> {
  const module = await import('./autoBackupRunners').catch(logged);
  const runners: AutoBackupRunner[] = [];
  for (const getRunner of module ? [module.getAutoBackupRunner, module.getDriveAutoBackupRunner] : []) {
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

const setArmed = (armed: boolean) => invokeDesktopCommandQuietly('set_close_backup_armed', { armed });

const isWaiting = (runners: readonly AutoBackupRunner[]): boolean =>
  runners.some(isArmed) || deviceSync.get()?.closeArmed() === true;

/** How the user ends the wait for the last backup; null while there is none. */
export const useLastBackup = create<{ skip: (() => void) | null }>()(() => ({ skip: null }));

const untilSkipped = () => new Promise<void>((skip) => useLastBackup.setState({ skip }));

/**
 * Publishes what the other devices wait for, then backs up to every place where changes wait. A failure is only logged:
 * nobody is there any more to read it.
 */
async function makeLastBackup(runners: readonly AutoBackupRunner[], deadline: number): Promise<void> {
  const sync = deviceSync.get();
  if (sync) await withTimeout(sync.leave(), deadline - Date.now()).catch(logged);
  for (const runner of runners.filter(isArmed)) await runner.flushForClose(deadline).catch(logged);
}

/** The last backup when the user leaves by the app's own exit. */
export async function runCloseBackupAtExit(): Promise<void> {
  if (!isDesktopSyncPlatform()) return;
  const deadline = Date.now() + CLOSE_BUDGET_MS;
  const runners = await loadAutoBackupRunners();
  const skipped = isWaiting(runners) && untilSkipped();
  const backup = makeLastBackup(runners, deadline);
  await (skipped ? Promise.race([backup, skipped]) : backup);
  useLastBackup.setState({ skip: null });
  await setArmed(false);
}

/** Saves, makes the last backup unless the user skips it, and lets the window close. */
async function finishClose(): Promise<void> {
  if (useLastBackup.getState().skip) return;
  const skipped = untilSkipped();
  const deadline = Date.now() + CLOSE_BUDGET_MS;
  await saveEverything().catch(logged);
  await Promise.race([loadAutoBackupRunners().then((runners) => makeLastBackup(runners, deadline)), skipped]);
  await invokeDesktopCommandQuietly('finish_close_backup');
  // The user may have been asked about something else, and stays.
  useLastBackup.setState({ skip: null });
}

/** Lets the window wait when it closes while changes wait for a backup. */
export function watchClose(): () => void {
  if (!isDesktopSyncPlatform()) return () => {};
  const stops: (() => void)[] = [];
  let stopped = false;
  let armed = false;
  void setArmed(false);

  async function keepArmed() {
    const runners = await loadAutoBackupRunners();
    if (stopped) return;
    const check = () => {
      if (isWaiting(runners) === armed) return;
      armed = !armed;
      void setArmed(armed);
    };
    const timer = setInterval(check, CLOSE_ARM_POLL_MS);
    // After the sync has heard of the change, too.
    const onChange = onAppEvent('halvenmoor-local-data-changed', () => setTimeout(check));
    stops.push(() => clearInterval(timer), onChange, ...runners.map((runner) => runner.subscribe(check)));
    check();
  }
  keepArmed().catch(logged);

  const onRequest = () => inBackground('closing', finishClose);
  window.addEventListener('halvenmoor:close-requested', onRequest);

  return () => {
    stopped = true;
    window.removeEventListener('halvenmoor:close-requested', onRequest);
    for (const stop of stops) stop();
    void setArmed(false);
  };
}
