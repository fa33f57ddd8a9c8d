import { join } from 'node:path';
import { readJsonFile, writeWholeFile } from '../nodeKit/wholeFile';

interface Values {
  /** The browser that made the profile. */
  browser: string | null;
  /** Folders the user chose for portable modules; nothing is written to any other. */
  moduleFolders: readonly string[];
}

/** What the host itself remembers between two starts. */
export class HostSettings {
  readonly #path: string;
  #values: Promise<Values> | undefined;

  constructor(dataFolder: string) {
    this.#path = join(dataFolder, 'host.json');
  }

  read(): Promise<Values> {
    this.#values ??= readJsonFile(this.#path).then((stored) => {
      const { browser, moduleFolders }: Record<string, unknown> = { ...(stored as object | null) };
      return {
        browser: typeof browser === 'string' ? browser : null,
        moduleFolders: Array.isArray(moduleFolders) ? moduleFolders.filter((path) => typeof path === 'string') : [],
      };
    });
    return this.#values;
  }

  async change(values: Partial<Values>): Promise<void> {
    const next = { ...(await this.read()), ...values };
    await writeWholeFile(this.#path, JSON.stringify(next, null, 2));
    this.#values = Promise.resolve(next);
  }
}
