import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Reader, readFields } from '../nodeKit/fields';
import { readJson, sendJson } from '../nodeKit/http';

/** A refusal with the code that the app knows, and words for codes that it doesn't. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    readonly korean: string,
    readonly english: string,
    readonly retryAfterSeconds?: number,
    /** What else the app needs to go on, beside the code. */
    readonly details?: object,
  ) {
    super(english);
  }

  /** Whether the same request may well succeed later. */
  get retryable(): boolean {
    return this.status === 429 || this.status >= 500;
  }
}

export interface Call {
  request: IncomingMessage;
  response: ServerResponse;
  /** What the path names: a ticket or a device. */
  id: string;
  query: URLSearchParams;
  /** How much of a body is read: little before anybody signed in. */
  bodyLimit: number;
}

/** By method and path. The answer is sent as JSON; without one there is nothing to say, or it was sent already. */
export type Routes = Record<string, (call: Call) => unknown>;

export const prefersKorean = ({ request }: Pick<Call, 'request'>): boolean =>
  /^ko\b/i.test(request.headers['accept-language'] ?? '');

export function sendRefusal(call: Pick<Call, 'request' | 'response'>, refusal: Refusal): void {
  const { status, code, korean, english, retryAfterSeconds, details } = refusal;
  if (retryAfterSeconds) call.response.setHeader('Retry-After', retryAfterSeconds);
  sendJson(call.response, status, { code, message: prefersKorean(call) ? korean : english, ...details });
}

export async function readBody<F extends Record<string, Reader<unknown>>>({ request, bodyLimit }: Call, fields: F) {
  const body = await readJson(request, bodyLimit);
  try {
    return readFields(fields, body);
  } catch (error) {
    const what = error instanceof Error ? error.message : '';
    throw new Refusal(422, 'VALIDATION_ERROR', `입력을 확인해 주세요. (${what})`, `Check what you entered. (${what})`);
  }
}

/** One page of a list, from behind the item that the last page ended with. */
export function pageOf<T>(items: readonly T[], idOf: (item: T) => string, after: string | null, limit: number) {
  const last = after === null ? -1 : items.findIndex((item) => idOf(item) === after);
  const start = after !== null && last < 0 ? items.length : last + 1;
  const page = items.slice(start, start + limit);
  const end = page.at(-1);
  return { items: page, next_after: end && start + limit < items.length ? idOf(end) : undefined };
}
