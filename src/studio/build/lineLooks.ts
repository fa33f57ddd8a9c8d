// How a line is marked. Lines that begin or end alike have the same look, whatever sign or word the preacher took.

import { VERSE_NUMBER } from '../../sermon';

export interface Look {
  /** The same for all lines that look alike. */
  name: string;
  /** A number as in any list: "1.", "(2)", "C)", "③". */
  isPlain?: boolean;
  /** The number behind or before a word, as in "Scene 2", "1막", "v. 4": it counts on. */
  number?: number;
  /** The line has nothing but that, as the days of a diary. */
  isAlone?: boolean;
  /** "[떠난 아들]", as preachers also write what they are to do. */
  isInBrackets?: boolean;
  /** A look that other lines have by chance, too: "HERE LIES THOMAS PELL". */
  isWeak?: boolean;
}

const COUNTERS: readonly (readonly [name: string, start: RegExp])[] = [
  ['1.1', /^\d{1,2}(?:\.\d{1,2})+(?=[.)]?\s)/],
  // Not the day "1919. 3. 1."
  ['1', /^\d{1,4}(?:\s?[-~–,]\s?\d{1,4})*(?!\.\s?\d)/],
  ['❶', /^❶/],
  ['I', new RegExp(`^(?!${VERSE_NUMBER})[IVX]+(?=[.):])`)],
  ['i', new RegExp(`^(?!${VERSE_NUMBER})[ivx]+(?=[.)])`)],
  // Not "C. S. 루이스".
  ['A', /^[A-Z](?=[.)](?!\s?[A-Z]\.))/],
  ['a', /^[a-z](?=[.)])/],
  ['가', /^[가나다라마바사아자차카타파하](?=[.)])/],
  ['一', /^[一二三四五六七八九十]+(?=[.、)])/],
  ['첫째', /^(?:첫|두|세|네|다섯|여섯|일곱|여덟|아홉|열)\s?번째|^(?:첫|둘|셋|넷|다섯|여섯|일곱|여덟|아홉|열)째/],
  ['first', /^(?:first|second|third|fourth|fifth|sixth|seventh|eighth|ninth|tenth)(?:ly)?(?!\p{L})/iu],
  ['one', /^(?:하나|둘|셋|넷|다섯|여섯|일곱|one|two|three|four|five|six|seven)(?=\s*(?:[\p{P}\p{S}]|$))/iu],
];

function counterOf(text: string) {
  for (const [name, start] of COUNTERS) {
    const [counter] = start.exec(text) ?? [];
    if (counter) return { name, counter, rest: text.slice(counter.length) };
  }
  return undefined;
}

/** Each of the many signs for a number in a circle or in brackets as what it stands for. */
const withPlainNumbers = (text: string): string =>
  text
    .replace(/\p{No}/gu, (sign) => {
      const written = sign.normalize('NFKC');
      return /^\D/.test(written) && written !== sign ? written : '❶';
    })
    .normalize('NFKC');

function countedLook(text: string, signs: string): Look | undefined {
  const [, letter = '', word = ''] =
    /^((\p{L})\p{L}{0,9}[.\s]*)(?=\d|[IVX]+[\s.:)]|(?:one|two|three|four|five|six|seven)\b)/iu.exec(text) ?? [];
  const found = counterOf(text) ?? (letter ? counterOf(text.slice(letter.length)) : undefined);
  if (!found) return undefined;
  const { name, counter, rest } = found;
  const hasWord = !text.startsWith(counter);
  const [unit = ''] = name === '1' ? (/^\p{L}{1,3}/u.exec(rest) ?? []) : [];
  const [end = ''] = /^(?:[.)\]]|\p{M}+)/u.exec(rest) ?? [];
  if (!hasWord && !unit && (end || name === '❶')) return { name: signs + name + end, isPlain: true };
  return {
    name: `${signs}${hasWord ? word.toLowerCase() : ''}${name}${unit}`,
    number: name === '1' ? Number.parseInt(counter, 10) : undefined,
    isAlone: !/\p{L}{2}/u.test(rest.slice(unit.length)),
  };
}

/** Quotation marks, and dots before what goes on. */
const OPENS_TEXT = /^(?:["'`“”‘’«]|\.\.)/;
/** "■", "<", "##", "- … -" */
function signLook(text: string, signs: string): Look | undefined {
  const sign = signs.trim();
  const [closing = ''] = /[\p{Pe}\p{S}\p{Pd}*=#_]+$/u.exec(text) ?? [];
  if (!sign || OPENS_TEXT.test(sign)) return undefined;
  // A single one of these is of a list, or marks a remark. A line in round brackets is one.
  if (sign === '(') return undefined;
  if (/^[-–—•*·]$/.test(sign) && !closing) return undefined;
  return { name: closing ? `${sign}…${closing}` : sign, isInBrackets: sign === '[' && closing !== '' };
}

/** "도입 (3분)", "떠나는 아들 (11-13절)", "Hungry (3 min)" */
function endLook(text: string): Look | undefined {
  const [, before = '', after = ''] =
    /\S\s*\((?:(\p{L})\p{L}*\.?\s*)?\d+(?:\s?[-~–,]\s?\d+)*\s*(\p{L}*)\)$/u.exec(text) ?? [];
  return (before || after) && !OPENS_TEXT.test(text) ? { name: `…(${before}1${after})` } : undefined;
}

const isInCapitals = (text: string) => /\p{Lu}{2}/u.test(text) && !/[\p{Ll}\p{Lo}]/u.test(text);

export function looksOf(line: string): Look[] {
  const text = withPlainNumbers(line.trim());
  // "1933 - 2024"
  if (!/\p{L}/u.test(text)) return [];
  const [signs = ''] = /^[\p{P}\p{S}\p{M}\s]*/u.exec(text) ?? [];
  const counted = OPENS_TEXT.test(signs) ? undefined : countedLook(text.slice(signs.length), signs.trim());
  const looks = [
    counted ?? signLook(text, signs),
    endLook(text),
    isInCapitals(text) ? { name: 'CAPITALS', isWeak: true } : undefined,
  ];
  return looks.flatMap((look) => look ?? []);
}
