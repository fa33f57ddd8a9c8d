import { isPlainObject } from '../../platform';

const ENDED = /(?:[.!?…。！？]["'”’)\]」』]*|아멘|amen)$/i;
const LAST_END = /^.*(?:[.!?…。！？]["'”’)\]」』]*)(?=\s)/s;

/** A text whose model stopped at its limit, without the sentence that it left half written. */
export function atSentenceEnd(text: string): string {
  const written = text.trimEnd();
  return ENDED.test(written) ? written : (LAST_END.exec(written)?.[0] ?? written);
}

const lettersOf = (text: string): string => text.replace(/\\[nrt]|[^\p{L}\p{N}]/gu, '');
const ENOUGH_TO_TELL = 12;

/**
 * What was read from such an answer. Only the text in which the answer stops loses anything: "1. Home" and "Rom. 8:1"
 * have a full stop, too.
 */
export function atSentenceEndDeep<T>(value: T, answer: string): T {
  const written = lettersOf(answer);
  const ended = (part: unknown): unknown => {
    if (typeof part === 'string')
      return written.endsWith(lettersOf(part).slice(-ENOUGH_TO_TELL)) ? atSentenceEnd(part) : part;
    if (Array.isArray(part)) return part.map(ended);
    return isPlainObject(part)
      ? Object.fromEntries(Object.entries(part).map(([name, field]) => [name, ended(field)]))
      : part;
  };
  return ended(value) as T;
}
