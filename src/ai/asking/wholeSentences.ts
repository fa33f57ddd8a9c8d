import { isPlainObject } from '../../platform';

const ENDED = /(?:[.!?…。！？]["'”’)\]」』]*|아멘|amen)$/i;
const LAST_END = /^.*(?:[.!?…。！？]["'”’)\]」』]*)(?=\s)/s;

/** A text whose model stopped at its limit, without the sentence that it left half written. */
export function atSentenceEnd(text: string): string {
  const written = text.trimEnd();
  return ENDED.test(written) ? written : (LAST_END.exec(written)?.[0] ?? written);
}

/** So much of a text as has room, up to the end of a sentence, else of a word. Verses often have no full stop. */
export function startOfText(text: string, most: number): string {
  if (text.length <= most) return text;
  const start = text.slice(0, most + 1);
  const whole = [LAST_END.exec(start)?.[0] ?? '', start.replace(/\s+\S*$/, '')];
  return whole.find((part) => part.length > most / 2 && part.length <= most) ?? text.slice(0, most);
}

/** The same from behind: it begins with a sentence, else with a word. */
export function endOfText(text: string, most: number): string {
  if (text.length <= most) return text;
  const end = text.slice(-most - 1);
  const whole = [/(?<=[.!?…。！？]["'”’)\]」』]*\s+)\S.*/s.exec(end)?.[0] ?? '', end.replace(/^\S*\s+/, '')];
  return whole.find((part) => part.length > most / 2 && part.length <= most) ?? text.slice(-most);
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
