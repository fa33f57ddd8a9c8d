import { chapterCountOfBook, KOREAN_BOOKS, localizeBookName, versesInChapter } from './bibleBooks';

export interface VerseRange {
  startVerse: number;
  endVerse: number;
}

/** A passage of one book: verses of one chapter, a list of them, or a stretch into a later chapter. */
export interface PassageReference extends VerseRange {
  /** Canonical Korean name. */
  book: string;
  chapter: number;
  /** Only when the passage runs into a later chapter; `endVerse` then counts in that chapter. */
  endChapter?: number;
  /** Only when one chapter lists two or more; the first gives `startVerse` and `endVerse`. */
  verseRanges?: VerseRange[];
}

export interface VerseRow {
  chapter: number;
  verse: number;
  text: string;
  tagged?: string;
  /** The user has changed its letters, or only its spaces. */
  userModified?: true;
  respaced?: true;
}

/** A verse as chapter loaders deliver it. */
export interface ChapterSourceRow {
  verse: number | string;
  text?: string | null;
  /** The same with its Strong's numbers. */
  tagged?: string;
  userModified?: boolean;
  respaced?: boolean;
}

export const passageEndChapter = ({ chapter, endChapter = chapter }: PassageReference): number =>
  Math.max(chapter, endChapter);
export const passageSpansChapters = (reference: PassageReference): boolean =>
  passageEndChapter(reference) !== reference.chapter;

export const wholeChapter = (book: string, chapter: number): PassageReference => ({
  book,
  chapter,
  startVerse: 1,
  endVerse: versesInChapter(book, chapter),
});

/** The chapter before or after, also of the neighbouring book; null at either end of the Bible. */
export function chapterBeside(book: string, chapter: number, step: -1 | 1): PassageReference | null {
  const next = chapter + step;
  if (next >= 1 && next <= chapterCountOfBook(book)) return wholeChapter(book, next);
  const neighbour = KOREAN_BOOKS[KOREAN_BOOKS.indexOf(book) + step];
  return neighbour ? wholeChapter(neighbour, step > 0 ? 1 : chapterCountOfBook(neighbour)) : null;
}

/** A slip such as "1:1-2024:1" ends with the book. */
export function iterPassageChapters(reference: PassageReference): number[] {
  const { book, chapter } = reference;
  const last = Math.min(passageEndChapter(reference), chapterCountOfBook(book));
  return [chapter, ...Array.from({ length: Math.max(0, last - chapter) }, (_, index) => chapter + index + 1)];
}

/** The first range only for a list of verses: ask `passageContainsVerse` about a single one. */
export function verseRangeInChapter(reference: PassageReference, chapter: number): VerseRange | null {
  const last = passageEndChapter(reference);
  if (chapter < reference.chapter || chapter > last) return null;
  return {
    startVerse: chapter === reference.chapter ? reference.startVerse : 1,
    endVerse: chapter === last ? reference.endVerse : Number.MAX_SAFE_INTEGER,
  };
}

export function passageContainsVerse(reference: PassageReference, chapter: number, verse: number): boolean {
  const range = verseRangeInChapter(reference, chapter);
  if (!range) return false;
  // Some Bibles divide a chapter into more verses than the table: read from its beginning, it is read to its end.
  if (range.startVerse === 1 && range.endVerse >= versesInChapter(reference.book, chapter)) return verse >= 1;
  const ranges = passageSpansChapters(reference) || !reference.verseRanges?.length ? [range] : reference.verseRanges;
  return ranges.some(({ startVerse, endVerse }) => verse >= startVerse && verse <= endVerse);
}

/** Whether two passages have a verse in common: one on 3:14-18 is one on 3:16. */
export const passagesMeet = (one: PassageReference, other: PassageReference): boolean =>
  one.book === other.book &&
  iterPassageChapters(one).some(
    (chapter) =>
      verseRangeInChapter(other, chapter) &&
      Array.from({ length: versesInChapter(one.book, chapter) }, (_, at) => at + 1).some(
        (verse) => passageContainsVerse(one, chapter, verse) && passageContainsVerse(other, chapter, verse),
      ),
  );

const rangeText = ({ startVerse, endVerse }: VerseRange) =>
  startVerse === endVerse ? `${startVerse}` : `${startVerse}-${endVerse}`;
const listText = ({ verseRanges = [] }: PassageReference) =>
  verseRanges.length > 1 ? verseRanges.map(rangeText).join(', ') : null;

/** The form in which references are kept and compared; it reads back as the same reference. */
export function formatPassageReference(reference: PassageReference): string {
  const { book, chapter, startVerse, endVerse } = reference;
  if (passageSpansChapters(reference)) {
    return `${book} ${chapter}장 ${startVerse}절-${passageEndChapter(reference)}장 ${endVerse}절`;
  }
  const list = listText(reference);
  return list ? `${book} ${chapter}:${list}절` : `${book} ${chapter}장 ${rangeText(reference)}절`;
}

/** The short form for headings: "요한복음 3:16-18", "로마서 8:1, 28-30절", "Romans 8:1, 28-30". */
export function formatReferenceParts(reference: PassageReference, language = 'ko'): string {
  const { book, chapter, startVerse, endVerse } = reference;
  const list = listText(reference);
  const verses = passageSpansChapters(reference)
    ? `${startVerse}-${passageEndChapter(reference)}:${endVerse}`
    : list
      ? `${list}${language === 'ko' ? '절' : ''}`
      : rangeText(reference);
  return `${localizeBookName(book, language)} ${chapter}:${verses}`;
}

export const formatPassageReferenceForLanguage = (reference: PassageReference, language = 'ko'): string =>
  language === 'ko' ? formatPassageReference(reference) : formatReferenceParts(reference, language);

/** Reads the chapters one after another; a failing loader ends it. */
export async function collectPassageVerseRows(
  reference: PassageReference,
  loadChapter: (chapter: number) => Promise<readonly ChapterSourceRow[] | null | undefined>,
): Promise<VerseRow[]> {
  const rows: VerseRow[] = [];
  for (const chapter of iterPassageChapters(reference)) {
    for (const source of (await loadChapter(chapter)) ?? []) {
      const verse = Number(source.verse);
      const text = (source.text ?? '').trim();
      if (!text || !passageContainsVerse(reference, chapter, verse)) continue;
      rows.push({
        chapter,
        verse,
        text,
        ...(source.tagged && { tagged: source.tagged }),
        ...(source.userModified === true && { userModified: true }),
        ...(source.respaced === true && { respaced: true }),
      });
    }
  }
  return rows;
}

export const formatCollectedVerseLines = (rows: readonly VerseRow[], withChapter: boolean): string =>
  rows.map(({ chapter, verse, text }) => `${withChapter ? `${chapter}:` : ''}${verse}. ${text}`).join('\n');
