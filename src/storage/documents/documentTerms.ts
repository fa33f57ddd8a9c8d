import { normalizeLookupKey } from '../../platform';
import { formatReferenceParts, RANGE_SIGNS, readPassages } from '../../scripture/references';
import type { LibraryDocument, LibraryPageMetadata } from './libraryDocument';

/** A word or phrase under which a page is found; the weight tells how much it says about the page. */
export interface DocumentSearchTerm {
  term: string;
  normalizedTerm: string;
  kind: string;
  weight: number;
}
export interface DocumentStrongLink {
  strong: string;
  /** The words around the number. */
  context: string;
}

const SHORTEST_TERM = 2;
const CONTEXT_LETTERS = 48;

const WORD = /[\p{L}\p{N}][\p{L}\p{N}'’._-]+/gu;
const STRONGS_NUMBER = /\b[GH]\d{1,5}\b/gi;
/** Behind "롬 8:1": ", 28-30; 12:1". No "5,000", and not the "1" of "1 John". */
const FURTHER_VERSES = String.raw`(?:(?:\s?절)?\s?[,;]\s?(?:\d{1,3}\s?[:：장편]\s?)?\d{1,3}(?:(?:\s?절)?\s?[${RANGE_SIGNS}]\s?\d{1,3})?(?!\d|,\d{3}|\s?[:：장편A-Z]))*`;
const BIBLE_REFERENCE = new RegExp(
  String.raw`((?:[1-3]\s*)?(?:(?<![A-Za-z])[A-Za-z]{2,}|[가-힣]{1,8})\.?)\s*(\d{1,3})\s*[:：장편]\s*(\d{1,3})(?:\s*절?\s*[${RANGE_SIGNS}]\s*(?:(\d{1,3})(?:[:：]|\s*[장편]\s*))?(\d{1,3}))?(?=(${FURTHER_VERSES}))`,
  'g',
);
const ORIGINAL_LANGUAGES = [
  /[\u0370-\u03ff][\u0370-\u03ff\s·.,;:'"()/-]+/g,
  /[\u0590-\u05ff][\u0590-\u05ff\s.,;:'"()/-]+/g,
];

export const normalizeSearchTerm = (text: string): string => normalizeLookupKey(text.normalize('NFKC'));

type Candidate = readonly [kind: string, weight: number, text: string | number | null | undefined];

function* referenceTexts(text: string): Generator<string> {
  for (const [found, book = '', chapter, verse, endChapter, end, further] of text.matchAll(BIBLE_REFERENCE)) {
    yield found;
    const until = endChapter ? `-${endChapter}:${end}` : end ? `-${end}` : '';
    yield `${book.replace(/\s+|\.$/g, '')} ${chapter}:${verse}${until}`;
    if (further) for (const passage of readPassages(found + further).passages) yield formatReferenceParts(passage);
  }
}

function* candidates(text: string, document: Omit<LibraryDocument, 'id'>): Generator<Candidate> {
  for (const [word] of text.matchAll(WORD)) yield ['keyword', 1, word];
  for (const category of document.categories ?? []) yield ['category', 8, category];
  for (const tag of document.tags ?? []) yield ['tag', 7, tag];
  for (const author of document.authors ?? []) yield ['author', 6, author];
  for (const keyword of document.keywords ?? []) yield ['topic', 7, keyword];
  yield ['topic', 7, document.subcategory];
  yield ['topic', 7, document.subject];
  yield ['publisher', 5, document.publisher];
  yield ['language', 4, document.language];
  yield ['bible_version', 6, document.bibleVersion];
  yield ['publication', 4, document.publicationYear];
  for (const [number] of text.matchAll(STRONGS_NUMBER)) yield ['strong', 9, number.toUpperCase()];
  for (const reference of referenceTexts(text)) yield ['bible_ref', 9, reference];
  for (const letters of ORIGINAL_LANGUAGES)
    for (const [run] of text.matchAll(letters)) yield ['original_language', 6, run];
}

/** A term that comes again under the same kind keeps its first weight. */
function collectTerms(found: Iterable<Candidate>, shortest: number): DocumentSearchTerm[] {
  const terms = new Map<string, DocumentSearchTerm>();
  for (const [kind, weight, text] of found) {
    const term = String(text ?? '').trim();
    const normalizedTerm = normalizeSearchTerm(term);
    const key = `${kind}|${normalizedTerm}`;
    if (normalizedTerm.length >= shortest && !terms.has(key)) terms.set(key, { term, normalizedTerm, kind, weight });
  }
  return [...terms.values()];
}

/** What a page is found under: its words, its references, and what is known of its document. */
export const extractDocumentSearchTerms = (text: string, document: Omit<LibraryDocument, 'id'>) => ({
  terms: collectTerms(candidates(text, document), SHORTEST_TERM),
  strongLinks: [...text.matchAll(STRONGS_NUMBER)].map(
    ({ 0: number, index }): DocumentStrongLink => ({
      strong: number.toUpperCase(),
      context: text
        .slice(Math.max(0, index - CONTEXT_LETTERS), index + number.length + CONTEXT_LETTERS)
        .replace(/\s+/g, ' ')
        .trim(),
    }),
  ),
});

function* analysisCandidates({ analysis = {} }: LibraryPageMetadata): Generator<Candidate> {
  for (const topic of analysis.topics ?? []) yield ['topic', 9, topic];
  for (const person of analysis.persons ?? []) yield ['person', 8, person];
  for (const place of analysis.places ?? []) yield ['place', 8, place];
  for (const event of analysis.events ?? []) yield ['event', 8, event];
  for (const keyword of analysis.keywords ?? []) yield ['keyword', 5, keyword];
  for (const { raw, normalized } of analysis.bibleReferences ?? []) {
    yield ['bible_ref', 10, raw];
    yield ['bible_ref', 10, normalized];
  }
}

/** What the import found the page to speak of. Some of it is one syllable long. */
export const analysisSearchTerms = (metadata: LibraryPageMetadata) => collectTerms(analysisCandidates(metadata), 1);
