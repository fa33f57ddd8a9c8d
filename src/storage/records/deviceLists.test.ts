import { expect, test, vi } from 'vitest';
import * as illustrations from './mobileIllustrationStore';
import * as lists from './seriesAndTodos';

test('keeps both of two illustration searches saved at once, and their trash', async () => {
  const [a, b] = await Promise.all([
    illustrations.saveIllustrationSearch({ topic: '은혜' }, { items: [1, 2] }),
    illustrations.saveIllustrationSearch({}, {}),
  ]);
  expect([a.data.item_count, b.data.topic, b.data.items]).toEqual([2, '', []]);
  const ids = async (trash?: boolean) => (await illustrations.getIllustrationRecords(trash)).data.map(({ id }) => id);
  expect((await ids()).sort()).toEqual([a.data.id, b.data.id].sort());

  expect((await illustrations.deleteIllustrationRecord(a.data.id)).data.success).toBe(true);
  expect((await illustrations.deleteIllustrationRecord(a.data.id)).data.success).toBe(false);
  await expect(illustrations.getIllustrationRecord(a.data.id)).rejects.toThrow('예화 자료를 찾을 수 없습니다.');
  expect(await ids(true)).toEqual([a.data.id]);
  await illustrations.restoreIllustrationRecord(a.data.id);
  await illustrations.deleteIllustrationRecord(b.data.id);
  await illustrations.permanentlyDeleteIllustrationRecords();
  expect([await ids(), await ids(true)]).toEqual([[a.data.id], []]);
});

test('keeps one record for a series that is saved twice', async () => {
  vi.useFakeTimers({ now: 1000 });
  const first = (await lists.saveMobileSermonSeries({ title: '요한복음', status: 'active' })).data;
  vi.setSystemTime(2000);
  const second = (await lists.saveMobileSermonSeries({ id: first.id, title: '요한서신', created_at: 'x' })).data;
  vi.useRealTimers();
  expect(second).toMatchObject({ title: '요한서신', status: 'active', created_at: first.created_at });
  expect((await lists.getMobileSermonSeries()).data).toEqual([second]);
  await lists.deleteMobileSermonSeries(first.id);
  expect((await lists.getMobileSermonSeries()).data).toEqual([]);
});

test('reads a damaged to-do list as empty and keeps what stood there, and says when a to-do was not stored', async () => {
  localStorage.setItem('halvenmoor.mobile.todos', '{"not": "a list"}');
  expect((await lists.getMobileSermonTodos()).data).toEqual([]);
  await lists.saveMobileSermonTodo({ title: '주보' });
  await lists.saveMobileSermonTodo({ title: '광고' });
  expect((await lists.getMobileSermonTodos()).data).toHaveLength(2);
  localStorage.setItem('halvenmoor.mobile.todos', '[{"title": "주');
  await lists.saveMobileSermonTodo({ title: '주보' });
  const kept = ['unreadable', 'unreadable 2'].map((name) => localStorage.getItem(`halvenmoor.mobile.todos.${name}`));
  expect(kept).toEqual(['{"not": "a list"}', '[{"title": "주']);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  vi.stubGlobal('localStorage', { getItem: () => null, setItem });
  await expect(lists.saveMobileSermonTodo({ title: '주보' })).rejects.toThrow('저장할 수 없습니다');
  vi.unstubAllGlobals();
});
