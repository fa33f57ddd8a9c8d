import { errorMessage } from '../platform';
import { isAbortLikeError } from './aiErrors';

const MOST_FAILURES = 5;

/**
 * The requests of one long task. When so many in a row got no answer or half of one, trying on helps no more: nothing
 * further is sent, and the task ends with what it has.
 */
export class AiRun {
  #failures = 0;
  #last: unknown;

  /** Why the task has ended; undefined while it goes on. */
  get failure(): unknown {
    return this.#failures >= MOST_FAILURES ? this.#last : undefined;
  }

  async ask(request: () => Promise<string>): Promise<string> {
    // Not the failure itself: what had come with it is used already.
    if (this.failure) throw Object.assign(new Error(errorMessage(this.failure)), { nonRetryable: true });
    try {
      const answer = await request();
      this.#failures = 0;
      return answer;
    } catch (error) {
      if (isAbortLikeError(error)) throw error;
      this.#failures += 1;
      this.#last = error;
      throw this.failure && error instanceof Error ? Object.assign(error, { nonRetryable: true }) : error;
    }
  }
}
