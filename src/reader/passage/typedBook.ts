import { englishBookName, KOREAN_BOOKS } from '../../scripture/references';

// A button hears the key, not the letter that an input method makes of it: "ㅊ" comes as "c". So the names are spelled
// by the keys of the Korean keyboard, and "창세기" is found by "ckdtprl", as by its initials "ctr".
const INITIALS = [...'rrseefaqqttdwwczxvg'];
const VOWELS = 'k o i o j p u p h hk ho hl y n nj np nl b m ml l'.split(' ');
const FINALS = ' r r rt s sw sg e f fr fa fq ft fx fv fg a q qt t t d w c z x v g'.split(' ');

function keysOfSyllable(syllable: string): string {
  const at = syllable.charCodeAt(0) - 0xac00;
  const [initial, vowel, final] = [
    INITIALS[Math.floor(at / 588)],
    VOWELS[Math.floor((at % 588) / 28)],
    FINALS[at % 28],
  ];
  return initial && vowel ? initial + vowel + final : '';
}

const spellings = KOREAN_BOOKS.map((name) => {
  const syllables = Array.from(name, keysOfSyllable);
  const english = englishBookName(name).toLowerCase().replaceAll(' ', '');
  return {
    ko: [syllables.join(''), syllables.map((keys) => keys.slice(0, 1)).join('')],
    // Nobody types the number of "1 Samuel" first.
    en: [english, english.replace(/^\d/, '')],
  };
});

/** The letter or digit of a key, whichever language is typed. */
export const typedLetter = ({ key, code }: { key: string; code: string }): string =>
  (/^[a-z\d]$/i.test(key) ? key : (/^Key([A-Z])$/.exec(code)?.[1] ?? '')).toLowerCase();

/** "1 Samuel" is typed with its space. */
export const isBookNumber = (typed: string): boolean => /^\d$/.test(typed);

/**
 * Where typed letters lead in the list of books, from the one at `from` on; -1 for nowhere. The names that the user
 * reads come first. The same letter again goes on to the next book that begins with it.
 */
export function typedBook(letters: string, from: number, locale: string): number {
  const typed = letters.replace(/^(.)\1+$/, '$1');
  const first = typed.length === 1 ? from + 1 : from;
  const places = KOREAN_BOOKS.map((_, at) => (first + at) % KOREAN_BOOKS.length);
  const begins = (language: 'ko' | 'en') => (at: number) =>
    spellings[at]?.[language].some((spelling) => spelling.startsWith(typed)) ?? false;
  const [own, other] = locale === 'ko' ? (['ko', 'en'] as const) : (['en', 'ko'] as const);
  return places.find(begins(own)) ?? places.find(begins(other)) ?? -1;
}
