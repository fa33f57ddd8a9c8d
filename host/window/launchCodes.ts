import { randomBytes } from 'node:crypto';

const CODE_LIFE_MS = 60_000;

export const newSecret = (): string => randomBytes(32).toString('base64url');

/** Who may give the host commands: a window that brings a launch code gets a token for it, once. */
export class LaunchCodes {
  readonly #codes = new Map<string, { until: number; token: string | null }>();
  readonly #tokens = new Set<string>();

  newCode(): string {
    const code = newSecret();
    this.#codes.set(code, { until: Date.now() + CODE_LIFE_MS, token: null });
    return code;
  }

  tokenFor(code: string): string | null {
    const launch = this.#codes.get(code);
    if (!launch) return null;
    if (launch.token) {
      // Someone else read the code, from the process list for example. Nobody can tell who was first.
      this.#tokens.delete(launch.token);
      return null;
    }
    if (Date.now() > launch.until) return null;
    launch.token = newSecret();
    this.#tokens.add(launch.token);
    return launch.token;
  }

  isToken(token: string): boolean {
    return this.#tokens.has(token);
  }
}
