import { Refusal } from '../calls';

const TRIES = 8;
const WINDOW_MS = 15 * 60 * 1000;

/** Nobody tries more than eight passwords for one address in a quarter of an hour. */
export class SignInPause {
  readonly #tries = new Map<string, readonly number[]>();

  /** Counts a try before it is checked, so that many at once don't slip through. */
  countTry(email: string): void {
    const now = Date.now();
    for (const [address, times] of this.#tries) {
      const recent = times.filter((time) => time + WINDOW_MS > now);
      if (recent.length) this.#tries.set(address, recent);
      else this.#tries.delete(address);
    }
    const times = this.#tries.get(email) ?? [];
    const [first] = times;
    if (first !== undefined && times.length >= TRIES)
      throw new Refusal(
        429,
        'RATE_LIMITED',
        '로그인을 여러 번 시도했습니다. 잠시 후 다시 시도해 주세요.',
        'There were several sign-in attempts. Try again in a while.',
        Math.ceil((first + WINDOW_MS - now) / 1000),
      );
    this.#tries.set(email, [...times, now]);
  }

  forget(email: string): void {
    this.#tries.delete(email);
  }
}
