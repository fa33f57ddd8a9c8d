import { expect, test } from 'vitest';
import { Answer, signInAs, startServer } from '../testing/service';
import { readVellicordAnnouncements } from './announcements';
import { getManagedMobileRelease } from './releases';
import { createVellicordTicket, createVellicordTicketDraft, replyToVellicordTicket } from './supportTickets';
import { getVellicordUsageHistory } from './usageHistory';

const notice = {
  id: '0123abcd-0123-0123-0123-0123456789ab',
  version: 2,
  title: '점검',
  body: '오늘 밤',
  product_id: 'varrowin',
  locale: 'ko',
  kind: 'party',
  severity: 'urgent',
  published_at: '2026-05-02T00:00:00Z',
  updated_at: '2026-05-01T00:00:00Z',
};

test('notices in the right language are read, and a broken one hides no other', async () => {
  const flaws = [
    { locale: 'en' },
    { product_id: 'x' },
    { title: 'x'.repeat(201) },
    { version: 0 },
    { updated_at: '?' },
  ];
  const items = [null, ...flaws.map((flaw) => ({ ...notice, ...flaw })), notice, ...Array(50).fill(notice)];
  await startServer({ 'GET /v1/announcements': () => ({ items }) });
  const read = await readVellicordAnnouncements('ko');
  expect(read).toHaveLength(50 - flaws.length - 1);
  expect(read?.[0]).toEqual({
    id: 'vl-notice:0123abcd-0123-0123-0123-0123456789ab:2',
    kind: 'notice',
    severity: 'urgent',
    title: '점검',
    body: '오늘 밤',
    createdAt: '2026-05-02T00:00:00.000Z',
  });
  await startServer({ 'GET /v1/announcements': () => new Answer(500) });
  expect(await readVellicordAnnouncements('ko')).toBeNull();
});

test('a ticket that is sent again is the same ticket, and a reply names the version it answers', async () => {
  const received = await startServer({
    'POST /v1/support/tickets': () => ({ id: 't 1', version: 7 }),
    'POST /v1/support/tickets/t%201/replies': () => new Answer(412, { code: 'VERSION_MOVED' }),
  });
  signInAs('token');
  const draft = createVellicordTicketDraft('제목', '내용');
  const ticket = await createVellicordTicket(draft);
  expect(await createVellicordTicket(draft)).toEqual(ticket);
  await expect(replyToVellicordTicket(ticket, '답')).rejects.toMatchObject({ status: 412 });
  const keys = received.map(({ headers }) => headers['idempotency-key'] ?? headers['if-match']);
  expect(keys).toEqual([draft.idempotencyKey, draft.idempotencyKey, '"7"']);
});

test('older usage is asked for from where the last page ended', async () => {
  const received = await startServer({ 'GET /v1/usage/history': () => ({ items: [], next_after: 'b' }) });
  signInAs('token');
  const range = { from: '2026-01-01T00:00:00Z', to: '2026-02-01T00:00:00Z' };
  expect(await getVellicordUsageHistory({ after: 'a', range })).toEqual({ items: [], next_after: 'b', range });
  const query = new URLSearchParams(received[0]?.route.split('?')[1]);
  expect(Object.fromEntries(query)).toEqual({ product_id: 'varrowin', after: 'a', ...range });
});

test.each([
  [new Answer(204), null],
  [new Answer(404, {}), null],
  [{ version: '2.0' }, { version: '2.0' }],
])('the release for phones in %j is %j', async (answer, expected) => {
  await startServer({ 'GET /v1/program-releases/updater': () => answer });
  expect(await getManagedMobileRelease()).toEqual(expected);
});
