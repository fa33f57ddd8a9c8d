/*
 * Keeps blobs in one map and hands out folder views over it, so that what one view creates the
 * others can find, read and remove.
 */
import type { ChangeFileKind, ChangeFolder } from './changeFolder';

/** A folder that several devices share, in memory. */
export class SharedFolder {
  readonly files = new Map<string, Blob>();

  of({ pattern }: ChangeFileKind): ChangeFolder {
    const { files } = this;
    return {
      provider: 'webdav',
      list: async () => [...files.keys()].filter((name) => pattern.test(name)).map((name) => ({ id: name, name })),
      find: async (name) => (files.has(name) ? [{ id: name, name }] : []),
      async read({ name }) {
        const file = files.get(name);
        if (!file) throw new Error('gone');
        return file;
      },
      async create(name, file) {
        // Nothing is awaited between the test and the write, so of two creations under one name
        // exactly one is told "stored".
        if (files.has(name)) return { status: 'exists' };
        files.set(name, file);
        return { status: 'stored' };
      },
      remove: async ({ name }) => files.delete(name),
    };
  }
}
