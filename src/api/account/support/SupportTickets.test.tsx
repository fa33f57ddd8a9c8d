/*
 * Tests the support tickets through the rendered page against a fake service that records the
 * requests it receives. The cases cover sending a ticket again after a failure, replying to a
 * ticket that has changed, and waiting for the network. Elements are found by their Korean labels,
 * so a change to those texts breaks the tests too.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../../platform/ui';
import { Answer, signInAs, startServer } from '../../testing/service';
import { SupportTickets } from './SupportTickets';

/**
 * The ticket as first delivered; its version 1 is what the reply test later makes outdated.
 */
const open = { id: '7', subject: '설교 문의', message: '열리지 않습니다.', status: 'open', version: 1, replies: [] };
const show = (online = true) =>
  render(
    <I18nProvider>
      <SupportTickets online={online} />
    </I18nProvider>,
  );
const type = (name: string, value: string) => fireEvent.change(screen.getByLabelText(name), { target: { value } });
const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));

test('a ticket that did not arrive is sent again under the same key, a changed one under a new one', async () => {
  // Looked up at each request, so flipping it later brings the service back without a restart.
  let isDown = true;
  const received = await startServer({
    'GET /v1/support/tickets': () => ({ items: [] }),
    'POST /v1/support/tickets': () => (isDown ? new Answer(503, { message: '점검 중입니다.' }) : open),
  });
  signInAs('a');
  show();
  await screen.findByText('표시할 문의가 없습니다.');
  type('문의 제목', ' 설교 문의 ');
  type('문의 내용', '열리지 않습니다.');
  // The first two attempts carry the same text and the third a changed one. All three fail, and
  // the page must keep the text each time.
  for (const message of ['열리지 않습니다.', '열리지 않습니다.', '아직 열리지 않습니다.']) {
    type('문의 내용', message);
    await press('문의 접수');
    await screen.findByText('점검 중입니다.');
  }
  isDown = false;
  // The fourth attempt sends the third text again, untouched.
  await press('문의 접수');
  await screen.findByText(/접수 번호: 7/);
  await screen.findByRole('button', { name: '설교 문의 · 접수' });
  expect(screen.getByLabelText<HTMLInputElement>('문의 제목').value).toBe('');
  const keys = received
    .filter(({ route }) => route.startsWith('POST'))
    .map(({ headers }) => headers['idempotency-key']);
  // The four keys must follow the pattern A, A, B, B: equal, different, equal.
  expect([keys[0] === keys[1], keys[1] === keys[2], keys[2] === keys[3]]).toEqual([true, false, true]);
});

test('a reply to a ticket that changed meanwhile waits until the user has seen the change', async () => {
  const changed = { ...open, version: 2, replies: [{ id: 'r', author: 'support', message: '확인했습니다.' }] };
  // The detail route gives whatever this holds, while the list keeps giving the first version.
  let current: object = open;
  await startServer({
    'GET /v1/support/tickets': () => ({ items: [open] }),
    'GET /v1/support/tickets/7': () => current,
    'POST /v1/support/tickets/7/replies': ({ headers }) =>
      headers['if-match'] === '"2"' ? { ...changed, version: 3, status: 'closed' } : new Answer(412, {}),
  });
  signInAs('a');
  show();
  await press('설교 문의 · 접수');
  await screen.findByLabelText('추가 답변');
  type('추가 답변', '아직도 그렇습니다.');
  // The ticket changes after it was opened, so the page still holds version 1 and the reply route
  // answers 412.
  current = changed;
  await press('답변 남기기');
  await screen.findByText(/문의가 먼저 변경되었습니다/);
  await press('최신 문의 불러오기');
  await screen.findByText('확인했습니다.');
  // Loading the ticket again must not cost the user the reply already written.
  expect(screen.getByLabelText<HTMLTextAreaElement>('추가 답변').value).toBe('아직도 그렇습니다.');
  // Now the page knows version 2, the If-Match header fits, and the reply is accepted.
  await press('답변 남기기');
  await screen.findByRole('button', { name: '설교 문의 · 종료' });
  // The accepted reply came back with the ticket closed, and a closed ticket has no reply field.
  expect(screen.queryByLabelText('추가 답변')).toBeNull();
});

test('without a network nothing is asked until it is back', async () => {
  const received = await startServer({ 'GET /v1/support/tickets': () => ({ items: [open] }) });
  signInAs('a');
  const { rerender } = show(false);
  await screen.findByText('온라인에서 문의를 확인할 수 있습니다.');
  // Covers the form as well as the refresh button, as both depend on the connection.
  expect(screen.getAllByRole('button').every((button) => button.hasAttribute('disabled'))).toBe(true);
  expect(received).toEqual([]);
  // Rendering again into the same container keeps the component mounted, so this tests the change
  // of the prop and not a fresh start.
  rerender(
    <I18nProvider>
      <SupportTickets online />
    </I18nProvider>,
  );
  await screen.findByRole('button', { name: '설교 문의 · 접수' });
});
