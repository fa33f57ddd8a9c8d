import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import { fakePageFiles } from '../testing/fakePageFiles';
import { readDictionaryImageFile } from './localDictionaryImageStore';
import * as store from './mobileResearchRecordStore';

const JPEG = `/9j/${'A'.repeat(96)}`;

test('saves, trashes, restores and purges records', async () => {
  const changes: string[] = [];
  const stop = onAppEvent('halvenmoor-local-data-changed', ({ name }) => changes.push(name));
  const { id } = (await store.saveRecord({ note: 'kept', tag: undefined })).data;
  const first = (await store.getRecordDetails(id)).data;
  expect(first).toMatchObject({ type: 'study', query: '', content: '', note: 'kept', deleted_at: null });

  await store.deleteRecords([]);
  expect((await store.getRecords()).data).toEqual([]);
  await expect(store.getRecordDetails(id)).rejects.toThrow('연구 자료를 찾을 수 없습니다.');
  expect((await store.restoreRecords([])).data.restored).toBe(0);
  // Saving takes a record out of the trash and keeps what isn't given.
  await store.updateRecord(id, { content: '새 내용', note: undefined });
  expect((await store.getRecords('study')).data).toEqual([
    expect.objectContaining({ id, content: '새 내용', note: 'kept', created_at: first.created_at }),
  ]);

  expect((await store.deleteRecord(id)).data.success).toBe(true);
  expect((await store.deleteRecord(id)).data.success).toBe(false);
  const { id: live } = (await store.saveRecord({ type: 'chat' })).data;
  expect((await store.permanentlyDeleteRecords([live])).data.deleted).toBe(0);
  expect((await store.permanentlyDeleteRecords([])).data.deleted).toBe(1);
  expect((await store.getRecords()).data.map((record) => record.id)).toEqual([live]);
  stop();
  expect(new Set(changes)).toEqual(new Set(['research-records']));
});

test('keeps every record that is saved at the same moment', async () => {
  await Promise.all(['a', 'b', 'c'].map((id) => store.saveRecord({ id, type: 'at once' })));
  expect((await store.getRecords('at once')).data.map((record) => record.id).sort()).toEqual(['a', 'b', 'c']);
});

test('moves the pictures of a dictionary record into files', async () => {
  fakePageFiles();
  const history = JSON.stringify([JPEG, 'https://example.org/a.png']);
  await store.saveRecord({ id: 'word', type: 'dictionary', visual_image: JPEG, visual_images_history: history });
  const before = (await store.getRecords('dictionary')).data[0];
  const record = (await store.getRecordDetails('word')).data;
  expect(record.visual_image).toMatch(/^local-dictionary-image:\/\/[0-9a-f]{64}\.jpg$/);
  expect(record.visual_images_history).toBe(JSON.stringify([record.visual_image, 'https://example.org/a.png']));
  expect(record.updated_at).toBe(before?.updated_at);
  expect((await readDictionaryImageFile(String(record.visual_image))).type).toBe('image/jpeg');
  expect((await store.getRecordDetails('word')).data).toEqual(record);
});

test('leaves pictures in the record when they cannot be stored', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await store.saveRecord({ id: 'no files', type: 'dictionary', visual_image: JPEG });
  expect((await store.getRecordDetails('no files')).data.visual_image).toBe(JPEG);
});
