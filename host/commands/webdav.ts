import type { IncomingMessage, OutgoingHttpHeaders } from 'node:http';
import { Agent, request } from 'node:https';
import { BlockList } from 'node:net';
import { base64, flag, oneOf, orNull, type Reader, text, textLike } from '../../nodeKit/fields';
import { addressGuard } from './addresses';
import { type Command, command } from './command';
import { type HeldBytes, MOST_HELD_BYTES } from './heldBytes';

const MIB = 1024 * 1024;
const ANSWER_LIMIT = 40 * MIB;
/** A larger answer waits to be fetched as plain bytes. */
const LARGEST_INLINE_ANSWER = MIB;
const SYNC_ANSWER_LIMIT = 9 * MIB;
/** A large body goes out in pieces, so that each piece that left counts as a sign of life. */
const PIECE = MIB / 4;
const LISTING = Buffer.from(
  '<d:propfind xmlns:d="DAV:"><d:prop><d:resourcetype/><d:getlastmodified/></d:prop></d:propfind>',
);

/** How long a server may be silent. */
export interface Patience {
  connectingMs: number;
  connectedMs: number;
}

interface Sending {
  url: URL;
  method: string;
  headers: OutgoingHttpHeaders;
  body: Buffer | null;
  skipCertificateVerification: boolean;
  limit: number;
}

/** Its message goes to the page, which tells these texts apart letter by letter. */
class WebDavFailure extends Error {}

/** Machines in a data centre hand out their keys under a link-local address. A NAS is in the LAN or on this computer. */
const refused = new BlockList();
refused.addSubnet('0.0.0.0', 8);
refused.addSubnet('169.254.0.0', 16);
refused.addSubnet('224.0.0.0', 4);
refused.addAddress('::', 'ipv6');
refused.addSubnet('fe80::', 10, 'ipv6');
refused.addSubnet('ff00::', 8, 'ipv6');

const guard = addressGuard(refused, () => new WebDavFailure('WebDAV address refused'));

const httpsUrl: Reader<URL> = (value) => {
  const url = new URL(text(value));
  if (url.protocol !== 'https:' || url.username || url.password || url.hash)
    throw new Error('expected an HTTPS address');
  guard.check(url);
  return url;
};

const codeOf = (error: unknown) => (error instanceof Error && 'code' in error ? String(error.code) : '');

function failureOf(error: unknown): WebDavFailure {
  if (error instanceof WebDavFailure) return error;
  const code = codeOf(error);
  if (code === 'ENOTFOUND' || code === 'EAI_AGAIN') return new WebDavFailure('WebDAV host not found');
  if (code === 'ETIMEDOUT') return new WebDavFailure('WebDAV timeout');
  if (/^(CERT_|ERR_TLS_CERT|DEPTH_ZERO|SELF_SIGNED|UNABLE_TO_GET|UNABLE_TO_VERIFY)/.test(code))
    return new WebDavFailure('WebDAV certificate rejected');
  return new WebDavFailure('WebDAV HTTPS connection failed');
}

// Apart, so that a connection whose certificate nobody checked never serves a request that wants it checked.
const checking = new Agent({ keepAlive: true, lookup: guard.lookup });
const trusting = new Agent({ keepAlive: true, lookup: guard.lookup, rejectUnauthorized: false });

async function readAnswer(response: IncomingMessage, limit: number, onData: () => void): Promise<Buffer> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of response) {
    onData();
    size += part.length;
    if (size > limit) throw new WebDavFailure('WebDAV response too large');
    parts.push(part);
  }
  return Buffer.concat(parts);
}

function send(sending: Sending, patience: Patience): Promise<{ status: number; body: Buffer }> {
  const { url, method, headers, body, limit } = sending;
  const agent = sending.skipCertificateVerification ? trusting : checking;
  const asked = request(url, { method, agent, headers: { ...headers, 'Content-Length': body?.length ?? 0 } });
  let timer: NodeJS.Timeout | undefined;
  let isOver = false;

  return new Promise<{ status: number; body: Buffer }>((resolve, reject) => {
    function waitAtMost(ms: number) {
      clearTimeout(timer);
      if (!isOver) timer = setTimeout(() => reject(new WebDavFailure('WebDAV timeout')), ms);
    }
    const alive = () => waitAtMost(patience.connectedMs);
    function writeFrom(at: number) {
      alive();
      if (!body || at + PIECE >= body.length) asked.end(body?.subarray(at));
      else asked.write(body.subarray(at, at + PIECE), (error) => error || writeFrom(at + PIECE));
    }
    let isAnswered = false;

    waitAtMost(patience.connectingMs);
    asked.on('socket', (socket) =>
      asked.reusedSocket ? writeFrom(0) : socket.once('secureConnect', () => writeFrom(0)),
    );
    asked.on('response', (response) => {
      isAnswered = true;
      alive();
      readAnswer(response, limit, alive).then(
        (answer) => resolve({ status: response.statusCode ?? 0, body: answer }),
        (error) => reject(error instanceof WebDavFailure ? error : new WebDavFailure('WebDAV response failed')),
      );
    });
    asked.on('error', (error) => {
      if (isAnswered || isOver) return;
      // The server closed a kept connection just as we took it up again.
      if (asked.reusedSocket && /^(ECONNRESET|EPIPE)$/.test(codeOf(error))) resolve(send(sending, patience));
      else reject(failureOf(error));
    });
  }).finally(() => {
    isOver = true;
    clearTimeout(timer);
    // Does nothing to a connection that went back to its agent.
    asked.destroy();
  });
}

const FIELDS = {
  url: httpsUrl,
  method: oneOf('GET', 'PUT', 'DELETE', 'PROPFIND', 'MKCOL'),
  authorization: textLike(/^Basic [A-Za-z\d+/=]{1,8186}$/),
  bodyBase64: orNull(base64),
  bodyId: orNull(text),
  skipCertificateVerification: orNull(flag),
};

type Asked = { [Name in keyof typeof FIELDS]: ReturnType<(typeof FIELDS)[Name]> };

function sendingOf({ url, method, authorization, bodyBase64, bodyId }: Asked, bytes: HeldBytes): Sending {
  // No upload may replace a file.
  const upload = method === 'PUT' && { 'If-None-Match': '*', 'Content-Type': 'application/octet-stream' };
  return {
    url,
    method,
    headers: { Authorization: authorization, ...upload },
    body: upload ? (bodyId ? bytes.take(bodyId) : bodyBase64) : null,
    skipCertificateVerification: false,
    limit: ANSWER_LIMIT,
  };
}

/** A page may not talk to a NAS by itself. Redirects are never followed: their status is the answer. */
export const webDavCommands = (bytes: HeldBytes, patience: Patience = { connectingMs: 10_000, connectedMs: 30_000 }) =>
  ({
    webdav_request: command(FIELDS, async (asked) => {
      const sending = sendingOf(asked, bytes);
      sending.skipCertificateVerification = asked.skipCertificateVerification === true;
      if (asked.method === 'GET') sending.limit = MOST_HELD_BYTES;
      if (asked.method === 'PROPFIND') {
        Object.assign(sending.headers, { Depth: '1', 'Content-Type': 'application/xml; charset=utf-8' });
        sending.body = LISTING;
      }
      const { status, body } = await send(sending, patience);
      return body.length > LARGEST_INLINE_ANSWER ? [status, '', bytes.keep(body)] : [status, body.toString('base64')];
    }),

    webdav_sync_request: command({ ...FIELDS, depth: orNull(oneOf('0', '1')) }, async (asked) => {
      const sending = { ...sendingOf(asked, bytes), limit: SYNC_ANSWER_LIMIT };
      if (asked.method === 'PROPFIND') sending.headers.Depth = asked.depth ?? '1';
      const { status, body } = await send(sending, patience);
      return { status, body_base64: body.toString('base64') };
    }),
  }) satisfies Record<string, Command>;
