import { formatReadablePreviewSnippet, withoutAccents } from '../../documents/cleanup';
import { anyAge, correctionScopesOf, type SpeechLanguageSlot, suggestSpeechLanguage } from '../../scripture';
import { applyTextCorrections, hasCorrectionReplaceRules } from '../../scripture/corrections';

export const REFERENCE_CATEGORY_FILTERS = [
  { id: 'all', ko: '전체', en: 'All' },
  { id: 'bible', ko: '성경', en: 'Bible' },
  { id: 'dictionary', ko: '사전', en: 'Dictionary' },
  { id: 'topical', ko: '주제', en: 'Topical' },
  { id: 'commentary', ko: '주석', en: 'Commentary' },
  { id: 'library_docs', ko: '책·문서', en: 'Library docs' },
] as const;

export type ReferenceCategoryFilter = (typeof REFERENCE_CATEGORY_FILTERS)[number]['id'];
type ReferenceCategory = Exclude<ReferenceCategoryFilter, 'all'>;

/** Where a page of the document library comes from. */
interface PageMetadata {
  categories: readonly string[];
  subcategory: string | null;
  tags: readonly string[];
  language: string | null;
  authors: readonly string[];
  bibleVersion: string | null;
  publisher: string | null;
  publicationYear: number | null;
  pageNumber: number;
  totalPages: number;
  matchCount: number;
  searchMode: 'fts';
  paragraphIndex?: number;
}

export interface ReferenceHit {
  /** Unique within one result. */
  id: string;
  category: ReferenceCategory;
  resourceCode: string;
  resourceTitle: string;
  title: string;
  preview: string;
  body: string;
  ttsLang: SpeechLanguageSlot;
  metadata?: PageMetadata;
}

/** A Bible, module or book, as far as its hits tell of it. */
export interface HitSource {
  code: string;
  name: string;
  language?: string | null;
}

const REFERENCE_PREVIEW_LENGTH = 160;
const makeHitPreview = (body: string) => formatReadablePreviewSnippet(body, REFERENCE_PREVIEW_LENGTH);

/** What two lines of the list surely show, also in large Hangul on a phone, and how much of it stands before the words that were found. */
const SHOWN_LENGTH = 40;
const LEAD = 24;

const wordsAsWritten = (words: readonly string[]) =>
  new RegExp(
    `(?<!\\p{L})${words.map((word) => anyAge(word).replace(/\p{L}(?!\?)/gu, '$&\\p{M}*')).join('[^\\p{L}\\p{N}]+')}`,
    'iu',
  );

/** The hit with the words that were found in its preview, unless it is called by them. */
export function withFoundWords(hit: ReferenceHit, query: string): ReferenceHit {
  const words = withoutAccents(query).match(/[\p{L}\p{N}]+/gu);
  if (!words) return hit;
  const [longest = ''] = words.toSorted((a, b) => b.length - a.length);
  const patterns = [wordsAsWritten(words), wordsAsWritten([longest])];
  // Letter by letter, so that each keeps its place.
  const text = hit.body.replace(/[\u0370-\u03ff\u1f00-\u1fff]/g, withoutAccents);
  const found = patterns.map((pattern) => pattern.exec(text)).find(Boolean);
  if (!found || found.index + found[0].length <= SHOWN_LENGTH || patterns.some((each) => each.test(hit.title)))
    return hit;
  const start = hit.body.indexOf(' ', found.index - LEAD) + 1;
  return { ...hit, preview: `…${makeHitPreview(hit.body.slice(Math.min(start, found.index)))}` };
}

const makeReferenceHitId = (...parts: [ReferenceCategory, code: string, key: string]) => parts.join(':');

export const makeHit = (
  category: ReferenceCategory,
  { code, name, language }: HitSource,
  { title, body, key = title }: { title: string; body: string; key?: string },
): ReferenceHit => ({
  id: makeReferenceHitId(category, code, key),
  category,
  resourceCode: code,
  resourceTitle: name,
  title,
  preview: makeHitPreview(body),
  body,
  ttsLang: suggestSpeechLanguage(body, language),
});

export function dedupeHitsById(hits: readonly ReferenceHit[]): ReferenceHit[] {
  const seen = new Set<string>();
  return hits.filter(({ id }) => !seen.has(id) && seen.add(id));
}

export const filterHitsByCategory = (hits: readonly ReferenceHit[], filter: ReferenceCategoryFilter) =>
  filter === 'all' ? hits : hits.filter(({ category }) => category === filter);

export function applyHitCorrections(hit: ReferenceHit): ReferenceHit {
  const scopes = correctionScopesOf(hit.resourceCode, hit.resourceTitle);
  if (!hasCorrectionReplaceRules(scopes)) return hit;
  const body = applyTextCorrections(hit.body, scopes);
  return { ...hit, body, title: applyTextCorrections(hit.title, scopes), preview: makeHitPreview(body) };
}

/** One source that fails costs only its own hits. */
export async function hitsOrNone<Hit>(what: string, search: () => Promise<Hit[]>): Promise<Hit[]> {
  try {
    return await search();
  } catch (error) {
    console.warn(`[referenceLibrary] ${what} failed:`, error);
    return [];
  }
}
