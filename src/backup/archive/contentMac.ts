import { CodedError } from '../../platform';
import { bytesFromHex, hexFromBytes, isSyncKey } from '../keys/keyForm';
import { wholeBytesOf, type ZipFiles } from './writeZip';

// Fixed for good: the MAC is compared with those of earlier backups.
const LABEL = 'halvenmoor:backup:content:1';

const utf8 = (text: string) => new TextEncoder().encode(text);
const digest = async (bytes: Uint8Array) =>
  new Uint8Array(await crypto.subtle.digest('SHA-256', bytes as BufferSource));

/** Equal for equal content, and tells nothing of it to someone without the key. */
export async function computeContentMac(key: string, parts: ZipFiles): Promise<string> {
  if (!isSyncKey(key)) throw new CodedError('CONTENT_MAC_KEY', 'CONTENT_MAC_KEY');
  if (!globalThis.crypto?.subtle) throw new CodedError('CONTENT_MAC_UNAVAILABLE', 'CONTENT_MAC_UNAVAILABLE');
  const secret = await digest(Uint8Array.of(...utf8(LABEL), ...bytesFromHex(key)));
  const macKey = await crypto.subtle.importKey('raw', secret, { name: 'HMAC', hash: 'SHA-256' }, false, ['sign']);
  let lines = '';
  for (const [name, part] of [...parts].sort(([a], [b]) => (a < b ? -1 : 1)))
    lines += `${name}:${hexFromBytes(await digest(await wholeBytesOf(part)))}\n`;
  return hexFromBytes(new Uint8Array(await crypto.subtle.sign('HMAC', macKey, utf8(lines)))).slice(0, 32);
}
