import type { BibleChapter, BibleVerse } from '../../scripture/references';
import { cleanVerseText, joinVerseRows } from './verseText';

/** Some modules write their numbers as text. */
export interface ImportedVerseRow {
  book: string;
  chapter: number | string;
  verse: number | string;
  text: string;
}

export interface BookVerseRow extends BibleVerse {
  book: string;
  chapter: number;
}

/** One row for each book, chapter and verse. Books keep their given names and stand in plain text order. */
export function mergeDuplicateVerseRows(rows: readonly ImportedVerseRow[]): BookVerseRow[] {
  const merged = new Map<string, Omit<BookVerseRow, 'text'> & { texts: string[] }>();
  for (const row of rows) {
    const book = String(row.book ?? '').trim();
    const chapter = Number(row.chapter);
    const verse = Number(row.verse);
    const text = cleanVerseText(row.text);
    if (!book || !text || !(chapter >= 1) || !(verse >= 1)) continue;
    const key = `${chapter}:${verse} ${book}`;
    const present = merged.get(key);
    if (present) present.texts.push(text);
    else merged.set(key, { book, chapter, verse, texts: [text] });
  }
  const { compare } = new Intl.Collator();
  return [...merged.values()]
    .map(({ texts, ...place }) => ({ ...place, text: joinVerseRows(texts) }))
    .sort((a, b) => (a.book === b.book ? 0 : compare(a.book, b.book)) || a.chapter - b.chapter || a.verse - b.verse);
}

export function mergeVersesByNumber(verses: readonly BibleVerse[]): BibleVerse[] {
  const rows = new Map<number, string[]>();
  for (const { verse, text } of verses) {
    const clean = cleanVerseText(text);
    if (clean) rows.set(verse, [...(rows.get(verse) ?? []), clean]);
  }
  return [...rows].map(([verse, texts]) => ({ verse, text: joinVerseRows(texts) })).sort((a, b) => a.verse - b.verse);
}

export const formatMergedVerseLines = (verses: readonly BibleVerse[]): string =>
  mergeVersesByNumber(verses)
    .map(({ verse, text }) => `${verse}. ${text}`)
    .join('\n');

interface ImportedChapter {
  chapter: number;
  verses?: readonly BibleVerse[];
}

export const cleanBibleChapter = ({ chapter, verses = [] }: ImportedChapter): BibleChapter => ({
  chapter,
  verses: mergeVersesByNumber(verses),
});

/** @public */
export const chapterToVerseLines = (chapter: ImportedChapter | null | undefined): string =>
  formatMergedVerseLines(chapter?.verses ?? []);
