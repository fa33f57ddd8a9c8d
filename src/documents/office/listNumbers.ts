// The numbers and letters that a word processor puts before the paragraphs of a list; no file holds them as text.

export interface ListLevel {
  start: number;
  format: string;
  /** With "%1" for the number of the first level, "%2" for that of the second … */
  text: string;
  /** It begins anew after each paragraph of a level above this one; its own depth where nothing else is said. */
  restartsBelow?: number;
  /** The numbers of the levels above stand in it as plain ones. */
  isLegal?: boolean;
}

const run = (first: string, count: number): string[] =>
  Array.from({ length: count }, (_, at) => String.fromCodePoint((first.codePointAt(0) ?? 0) + at));

const HANJA = [...'一二三四五六七八九十'];
const LETTERS: Readonly<Record<string, readonly string[]>> = {
  lowerLetter: run('a', 26),
  upperLetter: run('A', 26),
  ganada: [...'가나다라마바사아자차카타파하'],
  chosung: [...'ㄱㄴㄷㄹㅁㅂㅅㅇㅈㅊㅋㅌㅍㅎ'],
  decimalEnclosedCircle: run('①', 20),
  circledUpperLetter: run('Ⓐ', 26),
  circledLowerLetter: run('ⓐ', 26),
  circledGanada: run('㉮', 14),
  circledChosung: run('㉠', 14),
  circledHanja: run('㊀', 10),
  koreanDigital: [...'일이삼사오육칠팔구십'],
  koreanCounting: '하나 둘 셋 넷 다섯 여섯 일곱 여덟 아홉 열'.split(' '),
  stems: [...'갑을병정무기경신임계'],
  ideographTraditional: [...'甲乙丙丁戊己庚辛壬癸'],
  ideographDigital: HANJA,
  chineseCounting: HANJA,
  japaneseCounting: HANJA,
  taiwaneseCounting: HANJA,
};

const ROMAN = Object.entries({
  m: 1000,
  cm: 900,
  d: 500,
  cd: 400,
  c: 100,
  xc: 90,
  l: 50,
  xl: 40,
  x: 10,
  ix: 9,
  v: 5,
  iv: 4,
  i: 1,
});

function romanNumber(value: number): string {
  let left = value;
  let roman = '';
  for (const [letters, worth] of ROMAN) {
    roman += letters.repeat(Math.floor(left / worth));
    left %= worth;
  }
  return roman;
}

/** A number that the format has no letter for stays a plain one. */
export function formatListNumber(value: number, format: string): string {
  if (format === 'none') return '';
  if (format === 'decimalZero') return String(value).padStart(2, '0');
  if (/roman$/i.test(format) && value > 0 && value < 4000)
    return format === 'upperRoman' ? romanNumber(value).toUpperCase() : romanNumber(value);
  const letters = LETTERS[format] ?? [];
  // After "z" comes "aa".
  const rounds = /^(?:lower|upper)Letter$/.test(format) && value <= 26 * 9 ? Math.ceil(value / 26) : 1;
  return letters[value - 1 - (rounds - 1) * letters.length]?.repeat(rounds) ?? String(value);
}

/** Signs from a symbol font mean nothing without it. A blank has what goes on under an item in line with it. */
const bulletOf = (text: string): string =>
  text === ' ' ? '' : /^[^\p{L}\p{N}\p{Co}\p{Cc}\s]$/u.test(text) ? text : '•';

/** Counts all lists of one document; `list` tells which paragraphs count together. */
export class ListCounter {
  private readonly counts = new Map<string, (number | undefined)[]>();

  restart(list: string, level: number): void {
    const counts = this.counts.get(list);
    if (counts) counts[level] = undefined;
  }

  next(list: string, levels: readonly (ListLevel | undefined)[], level: number): string {
    const own = levels[level];
    if (!own) return '';
    if (own.format === 'bullet') return bulletOf(own.text);
    const counts = this.counts.get(list) ?? [];
    this.counts.set(list, counts);
    // A level that was passed over counts as begun.
    for (let above = 0; above < level; above++) counts[above] ??= levels[above]?.start;
    const last = counts[level];
    counts[level] = last === undefined ? own.start : last + 1;
    for (let below = level + 1; below < levels.length; below++)
      if (level < (levels[below]?.restartsBelow ?? below)) counts[below] = undefined;
    return own.text
      .replace(/%(\d)/g, (_, digit) => {
        const count = counts[digit - 1];
        const format = own.isLegal ? 'decimal' : levels[digit - 1]?.format;
        return count === undefined ? '' : formatListNumber(count, format ?? 'decimal');
      })
      .trim();
  }
}
