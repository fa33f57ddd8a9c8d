import { onTestFinished, vi } from 'vitest';

/** Gives the page files of its own until the test ends, as browsers do; the returned map shows them by name. */
export function fakePageFiles(): Map<string, Blob> {
  const files = new Map<string, Blob>();
  const notFound = () => new DOMException('No such file', 'NotFoundError');
  const folder = {
    getDirectoryHandle: async () => folder,
    async getFileHandle(name: string, { create = false } = {}) {
      if (!files.has(name)) {
        if (!create) throw notFound();
        files.set(name, new Blob());
      }
      return {
        getFile: async () => files.get(name),
        async createWritable() {
          const parts: BlobPart[] = [];
          return {
            write: async (part: BlobPart) => void parts.push(part),
            close: async () => void files.set(name, new Blob(parts)),
            abort: async () => {},
          };
        },
      };
    },
  };
  const storage = Object.create(navigator.storage ?? null, { getDirectory: { value: async () => folder } });
  vi.stubGlobal('navigator', Object.create(navigator, { storage: { value: storage } }));
  onTestFinished(() => void vi.unstubAllGlobals());
  return files;
}
