import { randomBytes } from 'node:crypto';

const CODE_LIFE_MS = 60_000;

export const newSecret = (): string => randomBytes(32).toString('base64url');

/** Who may give the host commands: a window that brings a launch code gets a token for it, once. */
export class LaunchCodes {
  /** Each with the end of its life. */
  readonly #codes = new Map<string, number>();
  readonly #tokens = new Set<string>();

  newCode(): string {
    const code = newSecret();
    this.#codes.set(code, Date.now() + CODE_LIFE_MS);
    return code;
  }

  tokenFor(code: string): string | null {
    const until = this.#codes.get(code) ?? 0;
    this.#codes.delete(code);
    return Date.now() > until ? null : this.newToken();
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
