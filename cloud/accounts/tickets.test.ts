// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { TestCloud } from '../testing';

vi.mock('./hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
let token: string;
beforeAll(async () => {
  cloud = await TestCloud.start();
  token = (await cloud.newAccount()).access_token;
});
afterAll(() => cloud.close());

const write = (subject: string, key: string = randomUUID()) =>
  cloud.call('POST support/tickets', {
    token,
    headers: { 'idempotency-key': key },
    body: { product_id: 'varrowin', subject, message: '설교가 열리지 않습니다.' },
  });
const reply = (id: string, version: number, message = '다시 해 보았습니다.') =>
  cloud.call(`POST support/tickets/${id}/replies`, {
    token,
    headers: { 'if-match': `"${version}"` },
    body: { message },
  });

test('a ticket that is sent twice is kept once, and outlives the program', async () => {
  const key = randomUUID();
  const [first, again] = await Promise.all([write('설교 문의', key), write('설교 문의', key)]);
  expect(first.answer).toEqual(again.answer);
  await cloud.restart();
  const { answer } = await cloud.call('GET support/tickets?limit=20', { token });
  expect(answer.items).toEqual([first.answer]);
  expect(first.answer).toMatchObject({ subject: '설교 문의', status: 'open', version: 1, replies: [] });
});

test('a reply to an older version is refused, and loses no other reply', async () => {
  const { id } = (await write('답변 문의')).answer;
  const answers = await Promise.all([reply(id, 1), reply(id, 1)]);
  expect(answers.map(({ status }) => status).sort()).toEqual([200, 412]);
  expect((await reply(id, 2)).status).toBe(200);
  const { answer: ticket } = await cloud.call(`GET support/tickets/${id}`, { token });
  expect(ticket).toMatchObject({ version: 3, replies: [{ author: 'customer' }, { author: 'customer' }] });
});

test('nobody reads the tickets of another account', async () => {
  const { id } = (await write('비밀 문의')).answer;
  const other = (await cloud.newAccount()).access_token;
  expect((await cloud.call(`GET support/tickets/${id}`, { token: other })).status).toBe(404);
  expect((await cloud.call('GET support/tickets', { token: other })).answer.items).toEqual([]);
});

test('older tickets follow page by page, each once', async () => {
  token = (await cloud.newAccount()).access_token;
  for (let n = 1; n <= 21; n++) await write(`문의 ${n}`);
  const { answer: newest } = await cloud.call('GET support/tickets', { token });
  const { answer: older } = await cloud.call(`GET support/tickets?after=${newest.next_after}`, { token });
  expect([newest.items.length, newest.items[0].subject]).toEqual([20, '문의 21']);
  expect([older.items.length, older.items[0].subject, older.next_after]).toEqual([1, '문의 1', undefined]);
});
