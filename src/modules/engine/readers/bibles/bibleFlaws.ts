// Why a text that holds verses may be no Bible that can be stored whole.
import { KOREAN_BOOK_SET } from '../../../../scripture/references';
import { Account, isMostlyRead, severalTranslations } from '../../account';
import type { ParsedVerse } from '../../payload';
import { noVerses } from '../biblePayload';
import type { BibleTextReading } from './bibleText';
import { UNKNOWN_BOOK } from './verseChain';

const SCRIPTS = [
  /[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/gu,
  // Not the letter of a Strong's number.
  /\p{Script=Latin}(?=\p{Script=Latin}{2})/gu,
  /\p{Script=Greek}/gu,
  /\p{Script=Hebrew}/gu,
  /\p{Script=Cyrillic}/gu,
];
const SECOND_SCRIPT = 0.15;
const VERSES_TO_ASK = 200;

/** The original words of a word-by-word analysis, each with its Strong's number, are no second translation. */
const withoutAnalysedWords = (text: string) =>
  /[GH]\d/.test(text) ? text.replace(/[\p{Script=Greek}\p{Script=Hebrew}]+/gu, '') : text;

const someOf = (verses: readonly ParsedVerse[]): string[] => {
  const step = Math.ceil(verses.length / VERSES_TO_ASK);
  return verses
    .filter((_, at) => at % step === 0)
    .map(({ text }) => withoutAnalysedWords(text).replace(/<[^<>]*>/g, ''));
};

/** Two translations in one verse show where each has letters of its own. */
function hasSeveralScripts(verses: readonly ParsedVerse[]): boolean {
  const some = someOf(verses);
  const mixed = some.filter((words) => {
    const letters = SCRIPTS.map((script) => words.match(script)?.length ?? 0).sort((a, b) => b - a);
    return (letters[1] ?? 0) > letters.reduce((sum, count) => sum + count, 0) * SECOND_SCRIPT;
  });
  return mixed.length * 2 > some.length;
}

const LEAST_TWICE = 20;

/** Two translations in one language: nearly every verse says in its second half much of what it said in the first. */
function saysAllTwice(verses: readonly ParsedVerse[]): boolean {
  const some = someOf(verses);
  const twice = some.filter((words) => {
    const letters = words.replace(/\P{L}/gu, '').toLowerCase().normalize('NFD');
    const half = letters.length >> 1;
    const again = new Set<string>();
    for (let at = half; at + 4 <= letters.length; at++) again.add(letters.slice(at, at + 4));
    return [...again].filter((piece) => letters.slice(0, half).includes(piece)).length > half * 0.2;
  });
  return some.length >= LEAST_TWICE && twice.length > some.length * 0.85;
}

/** A long text may misprint a few numbers. */
const MOST_RETURNS = 20;

/**
 * How often the text comes back with other words to a verse that it had left: then its chapters are in wrong places.
 * A title with the number of its verse, or the rest of one on the next page, follows at once.
 */
function countReturns(verses: readonly ParsedVerse[]): number {
  const known = new Map<string, { at: number; texts: Set<string> }>();
  let returns = 0;
  for (const [at, { book, chapter, verse, text }] of verses.entries()) {
    const place = `${book} ${chapter}:${verse}`;
    const before = known.get(place) ?? { at, texts: new Set() };
    if (KOREAN_BOOK_SET.has(book) && before.at < at - 1 && !before.texts.has(text)) returns++;
    known.set(place, { at, texts: before.texts.add(text) });
  }
  return returns;
}

const MOST_NAMED_LATE = 5;

/** The verses without a book before the top of a page that names it in the middle of their chapter. */
function countNamedLate(verses: readonly ParsedVerse[]): number {
  let [late, nameless] = [0, 0];
  for (const [at, { book, chapter, verse }] of verses.entries()) {
    const before = verses[at - 1];
    if (book === UNKNOWN_BOOK) nameless++;
    else {
      if (before?.chapter === chapter && (before.lastVerse ?? before.verse) + 1 === verse) late += nameless;
      nameless = 0;
    }
  }
  return late;
}

const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;

function severalTexts(verses: readonly ParsedVerse[]): Error | undefined {
  const placed = verses.map(placeOf);
  const places = new Set(placed);
  if (places.size === verses.length) return undefined;
  // A Bible that was pasted twice says nothing new.
  const texts = new Set(
    verses.map((verse, at) => `${placeOf(verse)} ${KOREAN_BOOK_SET.has(verse.book) ? verse.text : at}`),
  );
  // A long Bible may give the titles of its psalms the number of the verse below.
  const isTwice = texts.size - places.size > Math.max(5, verses.length * 0.05);
  // "창 1:1 태초에", then "Genesis 1:1 In the beginning": as entries, some verses would be the text of others.
  const pairs = placed.filter((place, at) => place === placed[at + 1] && KOREAN_BOOK_SET.has(verses[at]?.book ?? ''));
  if (isTwice && pairs.length > places.size * 0.8) return severalTranslations();
  return isTwice || countReturns(verses) > MOST_RETURNS
    ? noVerses(
        '같은 장과 절에 서로 다른 본문이 여러 번 나옵니다. 책이 여럿이면 각 줄을 "창세기 1:1 …"처럼 책 이름으로 시작하고, 번역본이 여럿이면 파일을 따로 저장해 주세요.',
        'The same chapter and verse comes many times with other words. If there are several books, begin each line with its book, such as "Genesis 1:1 …"; if there are several translations, save each in a file of its own.',
      )
    : undefined;
}

const AVERAGE_VERSE_LIMIT = 600;

/** Undefined for a Bible. */
export function flawOf({ verses, leftOut }: BibleTextReading): Error | undefined {
  const account = new Account();
  account.add(leftOut);
  const several = severalTexts(verses);
  if (several) return several;
  if (countNamedLate(verses) > MOST_NAMED_LATE)
    return noVerses(
      '책 이름보다 앞에 나오는 절이 있어 어느 책인지 알 수 없습니다. 책이 시작하는 곳마다 첫 절 위에 "출애굽기"처럼 책 이름을 적어 주세요.',
      'Some verses come before the name of their book. Put the name, such as "Exodus", above the first verse of each book.',
    );
  if (verses.reduce((sum, { text }) => sum + text.length, 0) > verses.length * AVERAGE_VERSE_LIMIT)
    return noVerses(
      '여러 절이 한 문단에 이어져 있어 절을 나눌 수 없습니다. 절마다 줄을 바꾸어 "창세기 1:1 …" 형식으로 저장해 주세요.',
      'Many verses run on in one paragraph and cannot be told apart. Put each on its own line, such as "Genesis 1:1 …".',
    );
  if (!isMostlyRead(verses.length, account.countOf('noPlace')))
    return noVerses(
      '대부분의 줄에서 장과 절을 찾지 못했습니다. 각 줄을 "창세기 1:1 …" 형식으로 저장해 주세요.',
      'Most lines name no chapter and verse. Save each line in the form "Genesis 1:1 …".',
    );
  return hasSeveralScripts(verses) || saysAllTwice(verses) ? severalTranslations() : undefined;
}
