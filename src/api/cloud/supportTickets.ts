import { type Cancelable, isPlainObject } from '../../platform';
import { VELLICORD_PRODUCT_ID } from './apiAddress';
import { randomUuid } from './randomUuid';
import { answerRecord, type Page, type PageQuery, postJson, readPage, vellicordAuthedJson } from './requests';

export interface SupportTicket {
  id: string;
  subject: string;
  message: string;
  status: string;
  /** Changes with every reply. */
  version: number;
  replies: { id: string; author: string; message: string }[];
}

/** What the user wants to send, with the key by which the service tells a repeat from a new ticket. */
export interface TicketDraft {
  subject: string;
  message: string;
  idempotencyKey: string;
}

const PAGE_SIZE = '20';
const text = (value: unknown) => String(value ?? '');

function readTicket(answer: unknown): SupportTicket {
  const { id, subject, message, status, version, replies } = answerRecord(answer);
  return {
    id: text(id),
    subject: text(subject),
    message: text(message),
    status: text(status),
    version: Number(version),
    replies: (Array.isArray(replies) ? replies : [])
      .filter(isPlainObject)
      .map((reply) => ({ id: text(reply.id), author: text(reply.author), message: text(reply.message) })),
  };
}

export async function listVellicordTickets({ after, signal }: PageQuery = {}): Promise<Page<SupportTicket>> {
  const query = new URLSearchParams({ limit: PAGE_SIZE, ...(after && { after }) });
  const page = readPage<unknown>(await vellicordAuthedJson(`support/tickets?${query}`, { signal }));
  return { ...page, items: page.items.map(readTicket) };
}

/** Made once for what the user wrote, and sent again as it is after a failure. */
export const createVellicordTicketDraft = (subject: string, message: string): TicketDraft => ({
  subject,
  message,
  idempotencyKey: randomUuid(),
});

export async function createVellicordTicket(draft: TicketDraft, { signal }: Cancelable = {}): Promise<SupportTicket> {
  const { subject, message, idempotencyKey } = draft;
  const request = postJson({ product_id: VELLICORD_PRODUCT_ID, subject, message }, signal);
  return readTicket(
    await vellicordAuthedJson('support/tickets', { ...request, headers: { 'Idempotency-Key': idempotencyKey } }),
  );
}

export const readVellicordTicket = async (id: string, { signal }: Cancelable = {}): Promise<SupportTicket> =>
  readTicket(await vellicordAuthedJson(`support/tickets/${encodeURIComponent(id)}`, { signal }));

/** Refused with status 412 when the ticket changed since it was read. */
export async function replyToVellicordTicket(
  { id, version }: Pick<SupportTicket, 'id' | 'version'>,
  message: string,
  { signal }: Cancelable = {},
): Promise<SupportTicket> {
  const request = { ...postJson({ message }, signal), headers: { 'If-Match': `"${version}"` } };
  return readTicket(await vellicordAuthedJson(`support/tickets/${encodeURIComponent(id)}/replies`, request));
}
