import { isPlainObject } from '../../platform';

const ENDED = /(?:[.!?…。！？]["'”’)\]」』]*|아멘|amen)$/i;
const LAST_END = /^.*(?:[.!?…。！？]["'”’)\]」』]*)(?=\s)/s;

/** A text up to its last whole sentence, for a model that stopped at its limit. */
export function atSentenceEnd(text: string): string {
  const written = text.trimEnd();
  return ENDED.test(written) ? written : (LAST_END.exec(written)?.[0] ?? written);
}

/** The start of a text, `most` characters or less. It ends with a sentence if one ends in its second half, else a word. */
export function startOfText(text: string, most: number): string {
  if (text.length <= most) return text;
  const start = text.slice(0, most + 1);
  const whole = [LAST_END.exec(start)?.[0] ?? '', start.replace(/\s+\S*$/, '')];
  return whole.find((part) => part.length > most / 2 && part.length <= most) ?? text.slice(0, most);
}

/** The end of a text in the same way: it begins with a sentence, else with a word. */
export function endOfText(text: string, most: number): string {
  if (text.length <= most) return text;
  const end = text.slice(-most - 1);
  const whole = [/(?<=[.!?…。！？]["'”’)\]」』]*\s+)\S.*/s.exec(end)?.[0] ?? '', end.replace(/^\S*\s+/, '')];
  return whole.find((part) => part.length > most / 2 && part.length <= most) ?? text.slice(-most);
}

const lettersOf = (text: string): string => text.replace(/\\[nrt]|[^\p{L}\p{N}]/gu, '');
const ENOUGH_TO_TELL = 12;

/** An answer in JSON that was cut. Only the text with which it ends loses its half sentence; all others are whole. */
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
