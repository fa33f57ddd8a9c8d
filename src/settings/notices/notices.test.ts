/*
 * Checks the announcement store, the record of seen notices and the normalizing of raw notices
 * against a stubbed API. Storage and the module cache are emptied before each test, and the
 * modules are imported inside the tests, so each one starts with fresh module variables.
 */
import { beforeEach, expect, test, vi } from 'vitest';

/**
 * vi.mock is moved above the declarations of the file, so the stub it uses has to be hoisted as
 * well.
 */
const cloud = vi.hoisted(() => ({ answer: vi.fn() }));
vi.mock('../../api', () => ({ readVellicordAnnouncements: cloud.answer }));

beforeEach(() => {
  localStorage.clear();
  vi.resetModules();
});

/**
 * The day must have one digit, since the zero before it is fixed.
 */
const notice = (id: string, day: number) => ({
  id: `vl-notice:${id}`,
  kind: 'notice',
  title: id,
  body: '',
  createdAt: `2026-05-0${day}T00:00:00.000Z`,
});

test('an answer that a later refresh overtook is dropped, and what was read stays read', async () => {
  const { acknowledgeAnnouncement, announcementStore, refreshAnnouncements } = await import('./announcementStore');
  let answerLate = (_: unknown) => {};
  // Only the first request hangs until answerLate is called; the second is answered at once and
  // overtakes it.
  cloud.answer.mockReturnValueOnce(
    new Promise((resolve) => {
      answerLate = resolve;
    }),
  );
  const first = refreshAnnouncements();
  cloud.answer.mockResolvedValue([notice('a:1', 1), notice('b:1', 2)]);
  await refreshAnnouncements();
  // If this late empty answer were taken, both notices would vanish from the list.
  answerLate([]);
  await first;
  const pending = () => announcementStore.getState().pending.map(({ title }) => title);
  expect(pending()).toEqual(['a:1', 'b:1']);
  expect(announcementStore.getState().newArrivals).toHaveLength(2);

  acknowledgeAnnouncement(notice('b:1', 2));
  await refreshAnnouncements(true);
  expect(pending()).toEqual(['a:1']);
  // Another version means another id, so the acknowledgement of b:1 does not cover b:2; a:1 goes
  // because the answer lacks it.
  cloud.answer.mockResolvedValue([notice('b:2', 3)]);
  await refreshAnnouncements();
  expect(pending()).toEqual(['b:2']);
  // Null stands for a source that gave no answer, unlike an empty list, and the notices stay.
  cloud.answer.mockResolvedValue(null);
  await refreshAnnouncements();
  expect(pending()).toEqual(['b:2']);
});

test('the phone shows the newest notice only, and not again once it was read', async () => {
  const { latestNoticeAsList, latestUnseenNoticeAsList, markNoticesSeen } = await import('./seenNotices');
  // The newest stands in the middle, so neither the first nor the last place can pass for it.
  const list = [notice('old', 1), notice('new', 3), notice('middle', 2)];
  expect(latestUnseenNoticeAsList(list)).toEqual([list[1]]);
  markNoticesSeen(['vl-notice:new'], list[1]?.createdAt);
  expect([latestUnseenNoticeAsList(list), latestNoticeAsList(list)]).toEqual([[], [list[1]]]);
  // Without dates both count as time 0, and the first one wins the tie.
  const undated = ['x', 'y'].map((id) => ({ ...notice(id, 1), createdAt: undefined }));
  expect(latestNoticeAsList(undated)).toEqual([undated[0]]);
  // A list of ids that cannot be parsed reads as empty, so the notice is unseen again.
  localStorage.setItem('halvenmoor.seenNoticeIds', '{broken');
  expect(latestUnseenNoticeAsList(list)).toEqual([list[1]]);
});

test('a raw notice without a title takes one from its body, and loses an unsafe address', async () => {
  const { normalizeServerNotice } = await import('./serverNotices');
  const body = 'x'.repeat(60);
  expect(normalizeServerNotice({ body, kind: 'party', downloadUrl: 'javascript:alert(1)' })).toMatchObject([
    { title: 'x'.repeat(40), kind: 'notice', downloadUrl: undefined },
  ]);
  expect(normalizeServerNotice({ id: '1', title: ' ' })).toEqual([]);
});

test('the kind of a notice is told in words, also one that the program does not know', async () => {
  const { noticeKindText } = await import('./seenNotices');
  const kinds = ['maintenance', 'update', 'party', ''].map((kind) => noticeKindText({ ...notice('a', 1), kind }));
  expect(kinds).toEqual(['점검', '업그레이드', '공지', '공지']);
});
