import { isPlainObject } from '../../platform';

const ENDED = /(?:[.!?…。！？]["'”’)\]」』]*|아멘|amen)$/i;
const LAST_END = /^.*(?:[.!?…。！？]["'”’)\]」』]*)(?=\s)/s;

/** A text whose model stopped at its limit, without the sentence that it left half written. */
export function atSentenceEnd(text: string): string {
  const written = text.trimEnd();
  return ENDED.test(written) ? written : (LAST_END.exec(written)?.[0] ?? written);
}

/** Only texts with a whole sentence lose anything: titles and names have none. */
export function atSentenceEndDeep<T>(value: T): T {
  const ended = (part: unknown): unknown => {
    if (typeof part === 'string') return atSentenceEnd(part);
    if (Array.isArray(part)) return part.map(ended);
    return isPlainObject(part)
      ? Object.fromEntries(Object.entries(part).map(([name, field]) => [name, ended(field)]))
      : part;
  };
  return ended(value) as T;
}
