import { newSecret } from '../window/launchCodes';

/** A whole backup, sealed. */
export const MOST_HELD_BYTES = 257 * 1024 * 1024;
const LIFE_MS = 60_000;

/** Large files on their way between the page and a command. As Base64 in JSON they would crash the page. */
export class HeldBytes {
  readonly #held = new Map<string, Buffer>();

  keep(bytes: Buffer): string {
    const id = newSecret();
    this.#held.set(id, bytes);
    setTimeout(() => this.#held.delete(id), LIFE_MS).unref();
    return id;
  }

  /** Each id serves once. */
  take(id: string): Buffer {
    const bytes = this.#held.get(id);
    if (!bytes) throw new Error('These bytes are no longer kept');
    this.#held.delete(id);
    return bytes;
  }
}
