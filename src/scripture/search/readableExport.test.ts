import { expect, test } from 'vitest';
import { fakeIpcHost } from '../../platform/testing';
import {
  formatReferenceLibraryExportText,
  formatVoiceDocumentExportText,
  referenceLibraryTxtFilename,
  resolveReferenceLibraryExportBody,
  saveTextAsTxt,
  voiceDocumentTxtFilename,
} from './readableExport';

test('an export names its source in the language of the app', () => {
  const found = {
    kind: 'dictionary',
    resourceTitle: ' ',
    query: '',
    entries: [
      { title: 'Aaron', body: 'The brother of Moses.', scriptureRefs: ['Exod 4:14', 'Exod 6:20'] },
      { title: '', body: '(1) One (2) Two' },
    ],
  } as const;
  expect(formatReferenceLibraryExportText(found)).toBe(
    'Halvenmoor - Dictionary / 사전\nResource / 자료: Untitled\nQuery / 검색어: All\n\n' +
      '== Aaron ==\nScripture / 성경: Exod 4:14, Exod 6:20\nThe brother of Moses.\n\n== Untitled ==\n(1) One\n\n(2) Two\n',
  );
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(formatReferenceLibraryExportText(found)).toMatch(/^Halvenmoor - Dictionary\nResource: Untitled\nQuery: All\n/);
  expect(formatVoiceDocumentExportText({ title: 'Note', body: 'Pray.' })).toBe(
    'Halvenmoor - Voice document\nTitle: Note\n\nPray.\n',
  );
  expect(formatReferenceLibraryExportText({ ...found, entries: [] })).toBe('');
  expect(formatVoiceDocumentExportText({ title: 'Note', body: ' ' })).toBe('');
});

test('files are named after what they hold', () => {
  expect(referenceLibraryTxtFilename('topical', 'Nave: Topics', '')).toBe('topical-Nave_Topics-All.txt');
  expect(voiceDocumentTxtFilename(' ', 2)).toBe('voice-doc-voice-document-2.txt');
});

test('a save that fails is never taken for a saved file', async () => {
  let reply: object = { canceled: true };
  fakeIpcHost({ bridge: { exportBlob: async () => reply } });
  await expect(saveTextAsTxt('text', 'a.txt')).resolves.toBeUndefined();
  reply = { error: 'disk full' };
  await expect(saveTextAsTxt('text', 'a.txt')).rejects.toThrow('disk full');
  await expect(saveTextAsTxt(' ', 'a.txt')).rejects.toThrow('empty');
});

test('the export holds the translation that the browser shows', () => {
  const body = 'The love of God is great and endures for ever.';
  expect(resolveReferenceLibraryExportBody(body, 'entry')).toBe('The love of God is great and endures for ever.');
  document.body.innerHTML =
    '<div data-read-aloud-playback-key="entry">하나님의 사랑은 크고 영원히 이어집니다. 모든 사람에게.</div>';
  expect(resolveReferenceLibraryExportBody(body, 'entry')).toBe(
    '하나님의 사랑은 크고 영원히 이어집니다. 모든 사람에게.',
  );
});
