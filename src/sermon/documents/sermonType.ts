import { type Fields, listOf, parseJsonLoose, textOf } from '../../platform';
import { subPointsOf } from '../outline/mainPoints';
import { hasOnePointOutline } from '../outline/onePointText';
import { isPericopeManuscript, isPericopePoint } from '../outline/pericope';
import { contentAsText } from '../text/plainText';
import { parseSermonBody } from './mainText';

export const SERMON_TYPES = ['one-point', 'multi-point'] as const;
export type SermonType = (typeof SERMON_TYPES)[number];

/** They mark the type among a sermon's tags. */
export const SERMON_TYPE_TAGS = {
  'one-point': '__SERMON_TYPE_ONE_POINT__',
  'multi-point': '__SERMON_TYPE_MULTI_POINT__',
} as const;

export function detectSermonType(record: Fields | null): SermonType | null {
  if (!record) return null;
  const tags = listOf(parseJsonLoose(record.tags));
  const marked =
    SERMON_TYPES.find((type) => type === record.sermon_type) ??
    SERMON_TYPES.find((type) => tags.includes(SERMON_TYPE_TAGS[type]));
  if (marked) return marked;
  const body = parseSermonBody(record.body);
  if (body.length > 1) return 'multi-point';
  const text = contentAsText(record.content);
  if (hasOnePointOutline(text)) return 'one-point';
  if (isPericopeManuscript(text)) return 'multi-point';
  // The oldest records tell it only by the shape of their main point.
  const [first] = body;
  if (!first) return null;
  if (isPericopePoint(first)) return 'multi-point';
  const titles = subPointsOf(first)
    .map(({ title }) => textOf(title))
    .join(' ');
  if (/Hook|Big Idea/i.test(titles)) return 'one-point';
  return /Text|Theology|Demand|Christiform|본문|신학|요구/i.test(titles) ? 'multi-point' : null;
}
