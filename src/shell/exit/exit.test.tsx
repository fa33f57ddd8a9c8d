/*
 * Drives the real exit store and dialog through the question, the saves, the clean-up and the end,
 * with storage and the session replaced by mocks. Steps push a word to `done` as they run, so its
 * order is the order of the exit. The store and the list of moments outlive a test, which is why
 * registrations go through `stops` and the phase is set back afterwards.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clearVellicordSession } from '../../api';
import { moments } from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { flushBrowserSqlite } from '../../storage';
import { listenToApp } from '../navigation/shellEvents';
import { ExitDialog } from './ExitDialog';
import { cancelExit, openExitDialog, prepareExit, registerBeforeExitHook, useExit } from './exit';

// Vitest lifts this above the imports. The flush is a `vi.fn` because one test makes it fail; the
// two closers only have to succeed.
vi.mock('../../storage', () => ({
  flushBrowserSqlite: vi.fn(async () => {}),
  closeBrowserSqlite: async () => {},
  closeMobileDomainDatabases: async () => {},
}));

vi.mock('../../api', () => ({ clearVellicordSession: vi.fn() }));

const stops: (() => void)[] = [];
const done: string[] = [];
beforeEach(() => {
  done.length = 0;
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(window, 'close').mockImplementation(() => {});
  // These two mark both ends of an exit: "before-save" comes ahead of the hooks' saves, "exit"
  // behind them.
  stops.push(
    moments.add({ moment: 'before-save', name: 'dictation', run: () => done.push('dictation ended') }),
    moments.add({ moment: 'exit', name: 'work', run: () => done.push('work stopped') }),
  );
});
afterEach(() => {
  // `splice(0)` empties the list while handing over its entries, so no later test calls the same
  // stop again.
  for (const stop of stops.splice(0)) stop();
  useExit.setState({ phase: 'hidden', saved: false, error: '' });
  vi.restoreAllMocks();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * `queryByText` gives null instead of throwing, so a test can also assert that the text is absent.
 * Either language matches.
 */
const saved = () => screen.queryByText(/데이터 저장 완료|All data secured/);
const failed = () => screen.queryByText(/저장 또는 종료에 실패했습니다|Could not save or exit/);

/**
 * Resolves once the click is sent, not once the exit is over. `confirmExit` runs on by itself, so
 * callers wait for what it changes.
 */
function leave() {
  render(<ExitDialog />, { wrapper: I18nProvider });
  openExitDialog();
  return screen.findByRole('button', { name: /^(종료|Exit)$/ }).then((button) => fireEvent.click(button));
}

test.each([
  { key: 's' },
  // With Korean input on.
  { key: 'ㄴ', code: 'KeyS' },
])('Ctrl+S saves what is pending and ends nothing, and the browser does not offer the page as a file', async (key) => {
  // With one function a hook serves both moments; with two, Ctrl+S takes the second. "recording
  // ended" must therefore stay out of `done`, and so must "dictation ended", as this shortcut
  // skips "before-save".
  stops.push(
    registerBeforeExitHook(async () => done.push('sermon saved')),
    registerBeforeExitHook(
      async () => done.push('recording ended'),
      async () => done.push('note saved'),
    ),
    listenToApp(),
  );
  // `fireEvent` returns false when a handler prevented the default, which is what holds back the
  // browser's own saving. A plain "s" below must return true, or nobody could type it.
  expect(fireEvent.keyDown(document.body, { ...key, ctrlKey: true })).toBe(false);
  await waitFor(() => expect(done).toEqual(['sermon saved', 'note saved']));
  expect(fireEvent.keyDown(document.body, { key: 's' })).toBe(true);
});

test('waits for a slow save, and calls the data saved only then', async () => {
  let finish = () => {};
  const save = new Promise<void>((resolve) => {
    finish = resolve;
  });
  // This save stays pending until the test calls `finish`, which leaves time to look at the dialog
  // halfway.
  stops.push(registerBeforeExitHook(() => save.then(() => done.push('sermon saved'))));
  await leave();
  await waitFor(() => expect(done).toEqual(['dictation ended']));
  // The host asks again meanwhile; the question must not come back.
  openExitDialog();
  expect(useExit.getState().phase).toBe('closing');
  expect(saved()).toBeNull();
  finish();
  // No host is faked here, so `endApp` gives false and the phase ends at "left". The store's
  // `error` is then filled with the request to close the tab, so the check below looks for the
  // failure text instead.
  await waitFor(() => expect(useExit.getState().phase).toBe('left'));
  expect(done).toEqual(['dictation ended', 'sermon saved', 'work stopped']);
  expect(saved()).not.toBeNull();
  expect(failed()).toBeNull();
});

test('Escape stays, until the clean-up runs', async () => {
  render(<ExitDialog />, { wrapper: I18nProvider });
  openExitDialog();
  const pressEscape = async () => fireEvent.keyDown(await screen.findByRole('dialog'), { key: 'Escape' });
  await pressEscape();
  expect(useExit.getState().phase).toBe('hidden');
  // The first Escape unmounted the dialog. Setting the phase by hand mounts a new one in "closing"
  // without running a clean-up.
  act(() => useExit.setState({ phase: 'closing' }));
  await pressEscape();
  expect(useExit.getState().phase).toBe('closing');
});

test('the second half of a double click does not ask to quit', () => {
  render(<button type="button" onClick={openExitDialog} />);
  // `detail` is the browser's count of clicks in a row. Calls without an event pass as well:
  // `Number(undefined)` is NaN, and NaN > 1 is false.
  fireEvent.click(screen.getByRole('button'), { detail: 2 });
  expect(useExit.getState().phase).toBe('hidden');
  fireEvent.click(screen.getByRole('button'), { detail: 1 });
  expect(useExit.getState().phase).toBe('confirm');
});

test('says that a save failed, stops nothing, and lets the user stay', async () => {
  stops.push(registerBeforeExitHook(() => Promise.reject(new Error('disk full'))));
  await leave();
  await waitFor(() => expect(failed()?.textContent).toContain('disk full'));
  expect(saved()).toBeNull();
  expect(done).not.toContain('work stopped');
  cancelExit();
  expect(useExit.getState().phase).toBe('hidden');
});

test('stays open when the last write of the database fails', async () => {
  // The hooks succeed here, so `saved` is already true when the strict clean-up reaches the flush.
  // The failure has to take it back to false and keep `endApp` from being reached.
  vi.mocked(flushBrowserSqlite).mockRejectedValueOnce(new Error('disk full'));
  await leave();
  await waitFor(() => expect(failed()).not.toBeNull());
  expect(saved()).toBeNull();
  expect(window.close).not.toHaveBeenCalled();
});

test('a phone is signed out before its app ends', async () => {
  const exitApp = vi.fn(async () => {});
  fakePhoneShell({ plugins: { App: { exitApp } } });
  await leave();
  await waitFor(() => expect(exitApp).toHaveBeenCalled());
  expect(clearVellicordSession).toHaveBeenCalledBefore(exitApp);
});

test('gives a save up that never ends', async () => {
  stops.push(registerBeforeExitHook(() => new Promise(() => {})));
  // Set before the exit starts, so that its timeout runs on the fake clock. `shouldAdvanceTime`
  // lets that clock move with real time too. The 31 seconds cover up to 1 for "before-save" and 30
  // for the saves.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await leave();
  await vi.advanceTimersByTimeAsync(31_000);
  expect(useExit.getState()).toMatchObject({ phase: 'confirm', saved: false });
  expect(useExit.getState().error).toMatch(/30초|30 seconds/);
});

test('saves before it cleans up when the host ends the app, also after a failed save', async () => {
  // The first hook fails and the second must still run, since all saves settle before the failure
  // is reported. `prepareExit` only logs it and cleans up anyway.
  stops.push(
    registerBeforeExitHook(() => Promise.reject(new Error('offline'))),
    registerBeforeExitHook(async () => done.push('sermon saved')),
  );
  await prepareExit();
  expect(done).toEqual(['dictation ended', 'sermon saved', 'work stopped']);
});
