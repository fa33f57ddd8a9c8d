/*
 * Finds numbers with a Korean counting word in an analysis and picks the few sentences that can
 * carry a slide of their own. The patterns decide what counts as such a number, and the normalized
 * comparison keeps the same sentence from being picked twice.
 */
import { type SermonAnalysis, type SlideItem, splitSlideSentences } from '../../deck';

export const normalizeForCompare = (text: string): string =>
  text
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\s\p{P}]/gu, '');
/**
 * Two texts of nothing but spaces and punctuation don't count as the same.
 */
export const sameNormalizedText = (a: string, b: string): boolean =>
  !!normalizeForCompare(a) && normalizeForCompare(a) === normalizeForCompare(b);

/**
 * The lookbehind refuses the tail of a longer number, a range, a verse or a date: neither the 16
 * of "3:16" nor the 5 of "3월 5일" is taken.
 */
const NUMBER = String.raw`(?<![\d.,:~\-–/]|[월시] ?)(?:\d{1,3}(?:,\d{3})+|\d+(?:\.\d+)?)`;
/** Neither a fraction nor a year of the calendar. */
const COUNTER = String.raw`가지|개월|퍼센트|차례|시간|분(?!의)|(?<!\d{4})년|년(?= ?(?:간|동안|전|만에))|[일번명배곳달개세%]`;
/**
 * After the counter only a listed syllable may follow directly in Hangul, so "3번째" is no callout.
 */
const CALLOUT = new RegExp(
  `${NUMBER}(?:${COUNTER})(?=$|[^가-힣]|[이가은는을를의에와과도만로으까부간동씩쯤후전반밖뿐마나])`,
  'g',
);

export const findNumberCallouts = (text: string): string[] =>
  [...new Set(text.match(CALLOUT))].filter(({ length }) => length <= 10);

/** The sentences that are worth a slide for their number. */
export function numberItems({ bigIdea, points, decisionCall }: SermonAnalysis): SlideItem[] {
  const texts = [
    bigIdea,
    ...points.flatMap(({ oneLine, explain, application }) => [oneLine, explain, application]),
    decisionCall,
  ];
  const items: SlideItem[] = [];
  for (const text of texts.flatMap(splitSlideSentences)) {
    const [value] = findNumberCallouts(text);
    if (
      value &&
      text.length <= 110 &&
      !items.some((item) => item.value === value || sameNormalizedText(item.text, text))
    )
      items.push({ label: '', text, value });
  }
  // One sentence over 70 characters anywhere in the list leaves room for the first item only.
  return items.slice(0, items.every(({ text }) => text.length <= 70) ? 3 : 1);
}
