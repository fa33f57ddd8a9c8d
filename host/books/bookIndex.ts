import { setImmediate } from 'node:timers/promises';
import {
  analyzeNaturalSearchIntent,
  buildResearchChunks,
  type ResearchChunk,
  rankResearchChunks,
} from '../../src/documents/engine';
import { escapeRegExp, searchForm } from '../../src/platform/values';
import type { BookStore, KeptBook, PageText } from './bookStore';

const MOST_PAGES = 1000;
/** Of a whole library, the pages that share the most words with the question. */
const MOST_LIBRARY_PAGES = 300;
const KEPT_INDEXES = 3;

export interface Passage {
  book: KeptBook;
  page: number;
  /** Counted from 1. */
  paragraph: number;
  text: string;
  score: number;
}

/** As it is compared: books have curly quotes and lines that end anywhere, keyboards don't. */
const plain = (text: string) => searchForm(text).replace(/[“”]/g, '"').replace(/\s+/g, ' ');

const hasText = ({ text }: PageText) => text.trim() !== '';

async function chunksOf(book: KeptBook, pages: readonly PageText[]): Promise<ResearchChunk[]> {
  const chunks: ResearchChunk[] = [];
  const source = { bookId: String(book.id), sourceTitle: book.title || book.filename, author: book.author };
  for (const { page, text } of pages) {
    chunks.push(...buildResearchChunks({ ...source, pageNumber: page, text }));
    // The host answers others meanwhile.
    await setImmediate();
  }
  return chunks;
}

/** Finds the pages that answer a question. */
export class BookIndex {
  readonly #indexes = new Map<number, { revision: number; chunks: ResearchChunk[] }>();

  constructor(readonly store: BookStore) {}

  isReady = (id: number): boolean => this.#indexes.get(id)?.revision === this.store.revisionOf(id);

  forget = (id: number): boolean => this.#indexes.delete(id);

  /** Made anew once the pages have changed: a book may be read again while it is asked. */
  async prepare(book: KeptBook): Promise<ResearchChunk[]> {
    const revision = this.store.revisionOf(book.id);
    const ready = this.#indexes.get(book.id);
    if (ready?.revision === revision) return ready.chunks;
    const chunks = await chunksOf(book, (await this.store.readPages(book.id)).filter(hasText).slice(0, MOST_PAGES));
    this.#indexes.set(book.id, { revision, chunks });
    const [oldest] = this.#indexes.keys();
    if (this.#indexes.size > KEPT_INDEXES && oldest !== undefined) this.#indexes.delete(oldest);
    return chunks;
  }

  async pageStats(book: KeptBook) {
    const pages = await this.store.readPages(book.id);
    const readable = pages.filter(hasText).length;
    return {
      searchablePages: Math.min(readable, MOST_PAGES),
      capped: readable > MOST_PAGES,
      totalInDb: pages.length,
      embeddingReady: true,
    };
  }

  async #libraryChunks(terms: readonly string[], books: readonly KeptBook[]): Promise<ResearchChunk[]> {
    const found: { book: KeptBook; page: PageText; matches: number }[] = [];
    for (const book of books)
      for (const page of await this.store.readPages(book.id)) {
        const text = page.text.toLowerCase();
        const matches = terms.filter((term) => text.includes(term)).length;
        if (matches) found.push({ book, page, matches });
      }
    const best = found.sort((a, b) => b.matches - a.matches).slice(0, MOST_LIBRARY_PAGES);
    return (await Promise.all(best.map(({ book, page }) => chunksOf(book, [page])))).flat();
  }

  /** Every book that holds the words, and the page on which they stand most as they were typed. */
  async findBooks(query: string, books: readonly KeptBook[]): Promise<{ book: KeptBook; page: number }[]> {
    const words = plain(query).split(' ').filter(Boolean);
    const find = async (ways: readonly ((text: string) => boolean)[]) => {
      const found: { book: KeptBook; page: number }[] = [];
      for (const book of words.length ? books : []) {
        const pages = (await this.store.readPages(book.id)).map(({ page, text }) => ({ page, text: plain(text) }));
        const [hit] = ways.flatMap((way) => pages.find(({ text }) => way(text)) ?? []);
        if (hit) found.push({ book, page: hit.page });
      }
      return found;
    };
    const phrase = words.map(escapeRegExp);
    const asTyped = new RegExp(`(?<!\\p{L})${phrase.join(' ')}`, 'u');
    const withoutBlanks = new RegExp(phrase.join(' ?'), 'u');
    const found = await find([
      (text) => asTyped.test(text),
      (text) => withoutBlanks.test(text),
      (text) => words.every((word) => text.includes(word)),
    ]);
    if (found.length) return found;
    // Reading can part the letters of a word, but so joined they also make words that nobody wrote.
    return find([
      (text) => {
        const letters = text.replaceAll(' ', '');
        return words.every((word) => letters.includes(word));
      },
    ]);
  }

  /** The best passages first. */
  async search(question: string, books: readonly KeptBook[], most: number): Promise<Passage[]> {
    const intent = analyzeNaturalSearchIntent(question);
    const [book] = books;
    const chunks =
      books.length === 1 && book ? await this.prepare(book) : await this.#libraryChunks(intent.optionalTerms, books);
    return rankResearchChunks(chunks, intent)
      .slice(0, most)
      .flatMap(({ bookId, pageStart, paragraphIndex, cleanText, finalScore }) => {
        const of = books.find(({ id }) => String(id) === bookId);
        return of
          ? [{ book: of, page: pageStart, paragraph: paragraphIndex + 1, text: cleanText, score: finalScore }]
          : [];
      });
  }
}
