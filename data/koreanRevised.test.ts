// @vitest-environment node
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, it, vi } from 'vitest';
import { applyBaptismTerm } from '../src/platform';
import { BIBLE_BOOK_VERSE_COUNTS } from '../src/scripture/references';
import { BOOKS } from './books';
import { koreanRevisedVersion, readKrvBook } from './koreanRevised';
import { MissingSource, openSources, sourceSettings } from './sources';
import type { Bible } from './translations';

const settings = sourceSettings();
const sources = openSources(settings);
/**
 * One folder with the source is enough; without any, the suite below is skipped rather than
 * failed.
 */
const hasSources = settings.folders.some((folder) => existsSync(join(folder, 'bluesaurel')));
/**
 * Finds a verse by its place in the chapter, not by its number, and gives undefined where there is
 * none.
 */
const textOf = ({ books }: Bible, book: string, chapter: number, verse: number) =>
  books[book]?.[chapter - 1]?.verses[verse - 1]?.text;

describe.runIf(hasSources)('the Korean Revised Version from its real sources', { timeout: 120_000 }, () => {
  it('is its source verse by verse, in the division of our table', () => {
    const bible = koreanRevisedVersion(sources);
    const changed: Record<string, string | undefined> = {};
    let shared = 0;
    for (const book of BOOKS) {
      expect(bible.books[book.korean]?.map(({ verses }) => verses.length)).toEqual(
        BIBLE_BOOK_VERSE_COUNTS.get(book.korean),
      );
      for (const { chapter, verses } of readKrvBook(sources, book).chapters) {
        for (const { verse, text } of verses) {
          const built = textOf(bible, book.korean, chapter, verse);
          // A title is the one addition allowed: without its brackets, verse 1 of a psalm must
          // equal the source again.
          const hasTitle = book.osis === 'Ps' && verse === 1 && built?.replace(/^\[[^\]]+\] /, '') === text;
          // The source repeats the text where verses are printed as one, so the note is right only
          // if the verse before, at index verse - 2, has the same text.
          if (built === '(앞절과 동일)' && verses[verse - 2]?.text === text) shared++;
          else if (built !== text && !hasTitle) changed[`${book.korean} ${chapter}:${verse}`] = built;
        }
      }
    }
    expect(shared).toBe(21);
    // The source's verses 13 and 14 are joined as 13. The strict comparison matters for 14:
    // toEqual would ignore a key whose value is undefined.
    expect(changed).toStrictEqual({
      '아가 6:13': expect.stringMatching(/^돌아오고 .* 보게 하라 너희가 어찌하여 .* 보려느냐$/),
      '아가 6:14': undefined,
    });
    // The build adds this verse after the source's last one, so the loop over the source doesn't
    // count it among the 21.
    expect(textOf(bible, '사무엘상', 30, 31)).toBe('(앞절과 동일)');
    expect(textOf(bible, '시편', 23, 1)).toMatch(/^\[다윗의 시\] 여호와는/);

    const commission = textOf(bible, '마태복음', 28, 19);
    expect(applyBaptismTerm(commission, 'paedo')).toContain('이름으로 세례를 주고');
    expect(applyBaptismTerm(commission, 'credo')).toContain('이름으로 침례를 주고');
  });

  it('has no psalm titles without their source', () => {
    // Keeps the expected message about the missing titles out of the test's output.
    vi.spyOn(console, 'error').mockReturnValueOnce();
    const bible = koreanRevisedVersion({
      ...sources,
      file(name) {
        // It must be a MissingSource, since psalmTitles throws other errors again.
        if (name === 'KorRV') throw new MissingSource(name);
        return sources.file(name);
      },
    });
    expect(textOf(bible, '시편', 23, 1)).toMatch(/^여호와는/);
    expect(bible.source).not.toContain('Wikisource');
  });
});
