// What the three requests for slides share: a second try, and the last good answer of each sermon.

import { sha256 } from 'hash-wasm';
import { type Cancelable, type Fields, fieldsOf, hasErrorCode, parseJsonLoose } from '../../../platform';
import { deckRecordStore, type TextStore } from '../../model/deckRecords';

export interface AttemptOptions extends Cancelable {
  onProgress?(progress: { stage: 'planning' | 'retrying' }): void;
  /** No second attempt after an invalid answer. */
  noRetry?: boolean;
}

/** Asks again once after an invalid answer, and once without its hints where an older service refuses those. */
export async function askInAttempts<Answer>(
  ask: (hints: object) => Promise<Answer>,
  hints: object,
  { signal, onProgress, noRetry }: AttemptOptions,
): Promise<{ answer: Answer; attempts: number }> {
  let [attempts, sent] = [1, hints];
  for (;;) {
    signal?.throwIfAborted();
    onProgress?.({ stage: attempts === 1 ? 'planning' : 'retrying' });
    try {
      const answer = await ask(sent);
      signal?.throwIfAborted();
      return { answer, attempts };
    } catch (error) {
      if (hasErrorCode(error, 'VALIDATION_ERROR') && Object.keys(sent).length) sent = {};
      else if (hasErrorCode(error, 'AI_OUTPUT_INVALID') && attempts === 1 && !noRetry) attempts++;
      else throw error;
    }
  }
}

export interface CacheDeps {
  /** By default the decks' own store; null for none. */
  cache?: TextStore | null;
  sha256?(text: string): Promise<string> | string;
  now?(): number;
}

const sha256Hex = async (text: string) => sha256(text);

/** A cache that fails only costs a request. */
async function unlessFailing<Value>(task: () => Promise<Value> | Value): Promise<Value | undefined> {
  try {
    return await task();
  } catch (error) {
    console.warn('[pptStudio] The cache of AI answers is not available.', error);
    return undefined;
  }
}

export async function answerCache(
  key: string,
  request: object,
  { cache = deckRecordStore, sha256 = sha256Hex, now = Date.now }: CacheDeps,
) {
  const hash = (await unlessFailing(() => sha256(JSON.stringify({ v: 1, ...request })))) ?? '';
  const store = hash ? cache : null;
  return {
    hash,
    /** Empty unless it answers this very request. */
    async read(): Promise<Fields> {
      const entry = fieldsOf(parseJsonLoose(await unlessFailing(() => store?.getItem(key))));
      return entry.hash === hash ? entry : {};
    },
    write: (answer: object) =>
      unlessFailing(() => store?.setItem(key, JSON.stringify({ hash, ...answer, createdAt: now() }))),
  };
}
