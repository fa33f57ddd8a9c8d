import type { Refusal } from './calls';

/** How often each has tried something within the last while. */
export class RecentTries {
  readonly #times = new Map<string, readonly number[]>();

  constructor(
    private readonly windowMs: number,
    private readonly tooMany: (seconds: number) => Refusal,
  ) {}

  /** One more for each of these, unless one of them has had its most: then none is counted. */
  count(limits: readonly (readonly [key: string, most: number])[]): void {
    const now = Date.now();
    for (const [key, times] of this.#times) {
      const recent = times.filter((time) => time + this.windowMs > now);
      if (recent.length) this.#times.set(key, recent);
      else this.#times.delete(key);
    }
    for (const [key, most] of limits) {
      const times = this.#times.get(key) ?? [];
      if (times.length >= most) throw this.tooMany(Math.ceil(((times[0] ?? now) + this.windowMs - now) / 1000));
    }
    for (const [key] of limits) this.#times.set(key, [...(this.#times.get(key) ?? []), now]);
  }

  forget(key: string): void {
    this.#times.delete(key);
  }

  takeOneBack(key: string): void {
    this.#times.set(key, this.#times.get(key)?.slice(1) ?? []);
  }
}
