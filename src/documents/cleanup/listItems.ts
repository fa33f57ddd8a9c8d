import { collapseSpaces } from '../../platform';

export const CIRCLED_NUMBER = '[①-⒛⓪❶-➓㉑-㉟㊀-㊉㊱-㊿]';
/** Whose stop ends no sentence. */
export const ABBREVIATION =
  '(?:(?<![A-Za-z])(?:[A-Za-z]|[Cc]f|[Cc]omp|[Vv][sv]|[Vv]er|[Cc]h|pp|St|Mrs?|Dr)|(?<![가-힣])[가나다라마바사아자차카타파하])\\.';
/** "Isa. 40", "1 Chr. 12:8", "Hist. iii. 103" */
export const ABBREVIATION_BEFORE_NUMBER = `(?:${ABBREVIATION}|\\b(?:[A-Z][a-z]{1,4}|Eccles|[ivxl]+)\\.)`;
const ITEM_TEXT = '(?=[A-Za-z가-힣\'"(【「])';

/** One way to mark the items of a list. The pattern's groups are the whole marker and its number. */
interface ItemStyle {
  pattern: RegExp;
  numberOf?: (text: string) => number;
  /** Plain numbers make a list only when the text begins with its 1. */
  fromTextStart?: true;
}

/** After "2024. 1. " comes the day, not an item. */
const style = (marker: string, after: string, options: Omit<ItemStyle, 'pattern'> = {}): ItemStyle => ({
  pattern: new RegExp(`(?:^|(?<!\\[|\\d\\.)\\s+)(${marker})(?=${after})`, 'g'),
  ...options,
});
const ROMAN_NUMBERS = 'I II III IV V VI VII VIII IX X XI XII XIII XIV XV XVI XVII XVIII XIX XX'.split(' ');
const romanNumber = (text: string): number => ROMAN_NUMBERS.indexOf(text) + 1;
const letterNumber = (letter: string): number => letter.toLowerCase().charCodeAt(0) - 96;

const NUMBER_STYLES = [
  style('\\((\\d{1,3})\\.?\\)', '\\s*(?=\\S)'),
  style('(\\d{1,3})\\)', `\\s*${ITEM_TEXT}`),
  style('(\\d{1,3})\\.', `\\s+${ITEM_TEXT}`),
];
const SECTION_STYLES = [
  ...NUMBER_STYLES,
  style('\\(([A-Za-z])\\)', '\\s+', { numberOf: letterNumber }),
  // Nor does a name hold an item: "J. I. Packer".
  style(`(?<!${ABBREVIATION}\\s+)([IVX]{1,5})\\.`, `\\s+${ITEM_TEXT}`, { numberOf: romanNumber }),
  // A capital after it makes the letter an initial: "C. Smith".
  style('([A-Z])\\.', `\\s+(?![A-Z])${ITEM_TEXT}`, { numberOf: letterNumber }),
  style('(?<=\\.\\s+)([a-z])\\.', `\\s+${ITEM_TEXT}`, { numberOf: letterNumber }),
];

/** Items count up, from 1 or from wherever the list goes on; the number of a year, a verse or a king doesn't. */
function breakBeforeItems(text: string, { pattern, numberOf = Number, fromTextStart }: ItemStyle): string {
  const numbers = Array.from(text.matchAll(pattern), (match) => numberOf(match[2] ?? ''));
  let seen = 0;
  let last = 0;
  return text.replace(pattern, (found, marker: string, value: string, at: number) => {
    const number = numberOf(value);
    const countsUp = numbers[++seen] === number + 1;
    const isFirst = fromTextStart ? at === 0 && number === 1 : at === 0 || number === 1 || countsUp;
    const isNext = last > 0 && number > last && number <= last + 2;
    if (!isFirst && !isNext) return found;
    last = number;
    return `\n\n${marker}`;
  });
}

/** Bullets of outlines: "-Children of …", "+ Aroer", "• …". After a comma come endings: "peace(-able, -ably)". */
const BULLETS = /(?<!,)\s+(-(?=[A-Za-z가-힣])|[+•]\s(?=[A-Z가-힣]))/g;

const ENDS_IN_ABBREVIATION = new RegExp(`${ABBREVIATION_BEFORE_NUMBER}$`);

/** A verse number opens a paragraph after a sentence or when it follows the one before: "1:1 … 1:2 …". */
function breakBeforeVerses(text: string): string {
  let last = '';
  return text.replace(
    /(^|[.!?。！？]['")\]}」』’”]*\s+|\s+)(\d{1,3})\s*[:：]\s*(\d{1,3})(?!\d)/g,
    (found, before: string, chapter: string, verse: string, at: number) => {
      const isNext =
        last === `${chapter}:${Number(verse) - 1}` || (verse === '1' && last.startsWith(`${Number(chapter) - 1}:`));
      const stop = before.trimEnd();
      const endsSentence = stop !== '' && !ENDS_IN_ABBREVIATION.test(text.slice(Math.max(0, at - 8), at) + stop);
      if (before && !endsSentence && !isNext) return found;
      last = `${chapter}:${verse}`;
      return `${before.trimEnd()}\n\n${found.slice(before.length)}`;
    },
  );
}

const tidyBreaks = (text: string): string => text.replace(/\n\s*\n\s*/g, '\n\n').trim();

// The rules below put paragraph breaks where blanks stand, and change nothing else.

/** Starts a paragraph at each section, item or verse that a long line holds. */
export function relocateSectionIndexMarkers(text: string): string {
  const bracketed = collapseSpaces(text).replace(/\s+(?=\[\s*\d{1,3}\.\s)/g, '\n\n');
  return tidyBreaks(breakBeforeVerses(SECTION_STYLES.reduce(breakBeforeItems, bracketed).replace(BULLETS, '\n\n$1')));
}

const ENGLISH_BOOK_AFTER_NUMBER = '(?!\\s+(?:Sam|Ki|Kgs|Chr|Cor|Thess|Tim|Pet|John|Jn))';
const LIST_STYLES = [
  ...NUMBER_STYLES,
  style('[[【〔]\\s*(\\d{1,3})\\s*[\\]】〕]', '\\s*(?=\\S)'),
  style('[□■▢▣]\\s*(\\d{1,3})', '\\s+(?=\\S)'),
  style('(\\d{1,3}),', '\\s+(?=\\S)', { fromTextStart: true }),
  style('(\\d{1,3})', `${ENGLISH_BOOK_AFTER_NUMBER}\\s+(?=\\S)`, { fromTextStart: true }),
];

/** Puts a blank line before each numbered item. */
export const breakAtNumberedItems = (text: string): string =>
  tidyBreaks(
    LIST_STYLES.reduce(breakBeforeItems, text.trim()).replace(
      new RegExp(`\\s+(?=${CIRCLED_NUMBER}\\s*\\S)`, 'g'),
      '\n\n',
    ),
  );
