import { loadKrvVocabulary } from '../../documents/terms';
import { parseStrongNumber } from '../../original';
import { baptismSearchVariants, toNfc } from '../../platform';
import { expandUserSynonyms } from '../../reader/corrections';
import { getInstalledReferenceModules, prepareBibleSearch } from '../../scripture';
import { formatPassageReferenceForLanguage, parsePassageReference } from '../../scripture/references';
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

/** Asks everything on this device for a word, a passage or a Strong's number. */
export async function searchReferenceLibrary(text: string): Promise<ReferenceSearchResult> {
  const query = toNfc(text).trim();
  if (!query) return { query, hits: [], passageRef: null };
  const modules = await getInstalledReferenceModules();
  const terms = expandUserSynonyms(baptismSearchVariants(query));
  const passage = parsePassageReference(query);
  const strong = parseStrongNumber(query);

  const searchPages = async () => {
    const { keeps } = strong ? KEEP_ALL : await buildWholeWordHitFilter(terms);
    const pages = (await Promise.all(terms.map(searchLibraryDocuments))).flat();
    return pages.filter((page) => keeps(applyHitCorrections(page).body));
  };
  const [lexicon, passageTexts, ...others] = await Promise.all([
    strong ? lookupStrongsHit(strong) : [],
    passage ? searchBiblePassage(passage, modules) : [],
    passage || strong ? [] : searchCoreBibleWords(terms, modules.coreBibles),
    passage ? [] : searchBibleFullText(terms, modules.bible),
    searchDictionaries(terms, modules.dictionary),
    searchTopicalIndexes(terms, modules.topical),
    passage ? [] : searchPages(),
    passage ? searchCommentariesForPassage(passage, modules.commentary) : [],
  ]);
  // A passage is read with the user's corrections on it, and a rule must not work twice.
  const hits = [...lexicon.map(applyHitCorrections), ...passageTexts, ...others.flat().map(applyHitCorrections)];
  return { query, hits: dedupeHitsById(hits), passageRef: passage && formatPassageReferenceForLanguage(passage, 'ko') };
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
