import type { IncomingMessage, ServerResponse } from 'node:http';

export type RequestHandler = (request: IncomingMessage, response: ServerResponse) => Promise<void> | void;

/** The longest text that Node can hold; an export arrives as one text. */
const BODY_LIMIT = 500 * 1024 * 1024;

export class HttpError extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export const requestPath = (request: IncomingMessage): string => (request.url ?? '/').replace(/[?#].*$/s, '');

/** Of any address, also of one that no browser would send, such as "//". */
export const requestQuery = (request: IncomingMessage): URLSearchParams =>
  new URLSearchParams(/\?([^#]*)/.exec(request.url ?? '')?.[1]);

export async function readBody(request: IncomingMessage, limit: number): Promise<Buffer> {
  const parts: Buffer[] = [];
  let size = 0;
  if (Number(request.headers['content-length']) > limit) throw new HttpError(413, 'too large');
  for await (const part of request) {
    size += part.length;
    if (size > limit) throw new HttpError(413, 'too large');
    parts.push(part);
  }
  return Buffer.concat(parts);
}

export async function readJson(request: IncomingMessage, limit = BODY_LIMIT): Promise<unknown> {
  const body = await readBody(request, limit);
  try {
    return JSON.parse(body.toString('utf8'));
  } catch {
    throw new HttpError(400, 'not JSON');
  }
}

export function sendJson(response: ServerResponse, status: number, value: unknown): void {
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' });
  response.end(JSON.stringify(value));
}
