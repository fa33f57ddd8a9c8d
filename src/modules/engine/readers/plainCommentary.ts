// The plain form of a commentary: books, chapters and verses are headings, and what stands below verses is about them.
import { englishBookName, KOREAN_BOOK_NAMES, RANGE_SIGNS } from '../../../scripture/references';
import { Account } from '../account';
import { headwordOf } from './commentaryText';
import { readingsOf } from './lineReadings';
import type { PlainReading, PlainRequest } from './plainForms';
import { countedIn } from './runningVerses';

const SPAN = String.raw`\d{1,3}(?:\s*[${RANGE_SIGNS},]\s*(?:\d{1,3}\s*(?::|장)\s*)?\d{1,3})*`;
const AND_MORE = String.raw`(?:[.:–—-]?(?:\s+(.+))?)$`;
/** "야고보서 1:1-5", "1장 1-5절", "[1:1-5]" */
const WITH_CHAPTER = new RegExp(
  String.raw`^[[(【<]?(?:(.{0,30}?\D)\s*)?(\d{1,3})\s*(?::|[장편])\s*(${SPAN})\s*절?[\])】>]?${AND_MORE}`,
);
/** "1-5절", "[1-5]", "Verses 1-5", "1-5" */
const VERSES_ALONE = [
  String.raw`^[[(【<]?(?:제\s*)?(${SPAN})\s*절[\])】>]?${AND_MORE}`,
  String.raw`^[[(【<]?(?:vv?\.?|verses?)\s*(${SPAN})[\])】>]?${AND_MORE}`,
  String.raw`^[[(【<](${SPAN})[\])】>]${AND_MORE}`,
  String.raw`^(\d{1,3}\s*[${RANGE_SIGNS}]\s*\d{1,3})()$`,
].map((form) => new RegExp(form, 'i'));

/** "■ 요나", "## 1장" */
const SIGNS_BEFORE = /^(?:[\p{So}\p{Sm}▶▷•#*=-]+\s*)+/u;
const LONGEST_HEADING = 60;
const LONGEST_TITLE = 40;
const isTitle = (text: string) => text.length <= LONGEST_TITLE && !/[.!?]["'”’)]*$/.test(text);

interface Verses {
  /** Empty where the headings above name them. */
  book: string;
  chapter: string;
  verses: string;
  rest: string;
}

function versesAt(line: string): Verses | null {
  const [, book = '', chapter = '', verses, rest = ''] = WITH_CHAPTER.exec(line) ?? [];
  if (verses) return { book, chapter, verses, rest };
  for (const form of VERSES_ALONE) {
    const [, verses, rest = ''] = form.exec(line) ?? [];
    if (verses) return { book: '', chapter: '', verses, rest };
  }
  return null;
}

const BOOKS_IN_TITLES = KOREAN_BOOK_NAMES.flatMap((book) =>
  [book, englishBookName(book)].map((name) => ({ book, name })),
)
  .map(({ book, name }) => ({ book, length: name.length, form: new RegExp(`(?<!\\p{L})${name}(?![a-z])`, 'iu') }))
  .sort((a, b) => b.length - a.length);

/** "야고보서 강해", "Commentary on James" */
const bookInTitle = (line: string): string => BOOKS_IN_TITLES.find(({ form }) => form.test(line))?.book ?? '';

interface Note {
  headword: string;
  lines: string[];
}

/** Reads on from heading to heading. */
class Commentary {
  readonly notes: Note[] = [];
  readonly account = new Account();
  /** How many headings stand on lines of their own, and how many lines begin like one and go on as text. */
  alone = 0;
  begun = 0;
  private style = '';
  private chapter = '';

  constructor(private book: string) {}

  read(line: string, next: string): void {
    const short = line.length <= LONGEST_HEADING ? line.replace(SIGNS_BEFORE, '') : line;
    const verses = versesAt(short);
    // A line that cites a verse is written otherwise than the headings are.
    const style = `${verses?.book !== ''} ${/^[[(【<]/.test(short)}`;
    const isHeading = verses && (!verses.rest || (isTitle(verses.rest) && (this.style || style) === style));
    if (isHeading && this.begin(verses)) {
      this.style = style;
      if (!verses.rest) this.alone++;
      return;
    }
    if (verses?.rest) this.begun++;
    if (short.length <= LONGEST_HEADING && !verses && this.isHeading(short, next)) return;
    const note = this.notes.at(-1);
    if (note) note.lines.push(line);
    else this.account.leaveOut('noPlace', line);
  }

  private begin({ book, chapter, verses, rest }: Verses): boolean {
    const headword = headwordOf(`${book || this.book} ${chapter || this.chapter}:${verses}`);
    if (!headword) return false;
    [this.book = '', this.chapter = ''] = headword.split(/[ :]/);
    this.notes.push({ headword, lines: rest ? [rest] : [] });
    return true;
  }

  private isHeading(line: string, next: string): boolean {
    const heading = readingsOf(line).find(({ verse, text }) => !verse && !text);
    const isAbove = () => !this.notes.length || versesAt(next) !== null || readingsOf(next)[0]?.form === 'chapter';
    const book = heading?.book ?? (heading || !isTitle(line) || !isAbove() ? '' : bookInTitle(line));
    if (!book && !(heading?.chapter && this.book)) return false;
    this.book = book || this.book;
    this.chapter = `${heading?.chapter ?? ''}`;
    // What stands below it, above the first verses, is about the whole chapter or book.
    this.notes.push({ headword: `${this.book} ${this.chapter}`.trim(), lines: [] });
    return true;
  }
}

const FEWEST_NOTES = 3;
const isOnVerses = ({ headword }: Note) => headword.includes(':');
const isOnSeveral = ({ headword }: Note) => /:.*\D/.test(headword.replace(/^.*?:/, ':'));

/** The text of a Bible counts its verses, be it below its passages or below the heads of its pages, where the first may be missing. */
function holdsVerses({ headword, lines }: Note): boolean {
  const [first = 0, last = first] = headword.replace(/^.*:/, '').split(/\D+/).map(Number);
  const text = lines.join(' ');
  return (
    countedIn(text, first - 1) >= Math.min(first + 2, last) || (last > first + 2 && countedIn(text, first) >= first + 3)
  );
}

const most = (notes: readonly Note[], is: (note: Note) => boolean) => notes.filter(is).length * 2 > notes.length;

export function readCommentary(
  written: readonly string[],
  { chosen, likely, book }: PlainRequest,
): PlainReading | null {
  const lines = written.flatMap((line) => line.trim() || []);
  const commentary = new Commentary(book);
  const { notes, account } = commentary;
  const isLikely = likely === 'commentary';
  for (const [at, line] of lines.entries()) commentary.read(line, lines[at + 1] ?? '');
  const comments = notes.filter(isOnVerses);
  const isOne =
    chosen === 'commentary' || (comments.length >= FEWEST_NOTES && (isLikely || most(comments, isOnSeveral)));
  const areHeadings = commentary.alone > Math.max(commentary.begun, comments.length / 2);
  if (!isOne || !areHeadings || most(comments, holdsVerses)) return null;
  const dictionaryEntries = notes.flatMap((note) => {
    const { headword, lines } = note;
    const isText = isOnVerses(note) ? lines.length > 0 : !lines.every(isTitle);
    if (!isText)
      for (const line of [headword, ...lines]) account.leaveOut(isOnVerses(note) ? 'noText' : 'headings', line);
    return isText ? [{ headword, body: lines.join('\n\n'), scriptureRefs: [headword] }] : [];
  });
  return { category: 'commentary', dictionaryEntries, leftOut: account.leftOut };
}
