import type { IncomingMessage } from 'node:http';
import { TLSSocket } from 'node:tls';
import { HttpError } from '../nodeKit/http';

const LOOPBACK_NAMES = ['localhost', '127.0.0.1', '[::1]'];

/**
 * The app asks a shared service through the program on its own computer, never from a page. So whatever names a page
 * comes from a foreign one. A foreign name that is pointed at this computer may read without naming its page; over HTTPS
 * the certificate doesn't fit it, and else only the names of this computer and of its proxy count.
 */
export function refusePages({ headers, socket }: IncomingMessage, proxyName: string | undefined): void {
  if (headers.origin !== undefined || headers['sec-fetch-site'] !== undefined)
    throw new HttpError(403, 'This service answers programs, not web pages.');
  const name = (headers.host ?? '').replace(/:\d+$/, '').toLowerCase();
  if (socket instanceof TLSSocket || LOOPBACK_NAMES.includes(name) || name === proxyName?.toLowerCase()) return;
  throw new HttpError(421, `Unknown name. If a proxy passes requests on, start the service with --proxy-name=${name}`);
}

/** The computer that asks; behind a proxy on this computer, the one that the proxy names last. */
export function senderOf({ headers, socket }: IncomingMessage): string {
  const address = socket.remoteAddress ?? '';
  const isHere = /^(::1|(::ffff:)?127\.)/.test(address);
  return (isHere && headers['x-forwarded-for']?.toString().split(',').at(-1)?.trim()) || address;
}
