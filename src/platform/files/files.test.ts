/*
 * Runs the saving functions against fake hosts, phones, pickers and servers, and checks both the
 * result and what reached the other side. A plain save rejects on failure and answers a dismissal
 * with `saved: false`, while an export turns both into an `ok: false` result. The fakes a test
 * installs decide which way a save takes; with none of them it ends in a browser download, which
 * the shared `downloads` list records by name. That list and the page's picker are reset before
 * each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../events';
import { fakeCommandHost, fakeIpcHost, fakePage, fakePhoneShell, fakeServer } from '../testing';
import { bytesFromBase64 } from './base64';
import { sanitizeDownloadName } from './fileNames';
import { saveBlobWithPathPicker, saveExportBlob, saveFile, saveTextExport } from './files';
import { isSaveCanceled } from './saveOutcome';

const downloads: string[] = [];
beforeEach(() => {
  // Emptied in place, because the click mock and the tests hold this same array.
  downloads.length = 0;
  // Must come before the new spy below, which it would otherwise remove again.
  vi.restoreAllMocks();
  // A plain function and not an arrow, since `this` has to be the clicked anchor with its
  // `download` name.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    downloads.push(this.download);
  });
  // `fakePicker` assigns this property directly, so restoring the mocks does not take it away.
  window.showSaveFilePicker = undefined;
});

/**
 * Eight bytes that pass the PDF check; the phone answers below are measured against this size.
 */
const pdf = new Blob(['%PDF-1.7']);
/**
 * The name comes first because it decides between a dismissal and a failure; the message matters
 * only where a test reads it.
 */
const refuse = (name: string, message = '') => Promise.reject(new DOMException(message, name));
const canceled = { saved: false, canceled: true };

/**
 * With the default `write` the save succeeds under the name `chosen.pdf`, whatever name was
 * suggested.
 */
function fakePicker(write: () => Promise<void> = async () => {}) {
  const abort = vi.fn(async () => {});
  const file = { name: 'chosen.pdf', createWritable: async () => ({ write, close: async () => {}, abort }) };
  window.showSaveFilePicker = vi.fn(async () => file);
  return { pick: window.showSaveFilePicker, abort };
}

test('refuses an empty or damaged document before any dialog opens', async () => {
  const { calls } = fakeCommandHost();
  await expect(saveBlobWithPathPicker(new Blob([]), 'a.pdf')).rejects.toThrow('비어');
  // Three bytes fall short of the `%PDF` start, and the extension in capitals shows that the check
  // ignores case.
  await expect(saveBlobWithPathPicker(new Blob(['%PD']), 'a.PDF')).rejects.toThrow('PDF');
  await expect(saveBlobWithPathPicker(new Blob(['text']), 'a.docx')).rejects.toThrow('Word');
  expect(calls).toEqual([]);
});

test('a large file reaches the desktop host with the same bytes', async () => {
  // 4,000,001 bytes leave two over after the last group of three, so the Base64 text also has to
  // end in correct padding.
  const bytes = new Uint8Array(4_000_001).map((_, i) => (i * 31) >> 3);
  let received = new Uint8Array();
  fakeCommandHost({
    // The size is above the limit for handing over raw bytes, yet this fake reads `base64Data`:
    // without a host that takes bytes, the Base64 way must carry large files too.
    save_export_file: ({ base64Data }: { base64Data: string }) => {
      received = bytesFromBase64(base64Data);
      return '/home/user/large.bin';
    },
  });
  expect(await saveBlobWithPathPicker(new Blob([bytes]), 'large.bin')).toEqual({
    saved: true,
    path: '/home/user/large.bin',
  });
  expect(Buffer.compare(received, bytes)).toBe(0);
});

test('the user hears where the host put a file, and nothing of one that they did not save', async () => {
  const told: unknown[] = [];
  const stop = onAppEvent('halvenmoor-notify', ({ message }) => told.push(message));
  // An empty path is the host's sign for a closed dialog, so no notice may follow.
  fakeCommandHost({ save_export_file: () => '' });
  await saveFile(pdf, 'a.pdf');
  expect(told).toEqual([]);
  fakeCommandHost({ save_export_file: () => '/home/user/a.pdf' });
  await saveFile(pdf, 'a.pdf');
  stop();
  expect(told).toEqual(['저장했습니다: /home/user/a.pdf']);
});

test('where the browser asks nobody, the user hears which folder has the file', async () => {
  const told: unknown[] = [];
  const stop = onAppEvent('halvenmoor-notify', ({ message }) => told.push(message));
  // Without a picker the anchor download runs and its callback switches the notice to the folder
  // wording; with one, the notice names the file the user chose.
  await saveFile(pdf, 'a.pdf');
  fakePicker();
  await saveFile(pdf, 'a.pdf');
  stop();
  expect(told).toEqual(['다운로드 폴더에 저장했습니다: a.pdf', '저장했습니다: chosen.pdf']);
});

test('a dialog closed without saving is no error; a failed write is one', async () => {
  fakeCommandHost({ save_export_file: () => '' });
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf')).toEqual(canceled);
  // The file name itself contains the Korean word for cancelling. An error that merely quotes the
  // name must still count as a failure, or the user would never learn that nothing was written.
  fakeCommandHost({ save_export_file: () => Promise.reject(new Error('no space for 수련회 취소 안내.pdf')) });
  await expect(saveBlobWithPathPicker(pdf, '수련회 취소 안내.pdf')).rejects.toThrow('no space');
  expect(isSaveCanceled(new Error('User cancelled the picker'))).toBe(true);
});

test('saves through the picker of the page, and downloads when the click is too long ago', async () => {
  const { pick } = fakePicker();
  // The parameter `;x=1` has to be gone from the type that the picker gets as its `accept` key.
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf', 'application/pdf;x=1')).toEqual({
    saved: true,
    path: 'chosen.pdf',
  });
  expect(pick).toHaveBeenCalledWith({
    suggestedName: 'a.pdf',
    types: [{ description: 'a.pdf', accept: { 'application/pdf': ['.pdf'] } }],
  });
  window.showSaveFilePicker = () => refuse('AbortError');
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf')).toEqual(canceled);
  expect(downloads).toEqual([]);
  // A refusal for security is not the user's decision, so the file is downloaded, whereas the
  // `AbortError` above ends the save with no download.
  window.showSaveFilePicker = () => refuse('SecurityError');
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf')).toEqual({ saved: true, path: 'a.pdf' });
  expect(downloads).toEqual(['a.pdf']);
});

test('a write that fails half-way is told and leaves no torn file', async () => {
  // The same `AbortError` means a failure once it comes from writing, because the user has already
  // chosen a place by then.
  const { abort } = fakePicker(() => refuse('AbortError', 'disk full'));
  await expect(saveBlobWithPathPicker(pdf, 'a.pdf')).rejects.toThrow('disk full');
  expect(abort).toHaveBeenCalledOnce();
  expect(downloads).toEqual([]);
});

/**
 * Only `share` decides the outcome; the file system fakes just let the file get as far as the
 * share sheet.
 */
const shareSheet = (share: () => Promise<unknown>) => ({
  Filesystem: { writeFile: async () => ({}), getUri: async () => ({ uri: 'file:///cache/a.pdf' }) },
  Share: { share },
});

// The blob has 8 bytes: an answer of 8 passes, 9 is rejected for its size, and 0 does not count
// against a file with a path. An answer with neither address nor path is rejected. Where only a
// `uri` comes back, the suggested name serves as the path.
test.each([
  [
    { uri: 'content://1', size: 8 },
    { saved: true, path: 'a.pdf', uri: 'content://1' },
  ],
  [
    { path: 'Download/a.pdf', size: 0 },
    { saved: true, path: 'Download/a.pdf' },
  ],
  [{ uri: 'content://1', size: 9 }, '크기'],
  [{}, '경로'],
])('on the phone, the answer %o counts as saved only when the file is there', async (answer, expected) => {
  fakePhoneShell({ plugins: { SaveDownload: { saveBytes: async () => answer } } });
  const saving = saveBlobWithPathPicker(pdf, 'a.pdf');
  // A string in the table is a piece of the expected error message, not a result.
  if (typeof expected === 'string') await expect(saving).rejects.toThrow(expected);
  else expect(await saving).toEqual(expected);
});

test('a text and a picture reach the phone as what they are', async () => {
  const given: unknown[] = [];
  const saveBytes = async ({ mimeType, byteLength }: { mimeType: string; byteLength: number }) => {
    given.push([mimeType, byteLength]);
    return { uri: 'content://1', size: byteLength };
  };
  fakePhoneShell({ plugins: { SaveDownload: { saveBytes } } });
  await saveFile('은혜', 'a.txt');
  await saveFile(new Blob(['x'], { type: 'image/png' }), 'a.png');
  // Two Korean syllables take three bytes each in UTF-8, hence 6. The type of `a.txt` comes from
  // its extension; `.png` is not in that table, so the blob's own type is kept.
  expect(given).toEqual([
    ['text/plain', 6],
    ['image/png', 1],
  ]);
});

test('a phone that cannot save shares the file, and a dismissed share sheet saved nothing', async () => {
  // `SaveDownload` is there but has no `saveBytes`, which sends the plain save to the share sheet;
  // an export on the phone goes there directly.
  fakePhoneShell({ plugins: { SaveDownload: {}, ...shareSheet(async () => ({})) } });
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf')).toEqual({ saved: true, path: 'a.pdf' });
  expect(await saveExportBlob(pdf, 'a.pdf')).toEqual({ ok: true, filePath: 'a.pdf', method: 'share' });

  fakePhoneShell({ plugins: { SaveDownload: {}, ...shareSheet(() => Promise.reject(new Error('Share canceled'))) } });
  expect(await saveBlobWithPathPicker(pdf, 'a.pdf')).toEqual(canceled);
  expect(await saveExportBlob(pdf, 'a.pdf')).toEqual({ ok: false, canceled: true });

  // Any other refusal by the share sheet is a real error: the plain save rejects, the export
  // reports it in its result.
  fakePhoneShell({ plugins: { SaveDownload: {}, ...shareSheet(() => Promise.reject(new Error('no app'))) } });
  await expect(saveBlobWithPathPicker(pdf, 'a.pdf')).rejects.toThrow('no app');
  expect(await saveExportBlob(pdf, 'a.pdf')).toEqual({ ok: false, error: 'no app' });
});

// The ways are added from the last resort to the first, so each new one has to win over those
// already in place.
test('exports go through the first way that answers', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const save = () => saveExportBlob(new Blob(['x']), 'take');
  expect(await save()).toEqual({ ok: true, filePath: 'take.wav', method: 'download' });
  fakePicker();
  expect(await save()).toEqual({ ok: true, filePath: 'chosen.pdf', method: 'picker' });
  fakePage({ url: 'http://127.0.0.1:50011/' });
  // A server without the save route gives no usable answer, and the export moves on to the picker.
  fakeServer({});
  expect(await save()).toMatchObject({ method: 'picker' });
  const { requests } = fakeServer({ '/__kv/save-blob': () => ({ ok: true, filePath: '/home/take.wav' }) });
  expect(await save()).toEqual({ ok: true, filePath: '/home/take.wav', method: 'host' });
  // The single byte of `x` is `eA==` in Base64, and the name already carries the default `.wav`.
  expect(requests[0]?.body).toEqual({ suggestedName: 'take.wav', base64: 'eA==' });
  // A cancellation or an error from this host is final, although the server and the picker would
  // both still answer.
  fakeIpcHost({ bridge: { exportBlob: async () => ({ canceled: true }) } });
  expect(await save()).toEqual({ ok: false, canceled: true });
  fakeIpcHost({ bridge: { exportBlob: async () => ({ error: 'disk full' }) } });
  expect(await save()).toEqual({ ok: false, error: 'disk full' });
});

test('exports a text under a name with an extension', async () => {
  // Text of white space alone is trimmed to nothing and stops before any download, so only the two
  // later names are recorded.
  expect(await saveTextExport('  \n', 'notes')).toEqual({ ok: false, error: 'empty' });
  await saveTextExport('text', 'notes');
  await saveTextExport('text', 'notes.md');
  expect(downloads).toEqual(['notes.txt', 'notes.md']);
});

// In the first name the outer spaces become underscores that are then cut off, `: ` shrinks to one
// underscore, and the `?` before the dot leaves another.
test.each([
  [' My: file?.wav ', 'My_file_.wav'],
  ['주일 설교/1부', '주일_설교_1부'],
  ['', 'audio'],
  ['a'.repeat(100), 'a'.repeat(80)],
])('makes a file name of "%s"', (name, expected) => expect(sanitizeDownloadName(name)).toBe(expected));
