import { expect, test } from 'vitest';
import { fakePhoneShell } from '../testing';
import { saveHtmlAsPdf } from './printToPdf';

const isWaitNoticeShown = () => document.getElementById('export-wait-overlay') !== null;

test('prints on the phone with a wait notice that never covers the save dialog', async () => {
  await expect(saveHtmlAsPdf('<p>', 'a.pdf')).rejects.toThrow('앱에서만');
  const notice: boolean[] = [];
  let printed: { cachePath?: string } = { cachePath: '/cache/a.pdf' };
  fakePhoneShell({
    plugins: {
      SaveDownload: {
        renderHtmlPdf: async () => {
          notice.push(isWaitNoticeShown());
          return printed;
        },
        saveBytes: async ({ cachePath }) => {
          notice.push(isWaitNoticeShown());
          return { uri: `content:${cachePath}` };
        },
      },
    },
  });
  expect(await saveHtmlAsPdf('<p>', 'a.pdf')).toEqual({ saved: true, path: 'a.pdf', uri: 'content:/cache/a.pdf' });
  expect(notice).toEqual([true, false]);
  printed = {};
  await expect(saveHtmlAsPdf('<p>', 'a.pdf')).rejects.toThrow('PDF');
  expect(isWaitNoticeShown()).toBe(false);
});
