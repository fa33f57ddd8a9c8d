import { cleanVerseText, tokenizeQuery } from '../../documents/cleanup';
import { baptismSearchVariants, escapeRegExp, yieldToPage } from '../../platform';
import { type BookLines, moduleDbReadBookLines, type VerseSearchHit } from '../../storage';
import { type SearchedBook, searchedBibles } from '../bundles/bundleMemory';
import { getBibleResourceBundle } from '../bundles/resourceBundles';
import { KOREAN_BOOKS, resolveCanonicalBookName } from '../references';
import { getInstalledReferenceModules } from '../resources/installedReferenceModules';
import { hangulOnly, termFinder } from './bibleWordSearch';

/** Some Bibles are stored only as one document. */
async function linesOfDocument(code: string): Promise<BookLines[]> {
  const books = (await getBibleResourceBundle(code))?.books ?? {};
  return Object.entries(books).map(([book, chapters]) => ({
    book,
    lines: chapters
      .flatMap(({ chapter, verses }) => verses.map(({ verse, text }) => `\n${chapter} ${verse}\t${text}`))
      .join(''),
  }));
}

/** What `normalizeSearchText` leaves out. That itself would join the lines. */
const PUNCTUATION = /[?!.,;:'"「」『』()[\]{}~…·]+/g;

async function readBooks(code: string): Promise<SearchedBook[]> {
  const stored = await moduleDbReadBookLines(code);
  const books: SearchedBook[] = [];
  for (const { book: name, lines } of stored.length ? stored : await linesOfDocument(code)) {
    const book = resolveCanonicalBookName(name).canonical;
    if (book) books.push({ book, lines, key: lines.replace(PUNCTUATION, '').toLowerCase() });
    await yieldToPage();
  }
  return books.sort((a, b) => KOREAN_BOOKS.indexOf(a.book) - KOREAN_BOOKS.indexOf(b.book));
}

/** Reads the text of an installed Bible into memory, where it stays until its module changes. */
export function prepareBibleSearch(code: string): Promise<readonly SearchedBook[]> {
  const held = searchedBibles.get(code);
  if (held) return held;
  const reading = readBooks(code);
  searchedBibles.set(code, reading);
  reading.catch(() => searchedBibles.get(code) === reading && searchedBibles.delete(code));
  return reading;
}

/** What every verse with the term holds. Korean Bibles differ in their spacing, so anything may stand between syllables. */
function traceOf(term: string): string {
  const words = tokenizeQuery(term);
  const syllables = [...hangulOnly(words.join(''))];
  if (!syllables.length)
    return escapeRegExp(words.reduce((longest, word) => (word.length > longest.length ? word : longest), ''));
  return [...(words.map(hangulOnly).find(Boolean) ?? '')].join('[^가-힣ㄱ-ㆎ\\n]*');
}

function* versesWith(trace: RegExp, { lines, key }: SearchedBook) {
  let start = 0;
  trace.lastIndex = 0;
  for (let found = trace.exec(key); found; found = trace.exec(key)) {
    const line = key.lastIndexOf('\n', found.index);
    const place = key.slice(line, key.indexOf('\t', line) + 1);
    start = lines.indexOf(place, start) + place.length;
    const end = lines.indexOf('\n', start);
    const [chapter = 0, verse = 0] = place.trim().split(' ').map(Number);
    yield { chapter, verse, text: cleanVerseText(lines.slice(start, end < 0 ? undefined : end)) };
    if (end < 0) return;
    trace.lastIndex = key.indexOf('\n', found.index + 1);
  }
}

const VERSES_AT_ONCE = 1000;

/**
 * The first verses that `searchBibleWord` would find, in one installed Bible or in all. Those that `accept` refuses
 * don't count for the limit. Of all Bibles, one that can't be read is left out.
 */
export async function searchInstalledBibleVerses(
  query: string,
  code?: string | null,
  limit = 50,
  { accept = () => true }: { accept?(text: string): boolean } = {},
): Promise<VerseSearchHit[]> {
  const terms = baptismSearchVariants(query.trim()).filter(traceOf);
  if (!terms.length) return [];
  const trace = new RegExp(terms.map(traceOf).join('|'), 'g');
  const finders = terms.map(termFinder);
  const hits: VerseSearchHit[] = [];
  let judged = 0;
  for (const bible of code ? [code] : (await getInstalledReferenceModules()).bible.map((module) => module.code)) {
    const books = await prepareBibleSearch(bible).catch((error) => {
      if (code) throw error;
      console.warn(`[bible] ${bible} can't be searched`, error);
      return [];
    });
    for (const book of books)
      for (const { chapter, verse, text } of versesWith(trace, book)) {
        if (finders.some((find) => find(text)) && accept(text))
          hits.push({ resource_code: bible, book: book.book, chapter, verse, snippet: text, rank: 0 });
        if (hits.length >= limit) return hits;
        if (++judged % VERSES_AT_ONCE === 0) await yieldToPage();
      }
  }
  return hits;
}
