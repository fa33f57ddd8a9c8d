import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { text, textLike } from '../../nodeKit/fields';
import { readKept, writeWholeFile } from '../../nodeKit/wholeFile';
import { taskQueue } from '../../src/platform/async';
import { type Call, pageOf, Refusal, type Routes, readBody } from '../calls';
import type { Accounts } from './accounts';

const PAGE = 20;

interface Ticket {
  id: string;
  /** Names the attempt that made it, so that a repeated one finds it. */
  key: string | undefined;
  subject: string;
  message: string;
  status: 'open' | 'waiting_customer' | 'resolved' | 'closed';
  version: number;
  replies: { id: string; author: 'customer' | 'support'; message: string }[];
}

const ticketText = textLike(/^.{5,20000}$/s);

function findTicket(tickets: readonly Ticket[], id: string): Ticket {
  const found = tickets.find((ticket) => ticket.id === id);
  if (found) return found;
  throw new Refusal(404, 'TICKET_NOT_FOUND', '문의를 찾을 수 없습니다.', 'There is no such ticket.');
}

/** What users write to the makers. It is kept; nobody answers from here. */
export function ticketRoutes(accounts: Accounts): Routes {
  const inTurn = taskQueue();
  const pathOf = (call: Call) => join(accounts.folderOf(accounts.signedIn(call).account), 'tickets.json');
  const read = async (path: string): Promise<Ticket[]> => JSON.parse((await readKept(path)) ?? '[]');

  const write = (path: string, tickets: readonly Ticket[]) =>
    writeWholeFile(path, JSON.stringify(tickets, null, 2), 0o600);

  return {
    async 'GET support/tickets'(call) {
      return pageOf(await read(pathOf(call)), ({ id }) => id, call.query.get('after'), PAGE);
    },

    async 'POST support/tickets'(call) {
      const path = pathOf(call);
      const { subject, message } = await readBody(call, {
        product_id: text,
        subject: textLike(/^.{3,200}$/s),
        message: ticketText,
      });
      const key = call.request.headers['idempotency-key']?.toString();
      return inTurn(async () => {
        const tickets = await read(path);
        const sent = key && tickets.find((ticket) => ticket.key === key);
        if (sent) return sent;
        const id = String(tickets.length + 1);
        const ticket: Ticket = { id, key, subject, message, status: 'open', version: 1, replies: [] };
        await write(path, [ticket, ...tickets]);
        return ticket;
      });
    },

    'GET support/tickets/*': async (call) => findTicket(await read(pathOf(call)), call.id),

    async 'POST support/tickets/*/replies'(call) {
      const path = pathOf(call);
      const { message } = await readBody(call, { message: ticketText });
      return inTurn(async () => {
        const tickets = await read(path);
        const ticket = findTicket(tickets, call.id);
        if (call.request.headers['if-match'] !== `"${ticket.version}"`)
          throw new Refusal(412, 'TICKET_CHANGED', '문의가 먼저 변경되었습니다.', 'The ticket has changed.');
        const version = ticket.version + 1;
        const reply = { id: randomUUID(), author: 'customer' as const, message };
        const answered: Ticket = { ...ticket, version, replies: [...ticket.replies, reply] };
        await write(
          path,
          tickets.map((it) => (it === ticket ? answered : it)),
        );
        return answered;
      });
    },
  };
}
