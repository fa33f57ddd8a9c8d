/*
 * Covers choosing files through the browser's input and through the phone's plugin, and clearing
 * the copies made for sharing. Text picked on the phone can arrive as the plugin's answer or as
 * the text the phone kept, and the tests fix which one counts. Without a fake phone shell the same
 * calls take the browser's way or answer null.
 */
import { expect, test, vi } from 'vitest';
import { fakePhoneShell } from '../testing';
import { pickLocalFiles, pickPortableModuleFiles, pickTextFile } from './pickFiles';
import { clearMobileShareCache } from './shareFiles';

/** Answers the page's file dialog. */
function choose(files: File[] | null) {
  // Serves one click only, so each pick needs its own `choose` before it.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (this: HTMLInputElement) {
    // An own property hides the input's built-in `files`, which a script cannot fill with a plain
    // array.
    if (files) Object.defineProperty(this, 'files', { value: files });
    this.dispatchEvent(new Event(files ? 'change' : 'cancel'));
  });
}

test('gives the chosen files of the browser, and none when the dialog is dismissed', async () => {
  const file = new File(['text'], 'a.txt');
  choose([file]);
  expect(await pickLocalFiles('.txt', true)).toEqual([file]);
  choose([file]);
  expect(await pickTextFile()).toBe('text');
  choose(null);
  expect(await pickTextFile()).toBeNull();
  // The input is put into the page for the dialog and must be gone after a choice as well as after
  // a dismissal.
  expect(document.querySelector('input')).toBeNull();
});

// An empty text is still an answer and wins over the kept one; a cancellation wins even over an
// old kept text. Only a missing text or a failed call falls back to what the phone kept.
test.each([
  ['the answer', async () => ({ text: '' }), { found: false }, ''],
  ['a cancellation', async () => ({ canceled: true }), { found: true, text: 'old' }, null],
  ['the kept text', async () => ({}), { found: true, text: 'kept' }, 'kept'],
  ['the kept text after a failure', () => Promise.reject(new Error('lost')), { found: true, text: 'kept' }, 'kept'],
])('takes %s of the phone', async (_, pickText, kept, expected) => {
  fakePhoneShell({ plugins: { SaveDownload: { pickText, takeLastPickedText: async () => kept } } });
  expect(await pickTextFile()).toBe(expected);
});

test('finds the picked text when the app comes back without an answer', async () => {
  vi.useFakeTimers();
  const remove = vi.fn();
  let onState: (state: { isActive: boolean }) => void = () => {};
  fakePhoneShell({
    plugins: {
      App: {
        addListener: async (_: string, listener: typeof onState) => {
          onState = listener;
          return { remove };
        },
      },
      SaveDownload: {
        // Never settles, so the pick can end only through the return of the app.
        pickText: () => new Promise(() => {}),
        takeLastPickedText: async () => ({ found: true, text: 'kept' }),
      },
    },
  });
  const picking = pickTextFile();
  // Lets the listener be registered first; until then `onState` does nothing and the event would
  // be lost.
  await vi.advanceTimersByTimeAsync(0);
  onState({ isActive: true });
  // Exactly the delay the code waits after the return before it asks for the kept text.
  await vi.advanceTimersByTimeAsync(250);
  expect(await picking).toBe('kept');
  expect(remove).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

test('reads the picked modules of the phone and removes their copies', async () => {
  expect(await pickPortableModuleFiles()).toBeNull();
  const deleted: string[] = [];
  fakePhoneShell({
    convertFileSrc: (uri) => uri.replace('file://', 'data:,'),
    plugins: {
      SaveDownload: {
        pickPortableModules: async () => ({
          files: [
            { name: 'a.kvmodule', cacheName: 'copy-a' },
            { name: 'b.kvmodule', uri: 'content://b' },
          ],
        }),
        // Needed for the second module only: it has an address but no cached copy yet.
        copyPortableModule: async () => ({ cacheName: 'copy-b' }),
      },
      Filesystem: {
        getUri: async ({ path }) => ({ uri: `file://${path}` }),
        deleteFile: async ({ path }) => deleted.push(path),
      },
    },
  });
  const files = (await pickPortableModuleFiles()) ?? [];
  expect(await Promise.all(files.map(async (file) => [file.name, await file.text()]))).toEqual([
    ['a.kvmodule', 'copy-a'],
    ['b.kvmodule', 'copy-b'],
  ]);
  // Copies are deleted whether the phone made them while picking or on request.
  expect(deleted).toEqual(['copy-a', 'copy-b']);
});

test('clearing what was shared fails only when it is still there', async () => {
  await clearMobileShareCache();
  let left = ['other'];
  // Removal fails both times; the listing alone decides whether that matters, and `left` is read
  // anew at each call.
  const rmdir = () => Promise.reject(new Error('no such folder'));
  fakePhoneShell({ plugins: { Filesystem: { rmdir, readdir: async () => ({ files: left }) } } });
  await clearMobileShareCache();
  left = ['halvenmoor-sharing'];
  await expect(clearMobileShareCache()).rejects.toThrow('no such folder');
});
