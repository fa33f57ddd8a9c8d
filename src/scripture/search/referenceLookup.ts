import { cleanImportedBodyText } from '../../documents/cleanup';
import { yieldToPage } from '../../platform';
import {
  type DictionaryHit,
  moduleDbFindDictionaryPassage,
  moduleDbFindHeadwords,
  moduleDbGetDictionaryEntry,
  moduleDbSearchDictionary,
} from '../../storage';
import { bookCodeFromName, buildBookTokenList } from '../references';
import { readStoredComment } from '../resources/storedCommentaryChapters';
import { listSearchableModules } from '../resources/trashedModules';

export interface InstalledDictionaryHit extends DictionaryHit {
  resource_code: string;
}

const FILLER_WORDS = new Set(
  (
    '대한 관한 관련 내용 자료 정보 설명 주석 알려줘 알려주세요 찾아줘 찾아주세요 검색 해줘 해주세요 ' +
    'about find search show tell please commentary'
  ).split(' '),
);
const PARTICLE = /(?:에서|으로|에게|부터|까지|처럼|보다|[의을를은는이가와과에])$/;

/** The query as typed, then without particles and the words of a request. */
function dictionaryQueryVariants(query: string): string[] {
  const words = query
    .split(/\s+/)
    .map((word) => word.replace(/^[^\p{L}\p{N}]+|[^\p{L}\p{N}:.-]+$/gu, '').replace(PARTICLE, ''))
    .filter((word) => word && !FILLER_WORDS.has(word.toLowerCase()));
  return [...new Set([query.trim(), words.join(' ')])].filter(Boolean);
}

/** 죄를 is about 죄, but 하와 isn't about 하: a single syllable that is left must be the whole name of an entry. */
const mustBeHeadword = (variant: string, query: string) => variant.length === 1 && variant !== query.trim();

const entryCalled = async (code: string, name: string): Promise<DictionaryHit[]> =>
  [await moduleDbGetDictionaryEntry(code, [name])].filter((entry) => entry !== null);

const HITS_OF_ONE_MODULE = 12;

/** Entries that speak of the query, in one module or in every installed dictionary. */
export async function searchInstalledDictionaries(
  query: string,
  code?: string | null,
  limit = 50,
): Promise<InstalledDictionaryHit[]> {
  const variants = dictionaryQueryVariants(query);
  const found = new Map<string, InstalledDictionaryHit>();
  for (const module of variants.length ? (code ? [code] : await listSearchableModules('dictionary')) : []) {
    for (const variant of variants) {
      const hits = mustBeHeadword(variant, query)
        ? await entryCalled(module, variant)
        : await moduleDbSearchDictionary(module, variant, Math.min(limit, HITS_OF_ONE_MODULE));
      for (const hit of hits) {
        const key = JSON.stringify([module, hit.headword]);
        if (found.has(key)) continue;
        await yieldToPage();
        found.set(key, { resource_code: module, ...hit, snippet: readable(hit.snippet) });
        if (found.size >= limit) return [...found.values()];
      }
      if (hits.length) break;
    }
  }
  return [...found.values()];
}

/** The headwords of all entries of a dictionary that speak of the query. */
export async function findInstalledHeadwords(query: string, code: string): Promise<string[]> {
  for (const variant of dictionaryQueryVariants(query)) {
    const headwords = mustBeHeadword(variant, query)
      ? (await entryCalled(code, variant)).map(({ headword }) => headword)
      : await moduleDbFindHeadwords(code, variant);
    if (headwords.length) return headwords;
  }
  return [];
}

const readable = (text: string) => cleanImportedBodyText(text) || text;

const MOST_COMMENTS = 20;

/** What an installed commentary says of a verse, be it with others or alone, or else of its whole chapter (verse 0). */
export async function getCommentsOnVerse(
  code: string,
  book: string,
  chapter: number,
  verse: number,
): Promise<string[]> {
  const stored = await readStoredComment(code, bookCodeFromName(book) ?? '', chapter, verse).catch((error) => {
    // Those databases may belong to others; the commentary itself can still be read.
    console.warn(`[commentary] stored chapters of ${code} can't be read`, error);
    return null;
  });
  if (stored) return [readable(stored)];
  const names = buildBookTokenList().flatMap((name) => (name.book === book ? name.token : []));
  const own = await moduleDbFindDictionaryPassage(code, names, chapter, verse, MOST_COMMENTS);
  // Never the comment on another verse.
  const found = own.length || !verse ? own : await moduleDbFindDictionaryPassage(code, names, chapter, 0);
  return found.map(({ snippet }) => readable(snippet));
}
