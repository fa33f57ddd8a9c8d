import { getUiLocaleKoEn } from '../../platform';
import { localizeReference } from '../text';
import type { SermonType } from '.';

const MARKERS = { 'one-point': '[ONE_POINT_SERMON]', 'multi-point': '[MULTI_POINT_SERMON]' } as const;

/** What preachers write to the AI rather than about the sermon, the longest first. */
const REQUEST_PHRASES = [
  /(?:본문의\s+)?모든\s+내용을?\s+자세하게\s+성경적으로\s+분석하고\s+30분\s+분량의\s+설교문으로\s+만들어줘/,
  /본문의\s+모든\s+내용을?\s+자세하게\s+성경적으로\s+분석하고/,
  /30분\s+분량의\s+설교문으로\s+만들어줘/,
  /설교문으로\s+만들어줘/,
  /설교\s*원고로?\s*만들어줘/,
  /설교문\s*작성해줘/,
  /설교\s*작성해줘/,
  /지문이\s+나오지\s+않게/,
  // Single words ask for something only at the end: "내 마음을 분석하고 회개하자" is a topic.
  /(?:\s*(?:만들어줘|작성해줘|분석하고|설교문으로|설교문|설교원고|30분\s+분량(?:으로)?))+[,\s~-]*$/,
];

/** The direction of an older sermon begins with its passage. */
export const generationTopic = (type: SermonType, reference: string, direction: string): string =>
  `${MARKERS[type]} [${reference}] ${direction.replace(/^\[[^\]]*\d[^\]]*\]\s*/, '')}`.trim();

/** A topic without the marker of its type and without the words of a request. */
export function sanitizeTopic(stored: string): string {
  const topic = stored.replace(/^\s*\[(?:ONE|MULTI)_POINT_SERMON\]\s*/i, '');
  const prefix = /^\[[^\]]+\]/.exec(topic)?.[0] ?? '';
  const cleaned = REQUEST_PHRASES.reduce(
    (rest, phrase) => rest.replace(phrase, ''),
    topic.slice(prefix.length),
  ).replace(/^[,\s~-]+|[,\s~-]+$/g, '');
  return prefix ? `${prefix} ${cleaned}`.trim() : cleaned || topic;
}

/** A draft's topic begins with its passage in brackets, which is named in the reader's language. */
export const topicInLanguage = (stored: string, locale: string): string =>
  sanitizeTopic(stored).replace(/(?<=^\[)[^\]]+|^[^[]+$/, (named) => localizeReference(named, locale));

const partsOf = (stored: string) => /^(?:\[([^\]]+)\])?\s*(.*)$/s.exec(sanitizeTopic(stored)) ?? [];

/** What a topic says besides its passage. */
export const wordsOfTopic = (stored: string): string => partsOf(stored)[2] ?? '';

/** What a sermon is called when the AI gave it no title: its direction, else its passage. */
export const titleOfTopic = (stored: string): string =>
  wordsOfTopic(stored) || localizeReference(partsOf(stored)[1] ?? '', getUiLocaleKoEn());
