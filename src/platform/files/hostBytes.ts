import { getWorkCopyHost } from '../runtime/hosts';

/** Below this a second request costs more than Base64 does. */
const LARGE = 1024 * 1024;

async function askHost(path: string, init?: RequestInit): Promise<Response> {
  const response = await fetch(`/__kv/bytes${path}`, init);
  if (!response.ok) throw new Error(`The program did not take or give the file (${response.status})`);
  return response;
}

/** Hands a large file to our own host, and gives the id that one command may name. Null: send it as Base64. */
export async function leaveBytesWithHost(blob: Blob): Promise<string | null> {
  if (blob.size < LARGE || !getWorkCopyHost()) return null;
  return (await (await askHost('', { method: 'POST', body: blob })).json()).id;
}

/** What a command has left under this id. */
export const takeBytesFromHost = (id: string): Promise<Response> => askHost(`/${encodeURIComponent(id)}`);
