import { isPlainObject } from '../platform';

const PLAIN_WORDS: readonly (readonly [label: RegExp, plain: string])[] = [
  [/\b(?:ostrel|pellisand)\b(?:['’]s)?|(?:오스트렐|펠리[샌산잔젠]드)의?/giu, ''],
  [/\bchristiform\s+transformation\b/giu, 'Response to the passage'],
  [/\s*·\s*christiform\b/giu, ''],
  [/\bchristiform(?:ity)?\b/giu, 'Response'],
  [/\bpericopal\s+theology\b/giu, 'Main teaching of the passage'],
  // The English outline explains its heading with these words.
  [/\bbig[\s-]+idea\b(?:\s*\(central message\))?/giu, 'Central message'],
  [/빅\s*아이디어/gu, '중심 메시지'],
  // As the gloss of a section's heading only: in a sentence it says what sanctification is.
  [/(?<=Response to the passage \()그리스도를 닮아감(?=\))/gu, '본문에 대한 응답'],
];

/** A congregation shouldn't hear the names of the preaching methods' founders, nor their technical terms. */
export const neutralizeMethodLabels = (text: string): string =>
  PLAIN_WORDS.reduce((changed, [label, plain]) => changed.replace(label, plain), text);

function neutralized(value: unknown): unknown {
  if (typeof value === 'string') return neutralizeMethodLabels(value);
  if (Array.isArray(value)) return value.map(neutralized);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, neutralized(field)]));
}

/** A copy in which every text is plain; the keys stay. */
export const neutralizeMethodLabelsDeep = <T>(value: T): T => neutralized(value) as T;
