import { isPlainObject, trimmedTextOf } from '../../platform';
import {
  BIBLE_BOOK_VERSE_COUNTS,
  bookNameFromNumber,
  canonicalBookName,
  KOREAN_BOOK_SET,
  KOREAN_BOOKS,
  normalizeBookValue,
  parseCompactVerseRef,
  parseOsisStyleRef,
  VERSE_NUMBER,
  type VerseReference,
  versesNumbered,
} from '../../scripture/references';
import { Account } from './account';
import { type ParsedVerse, pushImportVerse } from './payload';

/** Where in the Bible a value of the document stands, as far as its surroundings have said. */
interface Place {
  book?: string;
  chapter?: number;
  verse?: number;
  lastVerse?: number;
}
type Fields = Readonly<Record<string, unknown>>;

const names = (list: string) => list.split(' ');
const BOOK = names('book_name bookname bookName book name abbrev abbreviation abbr b book_id bookId');
const CHAPTER = names('chapter chapter_number chapterNumber chapter_nr number num nr n c');
const VERSE = names('verse verse_number verseNumber verse_nr number num nr n v');
/** The first that is there is the text; others are further versions of it. */
const TEXT = names('text scripture verse_text verseText t modern original content body value Verse');
/** Where a verse names its whole place: "Genesis 1:1", "GEN.1.1". */
const REFERENCE = names('reference ref osis osisID osisId verseId verse_id id name');
const HEADING = names('heading title subtitle');
const NOTE = names('note notes footnote footnotes comment');

const textIn = (value: unknown): string => {
  if (Array.isArray(value)) return value.map(textIn).filter(Boolean).join(' ');
  return isPlainObject(value) ? textIn(value.text) : trimmedTextOf(value);
};
const fieldOf = (fields: Fields, wanted: readonly string[]) => wanted.map((name) => fields[name]).find(Boolean);
const numberOf = (value: unknown): number | undefined =>
  typeof value === 'object' ? undefined : Number.parseInt(trimmedTextOf(value), 10) || undefined;

function referenceIn(fields: Fields): VerseReference | null {
  const [chapter, verse] = [numberOf(fields.chapter), numberOf(fields.verse)];
  for (const name of REFERENCE) {
    const text = trimmedTextOf(fields[name]);
    const place = parseCompactVerseRef(text) ?? parseOsisStyleRef(text);
    // Beside other numbers it names a parallel passage.
    const isOwn = place && (chapter ?? place.chapter) === place.chapter && (verse ?? place.verse) === place.verse;
    if (isOwn && KOREAN_BOOK_SET.has(place.book)) return place;
  }
  return null;
}

/** A chapter or a verse may call itself "Genesis 1" or "Genesis 1:1". */
const bookNameIn = (fields: Fields) => {
  const chapter = numberOf(fields.chapter);
  // The number of a row says nothing of its book.
  const id = 'chapters' in fields || !Number(fields.id) ? fields.id : '';
  return trimmedTextOf(fieldOf(fields, BOOK) ?? id).replace(/(\D)\s*(\d+)(?::\d+)?$/, (name, book: string, number) =>
    Number(number) === chapter ? book : name,
  );
};

const CHAPTER_COUNTS = [...BIBLE_BOOK_VERSE_COUNTS.values()].map((counts) => counts.length);
/** Joel and Malachi are divided in two ways. */
const LEAST_ALIKE = CHAPTER_COUNTS.length - 2;

/**
 * The chapters of a whole Bible in the usual order. There the place of a book is surer than its name, which may be of any
 * language or an abbreviation that elsewhere means another book: "ez", "jn".
 */
function chaptersInOrder(list: readonly unknown[]): unknown[] | null {
  if (list.length !== CHAPTER_COUNTS.length) return null;
  const books = list.map((book) => (isPlainObject(book) ? book.chapters : null));
  const alike = books.filter((chapters, at) => Object.keys(chapters ?? {}).length === CHAPTER_COUNTS[at]);
  return alike.length >= LEAST_ALIKE ? books : null;
}

/** A row of a table without names: perhaps a number of its own, then book, chapter, verse and text. */
function verseInRow(row: readonly unknown[]): ParsedVerse | null {
  const [text, verse, chapter, book] = row.toReversed();
  // "12 men" is a text; "1 In the beginning" no number.
  const isRow = (row.length === 4 || row.length === 5) && typeof text === 'string' && /\p{L}/u.test(text);
  const isPlace = [book, chapter, verse].every((cell) => numberOf(cell) === Number(cell));
  const name = isRow && isPlace && bookNameFromNumber(Number(book));
  return name ? { book: name, chapter: Number(chapter), verse: Number(verse), text } : null;
}

/** The same place with its first missing part: the item of a list, or the member of a record. */
function inside(place: Place, number: number, label = `${number}`): Place {
  if (!place.book) return { book: KOREAN_BOOKS[number - 1] };
  return place.chapter ? { ...place, ...versesNumbered(label) } : { ...place, chapter: number };
}

/** An item's book: the one that it names, else that of its position. Entries come in lists too, and verses without a book. */
function bookInList(item: unknown, number: number): Place {
  if (!isPlainObject(item)) return inside({}, number);
  const name = bookNameIn(item);
  const book = canonicalBookName(name, false);
  if (book) return { book };
  const parts = name ? /chapter|^verses$|^\d+$/i : /chapter|^\d+$/i;
  const hasParts = Object.entries(item).some(([key, value]) => typeof value === 'object' && parts.test(key));
  return hasParts ? inside({}, number) : {};
}

/** How many books, chapters or verses there are at a place. */
function roomAt({ book, chapter }: Place): number {
  const chapters = BIBLE_BOOK_VERSE_COUNTS.get(book ?? '') ?? [];
  if (!book) return KOREAN_BOOKS.length;
  return chapter ? (chapters[chapter - 1] ?? 0) : chapters.length;
}
const isEmpty = (value: unknown) => !Object.keys(Object(value)).length;

const NUMBER_AS_KEY = new RegExp(`^${VERSE_NUMBER}$`);
/** In a book, "Chapter 3", "verse_3" and "3장" are numbers too. */
const numberAsKey = (key: string, { book }: Place): string | undefined =>
  NUMBER_AS_KEY.exec(book ? key.replace(/^(?:chapter|verse|제)[\s_]*|\s*[장편절]$/gi, '') : key)?.[0];

/** "{firmament: Heb. expansion}". Words that the translators supplied, as in "darkness {was} upon", have no colon. */
const NOTE_IN_BRACES = /\s*\{([^{}]*:[^{}]*)\}/g;

/**
 * Finds the verses of a Bible in any arrangement of books, chapters and verses: rows that name their place, lists and
 * records within each other, one book or all.
 */
class JsonVerses {
  readonly verses: ParsedVerse[] = [];
  readonly account = new Account();
  /** Its lists have an empty item before the first, so that "verses[1]" is verse 1. */
  private countsFromZero = false;

  read(value: unknown, place: Place): void {
    if (Array.isArray(value)) this.readList(value, place);
    else if (isPlainObject(value)) this.readRecord(value, place);
    else {
      const text = trimmedTextOf(value);
      // Such as the title of a psalm under "0".
      if (!this.add(place, text) && place.chapter && text) this.account.leaveOut('noPlace', text);
    }
  }

  private readList(list: readonly unknown[], place: Place): void {
    const row = verseInRow(list);
    if (row) {
      this.add(row, row.text);
      return;
    }
    const isPadded = isEmpty(list[0]) && (this.countsFromZero || list.length > roomAt(place));
    this.countsFromZero ||= isPadded;
    const first = isPadded ? 0 : 1;
    for (const [index, item] of (chaptersInOrder(list) ?? list).entries())
      this.read(item, place.book ? inside(place, index + first) : bookInList(item, index + first));
  }

  private add({ book = '', chapter = 0, verse = 0, lastVerse }: Place, text: string): boolean {
    const withoutNotes = text.replace(NOTE_IN_BRACES, (_, note: string) => {
      this.account.leaveOut('notes', note);
      return '';
    });
    return pushImportVerse(this.verses, { book, chapter, verse, lastVerse, text: withoutNotes.replace(/[{}]/g, '') });
  }

  private readRecord(fields: Fields, around: Place): void {
    const place = this.placeOf(fields, around);
    const text = TEXT.find((name) => textIn(fields[name]));
    if (place.verse && text && this.add(place, textIn(fields[text]))) {
      this.nameOthers(fields, text);
      return;
    }
    const before = this.verses.length;
    for (const [key, value] of Object.entries(fields)) this.readMember(key, value, place);
    // Such as the title of a psalm under verse 0.
    const isLost = place.book && text && typeof fields[text] === 'string' && this.verses.length === before;
    if (isLost) this.account.leaveOut('noPlace', textIn(fields[text]));
  }

  private placeOf(fields: Fields, { book, chapter, verse, lastVerse }: Place): Place {
    const hasVerses = 'verses' in fields;
    const reference = hasVerses || 'chapters' in fields ? null : referenceIn(fields);
    if (reference) return reference;
    const ownBook = bookNameIn(fields);
    const isShort = 'b' in fields && 'c' in fields;
    const isNamedBook = hasVerses && !book && canonicalBookName(ownBook, false) !== null;
    const isBook = isShort || isNamedBook || 'chapters' in fields || CHAPTER.slice(0, 4).some((name) => name in fields);
    const place: Place = { book: isBook && ownBook ? normalizeBookValue(ownBook) : book };
    if ('chapters' in fields) return place;
    place.chapter = numberOf(fieldOf(fields, hasVerses || isShort ? CHAPTER : CHAPTER.slice(0, 4))) ?? chapter;
    if (hasVerses || !place.chapter) return place;
    const own = versesNumbered(trimmedTextOf(fieldOf(fields, VERSE)));
    return own.verse ? { ...place, ...own } : { ...place, verse, lastVerse };
  }

  private readMember(key: string, value: unknown, place: Place): void {
    const before = this.verses.length;
    const number = numberAsKey(key, place);
    if (number) this.read(value, inside(place, Number.parseInt(number, 10), number));
    else if (typeof value !== 'object') {
      const named = place.book ? null : parseCompactVerseRef(key);
      if (named) this.add(named, trimmedTextOf(value));
    } else if (place.book) this.read(value, place);
    else {
      const book = canonicalBookName(key, false);
      this.read(value, book ? { book } : place);
      // Neither a book that we know nor a list of books: perhaps a book that we don't know.
      if (!book && this.verses.length === before) this.read(value, { book: key });
    }
  }

  private nameOthers(fields: Fields, text: string): void {
    for (const [reason, others] of [
      ['headings', HEADING],
      ['notes', NOTE],
      ['otherTable', TEXT],
    ] as const)
      for (const name of others)
        if (name !== text && textIn(fields[name])) this.account.leaveOut(reason, textIn(fields[name]));
  }
}

export function versesInJson(value: unknown): JsonVerses {
  const found = new JsonVerses();
  found.read(value, {});
  return found;
}
