import { randomBytes } from 'node:crypto';

const CODE_LIFE_MS = 60_000;
const SHORTEST_TOKEN = 32;

export const newSecret = (): string => randomBytes(32).toString('base64url');

/** Who may give the host commands: a window that brings a launch code names its token with it, once. */
export class LaunchCodes {
  /** Each with the end of its life. */
  readonly #codes = new Map<string, number>();
  readonly #tokens = new Set<string>();

  newCode(): string {
    const code = newSecret();
    this.#codes.set(code, Date.now() + CODE_LIFE_MS);
    return code;
  }

  admit(code: string, token: string): boolean {
    const until = this.#codes.get(code) ?? 0;
    this.#codes.delete(code);
    if (Date.now() > until || token.length < SHORTEST_TOKEN) return false;
    this.#tokens.add(token);
    return true;
  }

  newToken(): string {
    const token = newSecret();
    this.#tokens.add(token);
    return token;
  }

  isToken(token: string): boolean {
    return this.#tokens.has(token);
  }
}
