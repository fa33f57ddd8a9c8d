import { createHash } from 'node:crypto';
import { copyFile, link, mkdir, open, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { readKeptBytes, writeWholeFile } from '../../nodeKit/wholeFile';
import { hasErrorCode } from '../../src/platform/codedError';

export const digestOf = (bytes: Buffer | string): string => createHash('sha256').update(bytes).digest('hex');

/** A file's new name is on the disk only when its folder is. Windows sees to that itself, and can't be asked. */
export async function syncFolder(path: string): Promise<void> {
  if (process.platform === 'win32') return;
  const folder = await open(path);
  await folder.sync().finally(() => folder.close());
}

/** Null when there is no such file; empty when the disk can't give it. Other failures may pass, and must not look like damage. */
export const readIfThere = (path: string): Promise<Buffer | null> =>
  readKeptBytes(path).catch((error) => {
    if (hasErrorCode(error, 'EIO')) return Buffer.alloc(0);
    throw error;
  });

/** Files that are named by the SHA-256 of their content, and so never change. */
export class PieceFolder {
  private constructor(
    private readonly path: string,
    private readonly names: Set<string>,
  ) {}

  static async open(path: string): Promise<PieceFolder> {
    await mkdir(path, { recursive: true, mode: 0o700 });
    return new PieceFolder(path, new Set(await readdir(path)));
  }

  /** A new folder with these pieces, which take no room twice where the disk has links. What is missing here is there, too. */
  async shareWith(path: string, digests: Iterable<string>): Promise<void> {
    await mkdir(path, { recursive: true, mode: 0o700 });
    for (const name of new Set(digests)) {
      const [from, to] = [join(this.path, name), join(path, name)];
      await link(from, to)
        .catch(() => copyFile(from, to))
        .catch((error) => {
          if (!hasErrorCode(error, 'ENOENT') && !hasErrorCode(error, 'EIO')) throw error;
        });
    }
  }

  has(digest: string): boolean {
    return this.names.has(digest);
  }

  async put(bytes: Buffer | string): Promise<string> {
    const digest = digestOf(bytes);
    if (!this.has(digest)) await writeWholeFile(join(this.path, digest), bytes, 0o600);
    this.names.add(digest);
    return digest;
  }

  /** Null when it is missing or damaged; it then counts as lacking, and is written again when it comes. */
  async read(digest: string): Promise<Buffer | null> {
    const bytes = this.has(digest) ? await readIfThere(join(this.path, digest)) : null;
    if (bytes && digestOf(bytes) === digest) return bytes;
    this.names.delete(digest);
    return null;
  }

  sync(): Promise<void> {
    return syncFolder(this.path);
  }

  /** Also removes what a killed host has left half written. */
  async keepOnly(digests: ReadonlySet<string>): Promise<void> {
    const unused = [...this.names].filter((name) => !digests.has(name));
    for (const name of unused) this.names.delete(name);
    await Promise.allSettled(unused.map((name) => rm(join(this.path, name))));
  }
}
