import type { SpeechLanguageSlot } from '../../scripture';
import {
  chapterUnit,
  ENGLISH_BOOK_ABBREVIATIONS,
  KOREAN_BOOK_NAMES,
  KOREAN_BOOK_TOKEN_PATTERN,
  RANGE_SIGNS,
  resolveBookName,
  resolveEnglishBookName,
} from '../../scripture/references';

const DIGITS = ['', '일', '이', '삼', '사', '오', '육', '칠', '팔', '구'];
const PLACES = ['', '십', '백', '천'];

/** Chapters and verses as Koreans say them: 119 is 백십구. */
export function koreanNumberWords(number: number): string {
  if (number === 0) return '영';
  const digits = [...String(number)].map(Number);
  return digits
    .map((digit, index) => {
      const place = digits.length - 1 - index;
      return digit ? `${digit === 1 && place ? '' : DIGITS[digit]}${PLACES[place]}` : '';
    })
    .join('');
}

const NUMBER = String.raw`\d{1,3}(?!\d)`;
const COLON = String.raw`\s*[:：]\s*`;
const TO = String.raw`\s*[${RANGE_SIGNS}]\s*`;
const VERSE = String.raw`${NUMBER}(?:\s*절)?`;
const CHAPTER_AND_VERSE = String.raw`${NUMBER}(?:${COLON}|\s*[장편]\s*)${VERSE}`;
const VERSES = `${CHAPTER_AND_VERSE}(?:${TO}(?:${CHAPTER_AND_VERSE}|${NUMBER}\\s*[장편]|${VERSE}))?`;
/** Neither the "1" of "1,000" nor the chapter of a next reference. */
const FURTHER_VERSES = String.raw`\s*[,，]\s*${VERSE}(?:${TO}${VERSE})?(?!${COLON}|,\d{3})`;
const VERSE_LIST = `${VERSES}(?:${FURTHER_VERSES})*`;

const englishNames = [...ENGLISH_BOOK_ABBREVIATIONS].flat(2).sort((a, b) => b.length - a.length);
const ENGLISH_REFERENCE = new RegExp(
  String.raw`(?<=^|[\s(;])(${englishNames.join('|')})\.?\s+(${NUMBER})(${COLON})?`,
  'gi',
);
/** "The service is 10:30": these words mean a book only with a capital letter. */
const COMMON_WORDS = new Set(
  'act am cant est ex gal ha hag he ho is jam la le mar mat mic na ne pro re song ti'.split(' '),
);

/** Sermons write Lamentations as two words. */
const KOREAN_TOKEN = new RegExp(
  String.raw`(?<![가-힣])(?:예레미야 애가|${KOREAN_BOOK_TOKEN_PATTERN})(?=\s*${NUMBER}(?:${COLON}|\s*[장편]))`,
  'g',
);
const KOREAN_BOOK = `(?:${KOREAN_BOOK_NAMES.join('|')})`;
const BOOK_IN_TEXT = new RegExp(KOREAN_BOOK, 'g');
const REFERENCE = new RegExp(String.raw`(${KOREAN_BOOK})\s*(${VERSE_LIST})`, 'g');
const FOLLOWING_REFERENCE = new RegExp(
  String.raw`(\s*[,，、;；]|(?<=[장절])\s*[과와]|(?<=[장절])\s*및)\s*(${VERSE_LIST})`,
  'g',
);
const CHAPTERS = new RegExp(
  String.raw`(${KOREAN_BOOK}|히브리어|헬라어|그리스어)${COLON}(${NUMBER})(?:${TO}(${NUMBER}))?(?!${COLON}|${TO}|\s*절)`,
  'g',
);

const inWords = (digits: string, unit: string) => (digits ? [koreanNumberWords(Number(digits)) + unit] : []);

/** "8:28" or "31-39" in words. What can't be, such as 3:5-2, stays as it is. */
function speakVerses(verses: string, unit: string): string {
  const compact = verses
    .replace(/[\s절]/g, '')
    .replace(/[：장편]/g, ':')
    .replace(new RegExp(`[${RANGE_SIGNS}]`, 'g'), '-');
  const [, chapter = '', verse = '', endChapter = chapter, endVerse = ''] =
    /^(?:(\d+):)?(\d+)(?:-(?:(\d+):)?(\d+)?)?$/.exec(compact) ?? [];
  const inOneChapter = endChapter === chapter;
  const backwards = inOneChapter ? endVerse && +endVerse < +verse : +endChapter < +chapter;
  if (backwards || /\b0+\b/.test(compact)) return verses;
  const start = [...inWords(chapter, unit), ...inWords(verse, '절')].join(' ');
  const end = [...inWords(inOneChapter ? '' : endChapter, unit), ...inWords(endVerse, '절')].join(' ');
  return end ? `${start}에서 ${end}` : start;
}

const speakList = (list: string, book: string): string =>
  list
    .split(/\s*([,，])\s*/)
    .map((part, index) => (index % 2 ? `${part} ` : speakVerses(part, chapterUnit(book))))
    .join('');

/** "3:5 ~ 7절" is heard as "3:5에서 7절". */
const readTildeRangesInKorean = (text: string): string => text.replace(/(\d[장절]?)\s*[~∼〜～]\s*(?=\d)/g, '$1에서 ');

function speakInKorean(text: string): string {
  const spoken = text
    .replace(CHAPTERS, (whole, book: string, chapter: string, endChapter = '') => {
      if (endChapter && +endChapter < +chapter) return whole;
      return `${book} ${[chapter, endChapter].flatMap((digits) => inWords(digits, chapterUnit(book))).join('에서 ')}`;
    })
    .replace(REFERENCE, (_, book: string, list: string) => `${book} ${speakList(list, book)}`)
    .replace(FOLLOWING_REFERENCE, (whole, joint: string, list: string, offset: number, all: string) => {
      const book = all.slice(0, offset).match(BOOK_IN_TEXT)?.at(-1);
      return book ? `${joint} ${speakList(list, book)}` : whole;
    });
  return readTildeRangesInKorean(spoken);
}

/** References as they are said: "Jn 3:16" is John 3:16, in Korean "요 3:16" is 요한복음 삼장 십육절. */
export function expandReferencesForSpeech(text: string, lang: SpeechLanguageSlot): string {
  const inKorean = lang === 'ko';
  const expanded = text
    .replace(KOREAN_TOKEN, (token) => resolveBookName(token) ?? token)
    .replace(ENGLISH_REFERENCE, (whole, name: string, chapter: string, colon = '') => {
      // "Gen 1" may mean anything; "1 Cor 13" is a chapter.
      if (COMMON_WORDS.has(name) || !(colon || /^\d/.test(name))) return whole;
      const english = resolveEnglishBookName(name) ?? name;
      return inKorean ? `${resolveBookName(english)} ${chapter}${colon || '장'}` : `${english} ${chapter}${colon}`;
    });
  return inKorean ? speakInKorean(expanded) : expanded;
}
