// Compares how words sound, since nobody spells Greek and Hebrew in the same way: 뒤나미스, 두나미스, dynamis, dunamis.
import type { OriginalLanguage } from './strongsNumber';

/** Letters of an original word without points, accents and final forms. */
export const foldOriginalWord = (text: string): string =>
  text
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^\u05d0-\u05eaα-ω]/g, '')
    .replace(/[ςךםןףץ]/g, (letter) => ({ ς: 'σ', ך: 'כ', ם: 'מ', ן: 'נ', ף: 'פ', ץ: 'צ' })[letter] ?? letter);

// One sign for each sound. L is the Korean ㄹ, which may be l or r; C is ts, S is sh, H a rough h, Y between u and i.
const INITIALS = 'g g n d d L m b b s s - z z C k t p h'.split(' ');
const MEDIALS = 'a e ia ie o e io ie o ua ue ue io u uo ue Y iu - Y i'.split(' ');
const FINALS = '- g g gs n nz nh d L Lg Lm Lb Ls Lt Lp Lh m b bs t s n z C k t p h'.split(' ');

function soundsOfHangul(text: string): string {
  let sounds = '';
  for (const syllable of text) {
    const at = syllable.charCodeAt(0) - 0xac00;
    if (at < 0 || at >= 11172) continue;
    const [initial = '', vowel = ''] = [INITIALS[Math.floor(at / 588)], MEDIALS[Math.floor((at % 588) / 28)]];
    // 샤, 쇼, 쉐 and 쉬.
    const isSh = initial === 's' && (vowel === 'Y' || vowel.length > 1);
    sounds += (isSh ? `S${vowel === 'Y' ? 'i' : vowel.slice(1)}` : initial + vowel) + FINALS[at % 28];
  }
  // ㄱㅋ and ㅂㅍ are one doubled letter: 엑클레시아.
  sounds = sounds.replace(/g(?=k)|b(?=p)/g, '');
  // ㄹㄹ is never an r: 클레마 is no 크레마. In 파르레시아 a vowel stands between them.
  return sounds.replaceAll('LL', 'l').replaceAll('-', '').replace(/h$/, 'H');
}

type Sounds = readonly (readonly [RegExp, string])[];
const LATIN: Sounds = [
  [/th/g, 't'],
  [/ph|f/g, 'p'],
  [/sh/g, 'S'],
  [/t[sz]/g, 'C'],
  [/q/g, 'k'],
  [/x/g, 'ks'],
  [/rh/g, 'r'],
  [/j/g, 'i'],
];
const GREEK: Sounds = [
  [/ch|kh|c/g, 'k'],
  [/g(?=[gk])/g, 'n'],
  [/[uy]i/g, 'Y'],
  [/ou/g, 'W'],
  [/y/g, 'Y'],
  [/(?<![ae])u/g, 'Y'],
  [/W/g, 'u'],
  [/eu/g, 'iu'],
  [/v/g, 'u'],
];
const HEBREW: Sounds = [
  [/ou/g, 'u'],
  [/ch|kh/g, 'H'],
  [/c/g, 'k'],
  [/[vw]/g, 'b'],
  [/y/g, 'i'],
];

export function soundsOfLatin(text: string, language: OriginalLanguage): string {
  const letters = text
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z]/g, '');
  return [...LATIN, ...(language === 'greek' ? GREEK : HEBREW)]
    .reduce((sounds, [pattern, sound]) => sounds.replace(pattern, sound), letters)
    .replace(/(?<=[aeou])h$/, '');
}

const withoutDoubles = (sounds: string) => sounds.replace(/([^aeiou])\1+/g, '$1');

const STRONGS_NUMBERS = /\b[gh]\d+[a-z]?\b/gi;

/** What was typed, in the sounds of that language. */
export function soundsOf(text: string, language: OriginalLanguage): string {
  const words = text.replace(STRONGS_NUMBERS, '');
  return withoutDoubles(/[가-힣]/.test(words) ? soundsOfHangul(words) : soundsOfLatin(words, language));
}

const NEAR = new Map<string, number>();
const near = (pairs: string, cost: number) => {
  for (const [a = '', b = ''] of pairs.split(' ')) NEAR.set(a + b, cost).set(b + a, cost);
};
near('Ll Lr', 0);
near('Yu Yi', 0.1);
near('hH', 0.05);
near('sS', 0.15);
near('gk dt bp kH zC', 0.2);
near('sC sz Sz td Hg ou ei bu', 0.4);
near('ae ao eo', 0.5);

const VOWELS = 'aeiouY';
const dropCost = (sound: string) => (sound === 'h' || sound === 'H' ? 0.3 : VOWELS.includes(sound) ? 0.4 : 1);

/** 0 for the same sounds; each wrong consonant counts 1. */
export function soundDistance(a: string, b: string, most: number): number {
  let row = [0];
  for (let at = 0; at < b.length; at++) row.push(row[at]! + dropCost(b[at]!));
  for (const sound of a) {
    const next = [row[0]! + dropCost(sound)];
    let least = next[0]!;
    for (let at = 0; at < b.length; at++) {
      const other = b[at]!;
      const changed = row[at]! + (sound === other ? 0 : (NEAR.get(sound + other) ?? 1.2));
      const cost = Math.min(changed, row[at + 1]! + dropCost(sound), next[at]! + dropCost(other));
      next.push(cost);
      if (cost < least) least = cost;
    }
    if (least > most) return Infinity;
    row = next;
  }
  return row[b.length]!;
}
