import { type Fields, isPlainObject, listOf, textOf } from '../../platform';
import {
  hasVerseNumber,
  type PassageReference,
  parseReferenceText,
  parseSingleReference,
  readPassages,
} from '../../scripture/references';
import { localizeReference, sermonReferenceOf } from '../text';

/** The key verses that somebody studied, without those that only stand in for them. */
export const studiedKeyVerses = (value: unknown): unknown[] =>
  listOf(value).filter(
    (item) => !isPlainObject(item) || item.importance !== '본문 핵심 구절' || Boolean(item.theological),
  );

/** The sermon's passage as it is stored; empty when it names none. */
export function passageTextOf(sermon: Fields): string {
  const own = sermonReferenceOf({ ...sermon, title: '' });
  if (textOf(sermon.bible_reference).trim() && readPassages(own).passages.length) return own;
  if (hasVerseNumber(own) && (sermon.bible_reference || own !== textOf(sermon.topic).trim())) return own;
  const inTopic = [...textOf(sermon.topic).matchAll(/\[([^[\]]+)\]/g)].map(([, inner = '']) => inner.trim());
  return inTopic.find(parseReferenceText) ?? (parseSingleReference(own) ? own : '');
}

export const displayReference = (sermon: Fields, locale: string): string =>
  localizeReference(passageTextOf(sermon), locale);

/** A reference as the passage picker holds it. */
export function pickablePassage(reference: string): PassageReference | null {
  const [{ whole = undefined, ...passage } = {}] = readPassages(reference).passages;
  return 'book' in passage && whole !== 'book' ? passage : null;
}
