import { moments } from '../src/platform';

function signal() {
  let give = () => {};
  const given = new Promise<void>((resolve) => {
    give = resolve;
  });
  return { give, given };
}

/** A task that lasts until the test ends it. */
function longTask() {
  const begin = signal();
  const end = signal();
  const run = () => {
    begin.give();
    return end.given;
  };
  return { begun: begin.given, end: end.give, run };
}

const work = { save: longTask(), backup: longTask() };
declare global {
  interface Window {
    /** What the user's work still needs before the app may go. */
    unfinishedWork?: typeof work;
  }
}
window.unfinishedWork = work;

moments.add({ moment: 'before-exit', name: 'sermon', run: work.save.run });

const runner = (armed: boolean) => ({
  closeArmed: () => armed,
  subscribe: () => () => {},
  flushForClose: work.backup.run,
  getStatus: () => ({}),
  ...Object.fromEntries(['start', 'stop', 'reconnect', 'runDue', 'noteLocalChange'].map((name) => [name, () => {}])),
});
// The app finds this module in the place of its own automatic backups.
export const getAutoBackupRunner = () => runner(true);
export const getDriveAutoBackupRunner = () => runner(false);
export const subscribeAutoBackupNotices = () => () => {};
export const networkFacts = () => ({});
