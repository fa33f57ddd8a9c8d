/*
 * Builds the Korean Bible from one JSON file per book, in the verse division of the app's table.
 * The texts of a chapter first have their repeated verses marked, then two chapters get another
 * end, and only then are the verses numbered by position. Psalm titles come from a second source
 * that may be missing, while a missing book file stops the build.
 */
import { ABSENT_VERSE_NOTE, SHARED_VERSE_NOTE } from '../src/scripture/references';
import { BOOKS, type Book } from './books';
import { MissingSource, type Sources } from './sources';
import { plainText, swordVerses } from './sword';
import { type Bible, booksOfText } from './translations';
import type { VerseRow } from './verses';

export interface KrvBookFile {
  chapters: { chapter: number; verses: { verse: number; text: string }[] }[];
}

export const readKrvBook = (sources: Sources, { english }: Book): KrvBookFile =>
  JSON.parse(sources.file(`KRV/${english.replaceAll(' ', '')}`).toString('utf8'));

/** Only the SWORD module has the titles; the rest of its text was typed with many errors. */
function psalmTitles(sources: Sources): Map<number, string> {
  const titles = new Map<number, string>();
  try {
    // Keyed by chapter alone, so a later title in the same chapter replaces an earlier one.
    for (const { chapter, markup } of swordVerses(sources.file('KorRV'))) {
      const title = /<title [^>]*type="psalm"[^>]*>(.*?)<\/title>/.exec(markup)?.[1];
      if (title) titles.set(chapter, plainText(title));
    }
  } catch (error) {
    // A missing file throws before the loop starts, so the map is empty and the psalms go without
    // titles. Other errors must not pass for a missing source.
    if (!(error instanceof MissingSource)) throw error;
    console.error(`The Korean titles of the psalms are left out: ${error.message}`);
  }
  return titles;
}

/** Two chapters end at another verse than in the app's table of verses. */
function endAsOurTable(place: string, texts: string[]): string[] {
  // Verses 1 to 12 stay, and what follows becomes verse 13, joined by a space.
  if (place === 'Song.6') return [...texts.slice(0, 12), texts.slice(12).join(' ')];
  return place === '1Sam.30' ? [...texts, SHARED_VERSE_NOTE] : texts;
}

/** Verses that are printed as one stand in the source once for each number. */
const noteSharedVerses = (texts: string[]): string[] =>
  texts.map((text, index) => (text === texts[index - 1] && text !== ABSENT_VERSE_NOTE ? SHARED_VERSE_NOTE : text));

export function koreanRevisedVersion(sources: Sources): Bible {
  const files = BOOKS.map((book) => ({ book, chapters: readKrvBook(sources, book).chapters }));
  const titles = psalmTitles(sources);
  const rows = files.flatMap(({ book, chapters }) =>
    chapters.flatMap(({ chapter, verses }) => {
      // False outside the Psalms and undefined for a psalm without a title; either way the text
      // stays as it is.
      const title = book.osis === 'Ps' && titles.get(chapter);
      // Each verse is compared with the source text before it, not with the note that may replace
      // it: three equal verses become the text and two notes.
      const texts = endAsOurTable(`${book.osis}.${chapter}`, noteSharedVerses(verses.map(({ text }) => text)));
      return texts.map(
        (text, index): VerseRow => ({
          book,
          chapter,
          verse: index + 1,
          text: title && !index ? `[${title}] ${text}` : text,
        }),
      );
    }),
  );
  // The source of the titles is credited only if at least one title was found.
  return {
    versionName: '개역한글 (Korean Revised Version)',
    source: `bluesaurel/Korean-Bible-1961-KRV${titles.size ? ' · 시편 표제: Wikisource / CrossWire Bible Society' : ''}`,
    copyright:
      '성경전서 개역한글판 (1961) · 대한성서공회 번역 (저작재산권 보호기간 만료·2011.12.31; 성명표시·동일성 유지)',
    books: booksOfText(rows),
  };
}
