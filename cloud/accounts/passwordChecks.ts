import { taskQueue } from '../../src/platform/async';
import { Refusal } from '../calls';
import { hashSecret, isSecret, type SecretHash } from './secretHash';

const WINDOW_MS = 15 * 60 * 1000;
const TRIES = 8;
/** Several people may sit behind one address. */
const TRIES_OF_SENDER = 40;
/** Each waits for about a third of a second. */
const MOST_WAITING = 10;

const tooMany = (seconds: number) =>
  new Refusal(
    429,
    'RATE_LIMITED',
    '로그인을 여러 번 시도했습니다. 잠시 후 다시 시도해 주세요.',
    'There were several sign-in attempts. Try again in a while.',
    seconds,
  );

/** Who names a password: a device that the account knows, or whoever may have reached the service. */
export type Asker = { kind: 'known'; device: string } | { kind: 'stranger'; sender: string };

/**
 * Every password goes through here, since a hash costs time and memory on purpose. Strangers wait in a short line of their
 * own and have few tries, so they can neither stop the service nor lock a known device out.
 */
export class PasswordChecks {
  readonly #tries = new Map<string, readonly number[]>();
  readonly #inTurn = { known: taskQueue(), stranger: taskQueue() };
  #strangersWaiting = 0;

  async #hash<T>(kind: Asker['kind'], task: () => Promise<T>): Promise<T> {
    if (kind === 'known') return this.#inTurn.known(task);
    if (this.#strangersWaiting >= MOST_WAITING) throw tooMany(MOST_WAITING);
    this.#strangersWaiting++;
    return this.#inTurn.stranger(task).finally(() => this.#strangersWaiting--);
  }

  /** Counted before it is checked, so that many at once don't slip through. */
  #countTries(limits: readonly (readonly [key: string, most: number])[]): void {
    const now = Date.now();
    for (const [key, times] of this.#tries) {
      const recent = times.filter((time) => time + WINDOW_MS > now);
      if (recent.length) this.#tries.set(key, recent);
      else this.#tries.delete(key);
    }
    for (const [key, most] of limits) {
      const times = this.#tries.get(key) ?? [];
      if (times.length >= most) throw tooMany(Math.ceil(((times[0] ?? now) + WINDOW_MS - now) / 1000));
    }
    for (const [key] of limits) this.#tries.set(key, [...(this.#tries.get(key) ?? []), now]);
  }

  async isRight(asker: Asker, email: string, secret: string, kept: SecretHash | undefined): Promise<boolean> {
    const own = JSON.stringify([email, asker.kind === 'known' && asker.device]);
    const sender = asker.kind === 'stranger' ? asker.sender : null;
    this.#countTries(
      sender === null
        ? [[own, TRIES]]
        : [
            [own, TRIES],
            [sender, TRIES_OF_SENDER],
          ],
    );
    const isRight = await this.#hash(asker.kind, () => isSecret(secret, kept));
    if (isRight) {
      this.#tries.delete(own);
      if (sender !== null) this.#tries.set(sender, this.#tries.get(sender)?.slice(1) ?? []);
    }
    return isRight;
  }

  newHash(kind: Asker['kind'], secret: string): Promise<SecretHash> {
    return this.#hash(kind, () => hashSecret(secret));
  }
}
