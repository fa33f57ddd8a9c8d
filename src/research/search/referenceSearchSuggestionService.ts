import { containsHangul, normalizeLookupKey, onAppEvent, toNfc, yieldToPage } from '../../platform';
import {
  getDictionaryResourceBundle,
  getInstalledReferenceModules,
  getTopicalResourceBundle,
  searchBibleWord,
} from '../../scripture';
import {
  buildBookTokenList,
  chapterCountOfBook,
  KOREAN_BOOKS,
  localizeBookName,
  parsePassageReference,
  readTypedReference,
  resolveBookName,
  versesInChapter,
} from '../../scripture/references';
import { moduleDbFindVersesWithWord, moduleDbHas } from '../../storage';
import { damerauLevenshteinDistance } from './editDistance';

export interface ReferenceSuggestion {
  term: string;
  distance: number;
  /** Up to 1; the higher, the likelier. */
  score: number;
  source: 'dictionary' | 'topical' | 'book' | 'passage';
}

interface SuggestionOptions {
  scope: 'passage' | 'dictionary' | 'topical' | 'word' | 'unified';
  resourceCode?: string;
  limit?: number;
  /** With the scope "word": only words that this Bible has. */
  bibleCode?: string;
}

interface TermSource {
  source: ReferenceSuggestion['source'];
  terms: readonly string[];
}

const termLists = new Map<string, readonly string[]>();
export const clearReferenceSuggestionCache = (): void => termLists.clear();
onAppEvent('kv-reference-resources-changed', clearReferenceSuggestionCache);

async function cachedTerms(key: string, read: () => Promise<string[]> | string[]): Promise<readonly string[]> {
  const terms = termLists.get(key) ?? (await read());
  termLists.set(key, terms);
  return terms;
}

const listSuggestionBookTerms = () =>
  cachedTerms('books', () => [
    ...new Set([...KOREAN_BOOKS, ...buildBookTokenList().flatMap(({ token }) => (token.length >= 2 ? token : []))]),
  ]);

const MODULE_TERMS = {
  dictionary: {
    most: 4,
    read: async (code: string) =>
      Object.values((await getDictionaryResourceBundle(code))?.entries ?? {}).map(({ term }) => term),
  },
  topical: {
    most: 3,
    read: async (code: string) =>
      Object.values((await getTopicalResourceBundle(code))?.topics ?? {}).map(({ topic }) => topic),
  },
};

async function collectSuggestionTermSources({ scope, resourceCode }: SuggestionOptions): Promise<TermSource[]> {
  const sources: TermSource[] = [];
  for (const source of ['dictionary', 'topical'] as const) {
    if (![source, 'word', 'unified'].includes(scope)) continue;
    const { most, read } = MODULE_TERMS[source];
    const modules = resourceCode
      ? [{ code: resourceCode }]
      : (await getInstalledReferenceModules())[source].slice(0, most);
    for (const { code } of modules)
      sources.push({ source, terms: await cachedTerms(`${source}:${code}`, () => read(code)) });
  }
  if (scope === 'passage' || scope === 'unified')
    sources.push({ source: 'book', terms: await listSuggestionBookTerms() });
  return sources;
}

const normalizeSuggestionText = (text: string) => normalizeLookupKey(toNfc(text));
const suggestionEditBudget = ({ length }: string) => (length <= 2 ? 1 : length <= 5 ? 2 : length <= 10 ? 3 : 4);

const bestFirst = (a: ReferenceSuggestion, b: ReferenceSuggestion) =>
  b.score - a.score || a.distance - b.distance || a.term.localeCompare(b.term);

function likeness(wanted: string, term: string): Pick<ReferenceSuggestion, 'distance' | 'score'> | null {
  const budget = suggestionEditBudget(wanted);
  const longer = Math.abs(wanted.length - term.length);
  if (longer > budget + 1) return null;
  if (wanted.startsWith(term) || term.startsWith(wanted)) return { distance: longer, score: 1 - longer / (budget + 2) };
  const distance = damerauLevenshteinDistance(wanted, term);
  return distance <= budget ? { distance, score: 1 - distance / (budget + 1) } : null;
}

/** However a book was written in the list that it was found in, it is offered by its full name, in the script that was typed. */
function offeredTerm(term: string, source: ReferenceSuggestion['source'], query: string): string {
  const book = source === 'book' || source === 'passage' ? resolveBookName(term) : '';
  return book ? localizeBookName(book, containsHangul(query) ? 'ko' : 'en') : term.trim();
}

function rankSuggestionTerms(query: string, { source, terms }: TermSource, limit: number): ReferenceSuggestion[] {
  const wanted = normalizeSuggestionText(query);
  const seen = new Set(['', wanted]);
  const found = (wanted ? terms : []).flatMap((term) => {
    const key = normalizeSuggestionText(term);
    const near = !seen.has(key) && seen.add(key) && likeness(wanted, key);
    return near ? [{ term: offeredTerm(term, source, query), source, ...near }] : [];
  });
  return found.sort(bestFirst).slice(0, limit);
}

/** The number of "2 Timothy" belongs to the book. */
function splitPassageQuery(query: string): { book: string; tail: string } {
  const [, book = '', tail = ''] =
    /^(\d?\D+?)(\d.*)$/.exec(query) ?? /^((?:\d\s+)?\S+)\s+(.+)$/.exec(query) ?? /^(\D+)$/.exec(query) ?? [];
  return { book: book.trim(), tail: tail.trim() };
}

async function suggestPassageCorrections(query: string, limit: number): Promise<ReferenceSuggestion[]> {
  const { book, tail } = splitPassageQuery(query);
  // "창세기 누구인가요?" is no passage.
  if (tail && !/\d/.test(tail)) return [];
  const books = rankSuggestionTerms(book, { source: 'passage', terms: await listSuggestionBookTerms() }, limit);
  return books.map((found) => ({ ...found, term: `${found.term} ${tail}`.trim() })).filter(({ term }) => isThere(term));
}

/** Joel has no 3:99; "Jude 3" is a verse. */
function isThere(term: string): boolean {
  const { book = '', chapter = 1, startVerse = 1 } = readTypedReference(term) ?? parsePassageReference(term) ?? {};
  return !book || (chapter <= chapterCountOfBook(book) && startVerse <= versesInChapter(book, chapter));
}

async function bibleHasWord(bibleCode: string, term: string): Promise<boolean> {
  const code = bibleCode.trim().toLowerCase();
  try {
    if ((await moduleDbHas(code)) && (await moduleDbFindVersesWithWord(code, term)).length) return true;
    return (await searchBibleWord(code, term)).verseCount > 0;
  } catch {
    return false; // A Bible that can't be read has no words to offer.
  }
}

/** What the user may have meant, from the names of books, headwords and topics. */
export async function suggestReferenceSearchTerms(
  text: string,
  options: SuggestionOptions,
): Promise<ReferenceSuggestion[]> {
  const { scope, bibleCode, limit = 8 } = options;
  const query = text.trim();
  if (query.length < 2) return [];
  const offered: ReferenceSuggestion[] = [];
  for (const source of await collectSuggestionTermSources(options)) {
    offered.push(...rankSuggestionTerms(query, source, 2 * limit));
    await yieldToPage();
  }
  if (scope === 'passage' || scope === 'unified') offered.push(...(await suggestPassageCorrections(query, limit)));

  const seen = new Set([normalizeSuggestionText(query)]);
  const kept: ReferenceSuggestion[] = [];
  const distinct = offered
    .sort((a, b) => b.score - a.score)
    .filter(({ term }) => !seen.has(normalizeSuggestionText(term)) && seen.add(normalizeSuggestionText(term)));
  for (const suggestion of distinct.sort(bestFirst).slice(0, 2 * limit)) {
    if (kept.length === limit) break;
    if (scope !== 'word' || !bibleCode || (await bibleHasWord(bibleCode, suggestion.term))) kept.push(suggestion);
  }
  return kept;
}
