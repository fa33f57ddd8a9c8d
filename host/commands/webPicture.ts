// Pictures of the web for the user's own texts. Whoever wrote the page from which a text was pasted has chosen the address,
// so nothing in this computer's own network is asked, and nothing but a picture comes back.
import { once } from 'node:events';
import { get as getHttp, type IncomingMessage } from 'node:http';
import { get as getHttps } from 'node:https';
import { BlockList } from 'node:net';
import { addressGuard } from './addresses';

const MOST_BYTES = 20 * 1024 * 1024;
const MOST_REDIRECTS = 4;
const GIVE_UP_MS = 20_000;

const notOfWeb = new BlockList();
for (const [network, bits] of [
  ...([
    ['0.0.0.0', 8],
    ['10.0.0.0', 8],
    ['100.64.0.0', 10],
    ['127.0.0.0', 8],
    ['169.254.0.0', 16],
  ] as const),
  ...([
    ['172.16.0.0', 12],
    ['192.0.0.0', 24],
    ['192.168.0.0', 16],
    ['198.18.0.0', 15],
    ['224.0.0.0', 3],
  ] as const),
] as const)
  notOfWeb.addSubnet(network, bits);
// All but the addresses of the web, 2000::/3; and of those the ones that stand for an older address.
for (const [network, bits] of [
  ['::', 3],
  ['4000::', 2],
  ['8000::', 1],
  ['2001::', 32],
  ['2002::', 16],
] as const)
  notOfWeb.addSubnet(network, bits, 'ipv6');
const ofWeb = addressGuard(notOfWeb, () => new Error('not an address of the web'));

async function ask(address: URL, guard: typeof ofWeb, signal: AbortSignal): Promise<IncomingMessage> {
  if (!/^https?:$/.test(address.protocol) || address.username) throw new Error('not an address of the web');
  guard.check(address);
  const get = address.protocol === 'https:' ? getHttps : getHttp;
  // Without an agent no connection is shared with a request that was checked otherwise.
  const headers = { Accept: 'image/*', 'User-Agent': 'Halvenmoor' };
  const asked = get(address, { agent: false, lookup: guard.lookup, headers, signal });
  const [response] = await once(asked, 'response');
  return response;
}

/** The picture as a data URL. */
export async function fetchWebPicture(address: string, guard = ofWeb): Promise<string> {
  const signal = AbortSignal.timeout(GIVE_UP_MS);
  let url = new URL(address);
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const response = await ask(url, guard, signal);
    try {
      const { statusCode = 0, headers } = response;
      if (statusCode >= 300 && statusCode < 400 && headers.location) {
        url = new URL(headers.location, url);
        continue;
      }
      const type = /^image\/[\w.+-]+/.exec(headers['content-type'] ?? '')?.[0];
      if (statusCode !== 200 || !type) throw new Error('no picture');
      const parts: Buffer[] = [];
      let size = 0;
      for await (const part of response) {
        size += part.length;
        if (size > MOST_BYTES) throw new Error('too large');
        parts.push(part);
      }
      return `data:${type};base64,${Buffer.concat(parts).toString('base64')}`;
    } finally {
      response.destroy();
    }
  }
  throw new Error('too many redirects');
}
