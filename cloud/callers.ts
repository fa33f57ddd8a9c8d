import type { IncomingMessage } from 'node:http';
import { isIPv6 } from 'node:net';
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

/** A single computer has a whole /64 of IPv6 addresses to ask from. */
function networkOf(address: string): string {
  const version4 = /^(?:::ffff:)?([\d.]+)$/i.exec(address)?.[1];
  if (version4 || !isIPv6(address)) return version4 ?? address;
  const [start = '', end] = address.split('::');
  const groups = start.split(':').filter(Boolean);
  // "::" may stand for the last of the four, and what follows it for none.
  const zeros = end === undefined ? 0 : 8 - groups.length - end.split(':').filter(Boolean).length;
  return [...groups, ...Array(zeros).fill('0'), ...(end?.split(':') ?? [])].slice(0, 4).join(':');
}

/** A provider gives each line a /56 of IPv6: 256 networks, which are as many senders. */
export const lineOf = (sender: string): string =>
  sender.replace(/:([\da-f]+)$/i, (_, last) => `:${Number.parseInt(last, 16) >> 8}`);

/** The computer that asks; behind a proxy on this computer, the one that the proxy names last. */
export function senderOf({ headers, socket }: IncomingMessage): string {
  const address = socket.remoteAddress ?? '';
  const isHere = /^(::1|(::ffff:)?127\.)/.test(address);
  return networkOf((isHere && headers['x-forwarded-for']?.toString().split(',').at(-1)?.trim()) || address);
}
