import { create } from 'zustand';
import { clearVellicordSession } from '../../api';
import {
  announce,
  clearMobileShareCache,
  completeWorkCopy,
  errorMessage,
  getAppLocale,
  getCommandHostInvoke,
  getCommonTexts,
  getIpcRenderer,
  hasErrorCode,
  isPhoneShellApp,
  isServedByDesktopHost,
  moments,
  phonePlatform,
  pickLocaleText,
  requirePhonePlugin,
  runMoment,
  wait,
  withTimeout,
} from '../../platform';
import { navigationBlocked } from '../navigation/navigation';

/** A save that takes longer is given up, so that the user isn't left with a window that never closes. */
const SAVE_TIMEOUT_MS = 30_000;
/** The saves don't wait for a recogniser that doesn't answer. */
const INPUT_END_MS = 1000;

interface Exit {
  /** "left": everything is closed, but the browser keeps the window. */
  phase: 'hidden' | 'confirm' | 'closing' | 'left';
  /** True only once every pending change was written. */
  saved: boolean;
  error: string;
}

const hidden: Exit = { phase: 'hidden', saved: false, error: '' };
export const useExit = create<Exit>()(() => hidden);
const { getState, setState } = useExit;

/** Saves what is pending, everywhere at once; rejects with the first failure after all have settled. */
export async function runBeforeExitHooks(when: 'save-now' | 'before-exit'): Promise<void> {
  const saves = moments.all().filter(({ moment }) => moment === when);
  const results = await Promise.allSettled(saves.map(async (save) => save.run()));
  const failed = results.find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
}

/**
 * Keeps a save in view that must be done before the app goes away. `saveNow` is for a user who goes on, where `save` would
 * end a recording or close a field.
 */
export const registerBeforeExitHook = (save: () => Promise<unknown>, saveNow = save): (() => void) =>
  moments.add({ moment: 'before-exit', name: 'save', run: save }, { moment: 'save-now', name: 'save', run: saveNow });

/** Ends what still adds to the user's work, then saves it. Rejects when a save failed or took too long. */
export async function saveEverything(timeoutMs = SAVE_TIMEOUT_MS): Promise<void> {
  await Promise.race([runMoment('before-save'), wait(INPUT_END_MS)]);
  await withTimeout(runBeforeExitHooks('before-exit'), timeoutMs);
}

const LAST_VIEW_KEYS = ['book', 'passage', 'explore_query', 'ency_term', 'dict_term', 'curious_topic'];

const ignoringFailure = async (task: () => unknown): Promise<void> => {
  try {
    await task();
  } catch {
    // The exit goes on without it.
  }
};

async function tellDesktopHost(): Promise<void> {
  if (!isServedByDesktopHost()) return;
  try {
    navigator.sendBeacon('/__kv/exit', '');
    return;
  } catch {
    // Older web views have no beacon.
  }
  for (const pause of [120, 240, 0]) {
    try {
      await fetch('/__kv/exit', { method: 'POST', keepalive: true, cache: 'no-store' });
      return;
    } catch {
      if (pause) await wait(pause);
    }
  }
}

/** Stops all work and closes the databases. `strict` rejects when something could not be written. */
export async function runExitCleanup(strict = false): Promise<void> {
  const write = strict ? async (task: () => unknown) => void (await task()) : ignoringFailure;
  announce('halvenmoor:app-exiting');
  await runMoment('exit');
  await ignoringFailure(() => globalThis.speechSynthesis?.cancel());
  for (const key of LAST_VIEW_KEYS) await ignoringFailure(() => localStorage.removeItem(`olvex_last_${key}`));

  // Loaded with the first screen that needs it, not with the frame.
  const storage = await import('../start/openStores');
  await write(storage.flushBrowserSqlite);
  await ignoringFailure(() => sessionStorage.clear());
  if (!isPhoneShellApp()) {
    await ignoringFailure(async () => {
      for (const name of await caches.keys()) await caches.delete(name);
    });
  }
  await ignoringFailure(storage.closeBrowserSqlite);
  await write(storage.closeMobileDomainDatabases);
  // The browser has it all, and the next start sends what the copy still lacks.
  await ignoringFailure(() => withTimeout(completeWorkCopy(), SAVE_TIMEOUT_MS));
  if (!isPhoneShellApp()) await tellDesktopHost();
}

export function openExitDialog(press?: { detail: number }): void {
  // The second half of a double click was meant for what lay above the button, such as "Exit text only".
  if (getState().phase === 'closing' || Number(press?.detail) > 1 || navigationBlocked()) return;
  setState({ ...hidden, phase: 'confirm' });
}

export function cancelExit(): void {
  // What the clean-up stopped comes back only with a fresh page.
  if (getState().phase === 'left') location.reload();
  else setState(hidden);
}

async function leavePhone(): Promise<void> {
  await clearMobileShareCache();
  if (phonePlatform() === 'ios') location.replace(`./mobile-session-ended.html?lang=${getAppLocale()}`);
  else await requirePhonePlugin('App').exitApp();
}

/** Ends the app in the way of its host; false when the browser decides whether the window closes. */
async function endApp(): Promise<boolean> {
  const invoke = getCommandHostInvoke();
  const renderer = getIpcRenderer();
  if (isPhoneShellApp()) await leavePhone();
  else if (invoke) await invoke('exit_after_cleanup');
  else if (renderer) await renderer.invoke('exit-app');
  else return false;
  return true;
}

function failureText(error: unknown): string {
  const text = isPhoneShellApp()
    ? getCommonTexts().mobileExitFailed
    : pickLocaleText('저장 또는 종료에 실패했습니다. 다시 시도해 주세요.', 'Could not save or exit. Please try again.');
  const reason = hasErrorCode(error, 'TIMEOUT')
    ? pickLocaleText('저장이 30초 안에 끝나지 않았습니다.', 'Saving took longer than 30 seconds.')
    : errorMessage(error);
  return `${text} ${reason}`.trim();
}

export async function confirmExit(): Promise<void> {
  const { phase } = getState();
  if (phase === 'left') window.close();
  if (phase !== 'confirm' || navigationBlocked()) return;
  setState({ phase: 'closing', error: '', saved: false });
  try {
    await saveEverything();
    setState({ saved: true });
    await runMoment('saved-for-exit');
    // A phone keeps the page alive after the exit, and with it the sign-in.
    if (isPhoneShellApp()) clearVellicordSession();
    await runExitCleanup(true);
    if (await endApp()) return;
    window.close();
    const error = pickLocaleText(
      '저장을 마쳤습니다. 브라우저 탭을 직접 닫아 주세요.',
      'Saved. Please close this browser tab.',
    );
    setState({ phase: 'left', error });
  } catch (error) {
    console.error('Could not complete shutdown', error);
    setState({ phase: 'confirm', saved: false, error: failureText(error) });
  }
}

/** The desktop host ends the app by itself: what can still be saved is saved, and nothing holds it up. */
export async function prepareExit(): Promise<void> {
  try {
    await saveEverything();
  } catch (error) {
    console.warn('Could not save everything before the exit', error);
  }
  await runExitCleanup();
}
