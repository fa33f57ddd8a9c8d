import { errorMessage } from '../platform';
import { isTransientAiError } from './aiErrors';

const MOST_FAILURES = 5;

/**
 * The requests of one long task. When so many in a row got no answer or half of one, waiting for the connection helps
 * no more: nothing further is sent, and the task ends with what it has.
 */
export class AiRun {
  #failures = 0;
  #reason = '';

  get isLost(): boolean {
    return this.#failures >= MOST_FAILURES;
  }

  async ask(request: () => Promise<string>): Promise<string> {
    if (this.isLost) throw Object.assign(new Error(this.#reason), { nonRetryable: true });
    try {
      const answer = await request();
      this.#failures = 0;
      return answer;
    } catch (error) {
      if (isTransientAiError(error)) this.#failures += 1;
      this.#reason = errorMessage(error);
      throw this.isLost && error instanceof Error ? Object.assign(error, { nonRetryable: true }) : error;
    }
  }
}
