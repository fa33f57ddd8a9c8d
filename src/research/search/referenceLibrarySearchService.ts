import { loadKrvVocabulary } from '../../documents/terms';
import { parseStrongNumber } from '../../original';
import { baptismSearchVariants, type Cancelable, toNfc } from '../../platform';
import { getInstalledReferenceModules, type InstalledReferenceModules, prepareBibleSearch } from '../../scripture';
import { expandUserSynonyms } from '../../scripture/corrections';
import {
  formatPassageReferenceForLanguage,
  type PassageReference,
  parsePassageReference,
} from '../../scripture/references';
import {
  searchBibleFullText,
  searchBiblePassage,
  searchCommentariesForPassage,
  searchCoreBibleWords,
} from './bibleHits';
import { lookupStrongsHit, searchDictionaries, searchLibraryDocuments, searchTopicalIndexes } from './entryHits';
import { applyHitCorrections, dedupeHitsById, type ReferenceHit } from './referenceHits';
import { buildWholeWordHitFilter, KEEP_ALL } from './wholeWords';

export interface ReferenceSearchResult {
  query: string;
  hits: readonly ReferenceHit[];
  /** In Korean; null when the query names no passage. */
  passageRef: string | null;
}

/** Reads ahead what the first search would wait for. What fails here fails again there, and is told then. */
export async function prepareReferenceSearch(): Promise<void> {
  await loadKrvVocabulary();
  for (const { code } of (await getInstalledReferenceModules()).bible) await prepareBibleSearch(code).catch(() => {});
}

interface ReferenceSearchOptions extends Cancelable {
  /** Gets the result so far, first from the built-in Bibles. What follows only comes behind it. */
  onProgress?(result: ReferenceSearchResult): void;
}

/** What each source has, in the order of the result. A source is asked when those before it have answered. */
async function* askEachSource(
  query: string,
  passage: PassageReference | null,
  modules: InstalledReferenceModules,
): AsyncGenerator<readonly ReferenceHit[]> {
  const terms = expandUserSynonyms(baptismSearchVariants(query));
  const strong = parseStrongNumber(query);
  const corrected = (hits: readonly ReferenceHit[]) => hits.map(applyHitCorrections);
  if (strong) yield corrected(await lookupStrongsHit(strong));
  // A passage is read with the user's corrections on it, and a rule must not work twice.
  if (passage) yield* searchBiblePassage(passage, modules);
  else {
    if (!strong) yield corrected(await searchCoreBibleWords(terms, modules.coreBibles));
    for (const bible of modules.bible) yield corrected(await searchBibleFullText(terms, bible));
  }
  yield corrected(await searchDictionaries(terms, modules.dictionary));
  yield corrected(await searchTopicalIndexes(terms, modules.topical));
  if (passage) return yield corrected(await searchCommentariesForPassage(passage, modules.commentary));
  const { keeps } = strong ? KEEP_ALL : await buildWholeWordHitFilter(terms);
  const pages = (await Promise.all(terms.map(searchLibraryDocuments))).flat();
  yield corrected(pages).filter((page) => keeps(page.body));
}

/** Asks everything on this device for a word, a passage or a Strong's number. */
export async function searchReferenceLibrary(
  text: string,
  { signal, onProgress }: ReferenceSearchOptions = {},
): Promise<ReferenceSearchResult> {
  const query = toNfc(text).trim();
  if (!query) return { query, hits: [], passageRef: null };
  const passage = parsePassageReference(query);
  const passageRef = passage && formatPassageReferenceForLanguage(passage, 'ko');
  let hits: readonly ReferenceHit[] = [];
  for await (const found of askEachSource(query, passage, await getInstalledReferenceModules())) {
    signal?.throwIfAborted();
    if (!found.length) continue;
    hits = dedupeHitsById([...hits, ...found]);
    onProgress?.({ query, hits, passageRef });
  }
  return { query, hits, passageRef };
}

const STOP_WORDS = new Set(
  '하나님 예수님 그리스도 그리고 그러므로 그들이 그것을 있으니 있었더라 하시니라 하나님의'.split(' '),
);
const MOST_RELATED = { keywords: 4, numbers: 6, hits: 48 };

function pickPassageKeywords(text: string): string[] {
  const seen = new Set(STOP_WORDS);
  return (text.match(/[가-힣]{2,8}|[A-Za-z]{4,24}/g) ?? [])
    .filter((word) => !seen.has(word.toLowerCase()) && seen.add(word.toLowerCase()))
    .slice(0, MOST_RELATED.keywords);
}

function extractStrongNumbers(text: string): string[] {
  const numbers = (text.match(/\bW?[HG]\d+\b/gi) ?? []).flatMap((token) => parseStrongNumber(token) ?? []);
  return [...new Set(numbers)].slice(0, MOST_RELATED.numbers);
}

interface ShownPassage {
  book: string;
  chapter: number | string;
  startVerse?: number | string;
  endVerse?: number | string;
  passageText?: string;
}

/** The comments on a passage, and the entries on its first words and Strong's numbers. */
export async function searchRelatedResourcesForPassage(shown: ShownPassage): Promise<ReferenceSearchResult> {
  const { book, chapter, passageText = '' } = shown;
  const start = Math.max(1, Number(shown.startVerse) || 1);
  const end = Math.max(start, Number(shown.endVerse) || start);
  const query = `${book} ${chapter}:${start}${end > start ? `-${end}` : ''}`;
  const passage = parsePassageReference(query);
  if (!passage) return { query, passageRef: null, hits: [] };
  const modules = await getInstalledReferenceModules();
  const keywords = pickPassageKeywords(passageText);
  const hits = await Promise.all([
    searchCommentariesForPassage(passage, modules.commentary),
    searchDictionaries(keywords, modules.dictionary),
    searchTopicalIndexes(keywords, modules.topical),
    ...extractStrongNumbers(passageText).map(lookupStrongsHit),
  ]);
  return { query, passageRef: query, hits: dedupeHitsById(hits.flat()).slice(0, MOST_RELATED.hits) };
}

type QueryListener = (query: string, source: string) => void;
const listeners = new Set<QueryListener>();

/** Tells other views what is being searched for. */
export function pushReferenceLibraryQuery(query: string, source = 'main'): void {
  if (query.trim()) for (const listener of [...listeners]) listener(query.trim(), source);
}

export function subscribeReferenceLibraryQuery(listener: QueryListener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
