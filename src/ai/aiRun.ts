import { type Cancelable, errorMessage, hasErrorCode, wait } from '../platform';
import { errorHttpStatus, isAbortLikeError, retryDelayMs } from './aiErrors';
import { noAnswer } from './asking/answerFaults';

const MOST_FAILURES = 5;

/** Too much to do, or an error of its own. */
const isBusy = (error: unknown): boolean => [429, 500, 502, 503, 504].includes(errorHttpStatus(error) ?? 0);

/**
 * The requests of one long task. When so many in a row got no answer or half of one, trying on helps no more: nothing
 * further is sent, and the task ends with what it has. A busy server is asked once more after a pause, and a model that
 * gave no answer may do better at another request; after the second such answer in a row it has refused.
 */
export class AiRun {
  #failures = 0;
  #last: unknown;
  #hasRefused = false;
  #said = '';

  constructor(readonly options: Cancelable = {}) {}

  /** Why the task has ended; undefined while it goes on. */
  get failure(): unknown {
    return this.#failures >= MOST_FAILURES ? this.#last : undefined;
  }

  async ask(request: () => Promise<string>): Promise<string> {
    // Not the failure itself: what had come with it is used already.
    if (this.failure) throw Object.assign(new Error(errorMessage(this.failure)), { nonRetryable: true });
    try {
      const answer = await this.#askPatiently(request);
      // Two questions have two answers.
      if (answer === this.#said && !answer.includes('{')) throw noAnswer(answer);
      this.#said = answer;
      this.#failures = 0;
      this.#hasRefused = false;
      return answer;
    } catch (error) {
      if (isAbortLikeError(error)) throw error;
      if (hasErrorCode(error, 'AI_ANSWER_REFUSED') && !this.#hasRefused) {
        this.#hasRefused = true;
        throw Object.assign(error as Error, { mayGoOn: true });
      }
      this.#failures += 1;
      this.#last = error;
      throw this.failure && error instanceof Error ? Object.assign(error, { nonRetryable: true }) : error;
    }
  }

  async #askPatiently(request: () => Promise<string>): Promise<string> {
    try {
      return await request();
    } catch (error) {
      if (!isBusy(error)) throw error;
      await wait(retryDelayMs(error, 0, errorHttpStatus(error)), this.options);
      return request().catch((again) => {
        if (isBusy(again)) this.#failures = MOST_FAILURES;
        throw again;
      });
    }
  }
}
