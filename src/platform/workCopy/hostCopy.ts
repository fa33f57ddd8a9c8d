import { CodedError } from '../codedError';
import type { Commit, CopyHead, Entries } from './copyFormat';

const GIVE_UP_MS = 60_000;

/** The calls of the host's copy, for the page and its worker alike; or of a `folder` with work that is to be joined to it. */
export function hostCopy(token: string, folder?: string) {
  async function call(path: string, body?: BodyInit): Promise<Response> {
    const response = await fetch(`/__kv/work/${path}${folder ? `?folder=${encodeURIComponent(folder)}` : ''}`, {
      method: body === undefined ? 'GET' : 'POST',
      headers: { 'X-KV-Token': token },
      body,
      signal: AbortSignal.timeout(GIVE_UP_MS),
    });
    if (response.ok || response.status === 410) return response;
    throw new CodedError('WORK_COPY_FAILED', `${path}: ${response.status} ${await response.text()}`);
  }
  const ask = async <T>(path: string, value?: unknown): Promise<T> =>
    (await call(path, value === undefined ? undefined : JSON.stringify(value))).json();

  return {
    head: () => ask<CopyHead>('head'),
    /** With a `browser`, as it had sent them last. */
    entries: (database: string, browser?: string) => ask<Entries>('entries', { database, browser }),
    lacking: (digests: string[]) => ask<string[]>('lacking', { digests }),
    /** Which of these pieces the disk can't give any more. */
    damaged: (digests: string[]) => ask<string[]>('damaged', { digests }),
    putPiece: async (bytes: Uint8Array<ArrayBuffer>) => void (await (await call('piece', bytes)).text()),
    /** Null when the disk has damaged it. */
    async piece(digest: string): Promise<Uint8Array<ArrayBuffer> | null> {
      const response = await call('read-piece', JSON.stringify({ digest }));
      return response.ok ? new Uint8Array(await response.arrayBuffer()) : null;
    },
    commit: (commit: Commit) => ask<CopyHead>('commit', commit),
    /** Keeps the copy under another name, and begins an empty one. */
    setAside: () => ask<CopyHead>('set-aside', {}),
    /** The folders with work that stood apart. */
    toJoin: () => ask<string[]>('to-join'),
    beginToJoin: (browser: string) => ask<string>('begin-to-join', { browser }),
    /** Keeps this folder, and asks for it no more. */
    joined: () => ask<unknown>('joined', {}),
  };
}
export type HostCopy = ReturnType<typeof hostCopy>;
