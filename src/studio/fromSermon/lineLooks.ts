// How a line is marked. Lines that begin or end alike have the same look, whatever sign or word the preacher took.

import { widthInLetters } from '../../deck';
import { VERSE_NUMBER } from '../../sermon';

export interface Look {
  /** The same for all lines that look alike. */
  name: string;
  /**
   * A `number` stands before a title as in any list, "1.", "(2)", "C)" or "③", a `sign` is "■ …" or "Scene 2".
   * Other lines may look alike by chance or for another reason: the `weak` "HERE LIES THOMAS PELL", "[물을 마신다]" in
   * `brackets`, "- The road" like the `item` of a list, "Isaiah writes:" with its `colon`, and a `bare` short one.
   */
  kind: 'part' | 'number' | 'sign' | 'weak' | 'brackets' | 'item' | 'colon' | 'bare';
  /** The number, as in "Scene 2", "1막" or "v. 4". It rises from title to title. */
  figure?: number;
  /** The place of a letter or a word that counts: 2 for "B." and "둘째". */
  place?: number;
  /** A word stands with the number. Sentences begin so, too ("다윗은 3년 동안 …"), so titles must count one by one. */
  isWithWords?: boolean;
  /** The line says nothing but its number, as the days of a diary. */
  isAlone?: boolean;
}

const COUNTERS: readonly (readonly [name: string, start: RegExp])[] = [
  ['1.1', /^\d{1,2}(?:\.\d{1,2})+(?=[.)]?\s)/],
  // Not the day "1919. 3. 1."
  ['1', /^\d{1,4}(?:\s?[-~–,]\s?\d{1,4})*(?!\.\s?\d)/],
  ['❶', /^❶/],
  ['I', new RegExp(`^(?!${VERSE_NUMBER})[IVX]+(?=[.):])`)],
  // Not "v. 4" or "vv. 5-6".
  ['i', /^(?!vv?\.\s?\d)[ivx]+(?=[.)])/],
  // Not "C. S. 루이스".
  ['A', /^[A-Z](?=[.):](?!\s?[A-Z]\.))/],
  ['a', /^(?!v\.\s?\d)[a-z](?=[.)])/],
  ['가', /^[가나다라마바사아자차카타파하](?=[.)])/],
  ['一', /^[一二三四五六七八九十]+(?=[.、)])/],
  ['첫째', /^(?:첫|두|세|네|다섯|여섯|일곱|여덟|아홉|열)\s?번째|^(?:첫|둘|셋|넷|다섯|여섯|일곱|여덟|아홉|열)째/],
  ['first', /^(?:first|second|third|fourth|fifth|sixth|seventh|eighth|ninth|tenth)(?:ly)?(?!\p{L})/iu],
  ['one', /^(?:하나|둘|셋|넷|다섯|여섯|일곱|one|two|three|four|five|six|seven)(?=\s*(?:[\p{P}\p{S}]|$))/iu],
];

const COUNTING_WORDS = [
  '첫|하나|first|one',
  '[둘두]|second|two',
  '[셋세]|third|three',
  '[넷네]|four',
  '다섯|fifth|five',
];

function placeOf(name: string, counter: string): number | undefined {
  if (/^a$/i.test(name)) return counter.toLowerCase().charCodeAt(0) - 'a'.charCodeAt(0) + 1;
  const place = COUNTING_WORDS.findIndex((words) => new RegExp(`^(?:${words})`, 'i').test(counter));
  return place < 0 ? undefined : place + 1;
}

function counterOf(text: string) {
  for (const [name, start] of COUNTERS) {
    const [counter] = start.exec(text) ?? [];
    if (counter) return { name, counter, rest: text.slice(counter.length) };
  }
  return undefined;
}

/** Writes every number in a circle as "❶", one in brackets as "(1)", and "1-1" as "1.1". */
const withPlainNumbers = (text: string): string =>
  text
    .replace(/\p{No}/gu, (sign) => {
      const written = sign.normalize('NFKC');
      return /^\D/.test(written) && written !== sign ? written : '❶';
    })
    .normalize('NFKC')
    .replace(/^(\d{1,2})-(?=\d{1,2}[.)]?\s)/, '$1.');

/** A particle behind the number makes the line a sentence: "6절에 보면 …". */
const HAS_PARTICLE = /\p{L}(?:에서?|[은는을를이가의로과와도])$/u;
const IS_OF_BIBLE = /^(?:vv?\.|verses? |절|장)/i;
/** So many words may stand before the number: "Move 2", "v. 4", "Myth #1", "Main Point 3". */
const MOST_WORDS_BEFORE = 3;

/** A number without any sign. It counts titles only where all are short and begin with one: "1 떠난 아들". */
export const BARE_NUMBER = /^(\d{1,3})\s+\p{L}/u;
const MOST_BEHIND_BARE_NUMBER = 20;
/** "22 여호와의 인자와 긍휼이 무궁하시므로 …" is a verse. */
function bareLook(text: string): Look {
  const figure = Number(BARE_NUMBER.exec(text)?.[1]);
  const place = widthInLetters(text) > MOST_BEHIND_BARE_NUMBER ? Infinity : figure;
  return { name: '1 …', kind: 'sign', figure, place, isWithWords: true };
}

/** The look of a line that begins with a number: "1.", "Main Point 1", "3절". `signs` stand before it. */
function countedLook(text: string, signs: string): Look | undefined {
  if (!signs && BARE_NUMBER.test(text)) return bareLook(text);
  // Each with the blank behind it: "Main ", "Point ", "1 "
  const words = text.split(/(?<=[\s.])(?=\S)|(?<=[\p{L}#-])(?=\d)/u).slice(0, MOST_WORDS_BEFORE + 1);
  for (const [count] of words.entries()) {
    const before = words.slice(0, count).join('');
    const found = /^[\p{L}\s.#-]*$/u.test(before) && counterOf(text.slice(before.length));
    if (!found) continue;
    const { name, counter, rest } = found;
    const [unit = ''] = name === '1' ? (/^\p{L}{1,3}/u.exec(rest) ?? []) : [];
    const [end = ''] = /^(?:[.)\]]|\p{M}+)/u.exec(rest) ?? [];
    if (HAS_PARTICLE.test(unit)) continue;
    const place = placeOf(name, counter);
    if (!count && !unit && (end || name === '❶')) return { name: signs + name + end, kind: 'number', place };
    // Only the first letter of each word counts, so that "v. 4" and "vv. 5-6" are alike.
    const initials = words.slice(0, count).map(([initial]) => initial!.toLowerCase());
    return {
      // "둘째, …" counts, "둘째 아들은 …" doesn't.
      name: [signs, ...initials, name, unit, /^,/.test(rest) ? ',' : ''].join(''),
      kind: 'sign',
      place,
      figure: name === '1' ? Number.parseInt(counter, 10) : undefined,
      isWithWords: (count > 0 || unit !== '') && !IS_OF_BIBLE.test(before || unit),
      isAlone: !/\p{L}{2}/u.test(rest.slice(unit.length)),
    };
  }
  return undefined;
}

/** Text begins with these, not a title: quotation marks, dots before what goes on, and the sign of a remark. */
const OPENS_TEXT = /^(?:["'`“”‘’«※]|\.\.)/;
/** The look of a line with signs before it, or around it: "■ …", "- … -". */
function signLook(text: string, signs: string): Look | undefined {
  // All emoji are one sign: one title has a flame, the next a house.
  const sign = signs.trim().replace(/^\p{Emoji_Presentation}.*/su, '🔥');
  // A bracket belongs to the signs only if it began with them: not in "■ The road (3 min)".
  const end = /\p{Ps}/u.test(sign) ? /[\p{Pe}\p{S}\p{Pd}*=#_]+$/u : /[\p{S}\p{Pd}*=#_]+$/u;
  const [closing = ''] = end.exec(text) ?? [];
  // A single dash or dot marks an item of a list.
  const isOfList = /^[-–—•*·]$/.test(sign) && !closing;
  return sign && !isOfList ? { name: closing ? `${sign}…${closing}` : sign, kind: 'sign' } : undefined;
}

/**
 * The look of a line that ends with a number in brackets: "도입 (3분)", "떠나는 아들 (11-13절)", "Hungry (3 min)"; not of a
 * sentence with its full stop.
 */
function endLook(text: string): Look | undefined {
  const [, before = '', after = ''] =
    /[^\s.…]\s*\((?:(\p{L})\p{L}*\.?\s*)?\d+(?:\s?[-~–,]\s?\d+)*\s*(\p{L}*)\)$/u.exec(text) ?? [];
  return before || after ? { name: `…(${before}1${after})`, kind: 'sign' } : undefined;
}

const isInCapitals = (text: string) => /\p{Lu}{2}/u.test(text) && !/[\p{Ll}\p{Lo}]/u.test(text);

function weakLook(text: string): Look | undefined {
  if (isInCapitals(text)) return { name: 'CAPITALS', kind: 'weak' };
  // Two parts with a dash between them: "Famine — when the bread runs out".
  if (/\s[-–—]\s/.test(text)) return { name: '-', kind: 'weak' };
  // A passage at the end: "The altar at Bethel, Genesis 12:8".
  return /\p{L}\s?\d+:\d[\d\s,~–-]*\)?$/u.test(text) ? { name: '1:1', kind: 'weak' } : undefined;
}

export function looksOf(line: string): Look[] {
  const text = withPlainNumbers(line.trim());
  // No titles: a remark in round brackets, and the years of a life, "1933 - 2024".
  if (OPENS_TEXT.test(text) || /^\((?:[^()]|\([^()]*\))*\)$/.test(text) || !/\p{L}/u.test(text)) return [];
  const [signs = ''] = /^[\p{P}\p{S}\p{M}\s]*/u.exec(text) ?? [];
  const counted = countedLook(text.slice(signs.length), signs.trim());
  if (/^\[[^[\]]*\]$/.test(text)) return counted?.isAlone ? [] : [{ name: '[…]', kind: 'brackets' }];
  // A number behind other words may be the title's own: in ">> Rest on the seventh" the sign is the mark.
  const isBySign = !counted || counted.isWithWords;
  const marks = [counted, isBySign ? signLook(text, signs) : undefined, endLook(text)].flatMap((look) => look ?? []);
  return marks.length ? marks : [weakLook(text)].flatMap((look) => look ?? []);
}
