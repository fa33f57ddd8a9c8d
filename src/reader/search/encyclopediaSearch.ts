import {
  isEncyclopediaDocument,
  MOST_BOOKS,
  type PdfIndexStep,
  searchPdfEncyclopediaOriginal,
} from '../../documents/encyclopedia';
import { loadKrvVocabulary } from '../../documents/terms';
import { type Cancelable, pickLocaleText } from '../../platform';
import { searchInstalledDictionaries, searchTopicalTopics } from '../../scripture';
import { applyTextCorrections } from '../../scripture/corrections';
import { moduleDbDictionarySample, sqliteDocumentLibraryListDocs, sqliteDocumentLibrarySearch } from '../../storage';
import { isPdfDocCode, pdfDocCode, pdfDocIdFromCode } from '../../storage/documents';
import type { DictionaryIntentHit } from './dictionarySearch';
import { encyclopediaScore } from './encyclopediaScore';
import { bestHits, ENTRIES_EACH, hitKey, SEEDS_USED, understandQuestion, withOneBaptismTerm } from './hits';
import { collectScriptureRefs } from './scriptureRefs';

/** An article of an encyclopedia or topical index, or a page of a book. */
export interface EncyclopediaHit extends DictionaryIntentHit {
  pageNumber?: number;
  scriptureRefs: string[];
}

/** How far a book is that has to be read before it can be searched. */
export interface PdfIndexProgress extends PdfIndexStep {
  title: string;
}

interface EncyclopediaSearchOptions extends Cancelable {
  /** Hears the best hits so far, again and again. */
  onPartial?(hits: EncyclopediaHit[]): void;
  /** Null when the book is ready. */
  onPdfIndexProgress?(progress: PdfIndexProgress | null): void;
}

const MOST_HITS = 80;
const LONGEST_HEADWORD = 80;

const pageLabel = (page: number) => pickLocaleText(`${page}쪽`, `Page ${page}`);
const firstLineHeadword = (text: string, fallback: string): string =>
  (
    text
      .split('\n')
      .map((line) => line.trim())
      .find(({ length }) => length >= 2) ?? fallback
  ).slice(0, LONGEST_HEADWORD);

/** The chosen books, with those of the library that are called like a chosen resource. */
async function chosenBooks(codes: readonly string[], names: ReadonlyMap<string, string>): Promise<Set<string>> {
  const chosen = new Set(codes.filter(isPdfDocCode).map(pdfDocIdFromCode));
  const titles = codes.flatMap((code) => names.get(code)?.trim() || []);
  const { docs } = await sqliteDocumentLibraryListDocs({ limit: MOST_BOOKS }).catch(() => ({ docs: [] }));
  for (const document of docs.filter(isEncyclopediaDocument)) {
    const title = document.title.trim();
    if (title && titles.some((name) => name.includes(title) || title.includes(name))) chosen.add(document.id);
  }
  return chosen;
}

/** An article before it is rated. */
interface Article extends Omit<EncyclopediaHit, 'name' | 'score'> {
  key: string;
  /** What its resource is called, when no chosen one has its code. */
  name?: string;
  isPageMatch?: boolean;
}

const moduleArticle = (code: string, headword: string, snippet: string, refs: readonly string[] = []): Article => ({
  key: hitKey(code, headword, snippet),
  code,
  headword: applyTextCorrections(headword, code),
  snippet: applyTextCorrections(snippet, code),
  scriptureRefs: collectScriptureRefs(`${headword}\n${snippet}`, refs),
});

async function searchModule(code: string, word: string): Promise<Article[]> {
  const [entries, topics] = await Promise.all([
    searchInstalledDictionaries(word, code, ENTRIES_EACH).catch(() => []),
    searchTopicalTopics(code, word, ENTRIES_EACH, { includeBody: true }).catch(() => []),
  ]);
  return [
    ...entries.map(({ headword, snippet }) => moduleArticle(code, headword, snippet)),
    ...topics.map(({ topic, body, scriptureRefs }) => moduleArticle(code, topic, body, scriptureRefs)),
  ];
}

const pageArticle = (documentId: string, pageNumber: number, text: string, title?: string | null): Article => {
  const code = pdfDocCode(documentId);
  const label = pageNumber > 0 ? pageLabel(pageNumber) : (title ?? '');
  return {
    key: `${code}:${pageNumber}`,
    code,
    headword: firstLineHeadword(text, label),
    snippet: text,
    pageNumber: pageNumber > 0 ? pageNumber : undefined,
    scriptureRefs: collectScriptureRefs(text),
  };
};

async function searchLibraryPages(books: ReadonlySet<string>, word: string): Promise<Article[]> {
  const pages = await sqliteDocumentLibrarySearch({ pageResults: true }, word).catch(() => []);
  return pages
    .filter(({ documentId }) => books.has(documentId))
    .flatMap(({ documentId, pageNumber, body, title, docTitle, detectedReferences }) => {
      const text = applyTextCorrections(body, [pdfDocCode(documentId), documentId]);
      const scriptureRefs = collectScriptureRefs(text, detectedReferences);
      const page = pageArticle(documentId, pageNumber, text, title || docTitle);
      return text.trim() ? [{ ...page, name: docTitle, scriptureRefs }] : [];
    });
}

/** Asks encyclopedias, topical indexes and books of the library a question in everyday words. */
export async function searchEncyclopediaResources(
  query: string,
  codes: readonly string[],
  names: ReadonlyMap<string, string>,
  { onPartial, onPdfIndexProgress, signal }: EncyclopediaSearchOptions = {},
): Promise<EncyclopediaHit[]> {
  if (!codes.length) return [];
  const modules = codes.filter((code) => !isPdfDocCode(code));
  const { intent, names: subjectNames, seeds } = await understandQuestion(query, modules);
  const words = seeds.slice(0, SEEDS_USED);
  const scoreOf = encyclopediaScore(intent, subjectNames, seeds, await loadKrvVocabulary());
  const hits = new Map<string, EncyclopediaHit>();
  let told = 0;

  const add = (articles: readonly Article[]) => {
    signal?.throwIfAborted();
    for (const { key, isPageMatch, name, ...article } of articles) {
      if (hits.has(key)) continue;
      const headword = withOneBaptismTerm(article.headword);
      const score = scoreOf({ headword, snippet: withOneBaptismTerm(article.snippet), isPageMatch });
      hits.set(key, { ...article, name: names.get(article.code) ?? name ?? article.code, score });
    }
  };
  const tellFound = () => {
    if (hits.size !== told) onPartial?.(bestHits(hits.values(), MOST_HITS));
    told = hits.size;
  };

  for (const code of modules) {
    for (const word of words) add(await searchModule(code, word));
    tellFound();
  }
  const books = await chosenBooks(codes, names);
  if (books.size) for (const word of words) add(await searchLibraryPages(books, word));
  tellFound();
  for (const book of books) {
    const title = names.get(pdfDocCode(book)) ?? '';
    const pages = await searchPdfEncyclopediaOriginal(book, words.length ? seeds : [query], (step) => {
      if (!signal?.aborted) onPdfIndexProgress?.({ title, ...step });
    }).catch(() => []);
    add(pages.map(({ pageNumber, text }) => ({ ...pageArticle(book, pageNumber, text), isPageMatch: true })));
    onPdfIndexProgress?.(null);
    tellFound();
  }
  return bestHits(hits.values(), MOST_HITS);
}

const SAMPLE_SIZE = 12;

/** The first articles of each encyclopedia, to look around in before anything is asked. */
export async function sampleEncyclopedias(
  codes: readonly string[],
  names: ReadonlyMap<string, string>,
): Promise<EncyclopediaHit[]> {
  const samples = codes
    .filter((code) => !isPdfDocCode(code))
    .map(async (code) => {
      const entries = await moduleDbDictionarySample(code, SAMPLE_SIZE).catch(() => []);
      return entries.map(({ headword, snippet }) => moduleArticle(code, headword, snippet));
    });
  const articles = new Map((await Promise.all(samples)).flat().map((article) => [article.key, article]));
  return [...articles.values()].map(({ key: _, ...article }) => ({
    ...article,
    name: names.get(article.code) ?? article.code,
    score: 0,
  }));
}
