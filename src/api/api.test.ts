import { expect, onTestFinished, test, vi } from 'vitest';
import { fakeCommandHost, refuseStorageWrites } from '../platform/testing';
import { api } from './api';
import { localAnswer } from './localAnswers';

const bible = {
  versionName: '',
  source: '',
  copyright: '',
  books: {
    요한복음: [3, 4].map((chapter) => ({
      chapter,
      verses: Array.from({ length: 36 }, (_, index) => ({ verse: index + 1, text: ` text ${chapter} ` })),
    })),
  },
};

test('this device keeps what is saved when there is no backend', async () => {
  fakeCommandHost();
  const { id } = (await api.saveRecord({ type: 'study', query: '빛', visual_image: 'AAAA' })).data;
  await api.deleteVisualImage(id);
  expect((await api.getRecordDetails(id)).data).toMatchObject({ query: '빛', visual_image: null });
  await api.deleteRecord(id);
  expect((await api.getLibraryRecordTrash()).data).toHaveLength(1);
  expect((await api.restoreRecord(id)).data).toEqual({ success: true, restored: 1 });

  await api.savePptLogo('logo');
  expect([(await api.getPptLogo()).data, api.pptLogoUrl()]).toEqual([{ ok: true, imageBase64: 'logo' }, 'logo']);
  refuseStorageWrites();
  await expect(api.savePptLogo('larger')).rejects.toThrow('이 기기에 저장할 수 없습니다.');
  await expect(api.saveSettings({ theme: 'dark' })).rejects.toThrow('이 기기에 저장할 수 없습니다.');
});

test('the dictionary gathers nothing for an AI that cannot be asked', async () => {
  const load = vi.fn(async () => ({}) as never);
  onTestFinished(localAnswer.originalWords.fill(load));
  await expect(api.searchDictionary('겨자씨')).rejects.toMatchObject({ code: 'CLOUD_AI_DISABLED' });
  expect(load).not.toHaveBeenCalled();
});

test('a feature is loaded at the first question to it', async () => {
  fakeCommandHost();
  const load = vi.fn(async () => ({ getSermon: async (id: string) => ({ data: { id } }) }) as never);
  const undo = localAnswer.sermons.fill(load);
  expect(load).not.toHaveBeenCalled();
  expect(await api.getSermon('s1')).toEqual({ data: { id: 's1' } });
  undo();
});

test('one trash that can not be emptied keeps no other from it, and is not hidden', async () => {
  fakeCommandHost();
  const { id } = (await api.saveRecord({ type: 'study', query: '빛' })).data;
  await api.deleteRecord(id);
  await expect(api.emptyTrash()).rejects.toThrow('Nothing answers');
  expect((await api.getDeletedRecords()).data).toEqual([]);
});

test('a passage is found in every Bible of this device that has it', async () => {
  fakeCommandHost();
  vi.stubGlobal('fetch', async () => Response.json(bible));
  const { results } = (await api.searchBible('요한복음 3:36-4:1')).data;
  expect(results.length).toBeGreaterThan(1);
  expect(results[0]?.verses).toEqual([
    { num: '3:36', text: 'text 3' },
    { num: '4:1', text: 'text 4' },
  ]);
  expect((await api.searchBible('사랑')).data.results).toEqual([]);
  await expect(api.searchBible('요 3:16', { signal: AbortSignal.abort() })).rejects.toThrow();
  vi.unstubAllGlobals();
});

test('pictures are read from wherever they are', async () => {
  const blob = await api.fetchImageBlob('DATA:image/png;BASE64,AA\nAA');
  expect([blob.type, blob.size]).toEqual(['image/png', 3]);
  const drawing = await api.fetchImageBlob('data:image/svg+xml,%3Csvg/%3E');
  expect([drawing.type, await drawing.text()]).toEqual(['image/svg+xml', '<svg/>']);
  await expect(api.fetchImageBlob('local-dictionary-image://../secret')).rejects.toThrow('경로');
});

test('files become modules on this device, whatever else could do it', async () => {
  await expect(api.importUserBibleModule()).rejects.toMatchObject({ code: 'server-import-disabled' });
});
