import { searchForm, yieldToPage } from '../../platform';
import { type PassageReference, passagesMeet, readTypedReference } from '../../scripture/references';
import { bookDb } from '../book/browserSqliteStore';
import type { SqlParam } from '../sqlite/sqliteValues';
import { ensureDocumentSearchTermsIndexed } from './documentIndex';
import { deletedAtScopeSql, parseStringListJson } from './documentReading';

/** Every filter that is left out or empty fits all documents. */
export interface LibrarySearchFilters {
  /** One hit for each page instead of one for each document. */
  pageResults?: boolean;
  /** Any of these; they count instead of `category`. */
  categories?: string[];
  category?: string;
  subcategory?: string;
  tag?: string;
  language?: string;
  author?: string;
  bibleVersion?: string;
  publisher?: string;
  yearStart?: number | string;
  yearEnd?: number | string;
  ocrQualityMin?: number | null;
}

/** A page that was found; of a document found as a whole, its first fitting page. */
export interface LibrarySearchHit {
  documentId: string;
  pageNumber: number;
  title: string | null;
  body: string;
  ocrQualityScore: number;
  /** How many pages of the document fit. */
  matchCount: number;
  totalPages: number;
  docTitle: string;
  originalTitle: string | null;
  subcategory: string | null;
  authors: string[];
  categories: string[];
  tags: string[];
  bibleVersion: string | null;
  publisher: string | null;
  publicationYear: number | null;
  language: string | null;
  /** From 1; null when the text is found elsewhere than in a paragraph. */
  paragraphNumber: number | null;
  detectedReferences: string[];
  relatedTerms: { term: string; kind: string }[];
}

export const MOST_FOUND_PAGES = 120;
const MOST_DOCUMENTS = 100;
const MOST_DETAILS = 12;

/** The conditions of a WHERE clause with their values. */
function conditions() {
  const parts: string[] = [];
  const params: SqlParam[] = [];
  return {
    add(sql: string, ...values: SqlParam[]) {
      parts.push(`(${sql})`);
      params.push(...values);
    },
    sql: () => parts.join(' AND ') || '1',
    params,
  };
}

function fitting(filters: LibrarySearchFilters, query: string, references: readonly string[]) {
  const where = conditions();
  const equals = (column: string, value = '') => value.trim() && where.add(`${column} = ?`, value.trim());
  const listed = (column: string, values: readonly string[]) => {
    const wanted = values.map((value) => value.trim()).filter(Boolean);
    const contains = wanted.map(() => `${column} LIKE ?`);
    if (wanted.length) where.add(contains.join(' OR '), ...wanted.map((value) => `%"${value}"%`));
  };
  listed('d.categories_json', filters.categories?.length ? filters.categories : [filters.category ?? '']);
  listed('d.tags_json', [filters.tag ?? '']);
  listed('d.authors_json', [filters.author ?? '']);
  equals('d.subcategory', filters.subcategory);
  equals('d.language', filters.language);
  equals('d.bible_version', filters.bibleVersion);
  equals('d.publisher', filters.publisher);
  const compares = (sql: string, value?: number | string | null) =>
    String(value ?? '') !== '' && where.add(sql, Number(value));
  compares('d.publication_year >= ?', filters.yearStart);
  compares('d.publication_year <= ?', filters.yearEnd);
  compares('p.ocr_quality_score >= ?', filters.ocrQualityMin);
  if (query) {
    const texts = ['p.body', 'p.title', ...SEARCHED_COLUMNS.map((column) => `d.${column}`)];
    // A book prints "God’s" where a keyboard types "God's"; "_" fits either.
    const typed = query.replace(/['‘’]/g, '_');
    where.add(
      `${texts.map((column) => `${column} LIKE ?`).join(' OR ')} OR EXISTS (
         SELECT 1 FROM document_search_terms t
         WHERE t.document_id = p.document_id AND t.page_number = p.page_number
           AND (t.normalized_term LIKE ? OR t.normalized_term IN (SELECT value FROM json_each(?))))`,
      ...texts.map(() => `%${typed}%`),
      `%${typed.normalize('NFKC').toLowerCase()}%`,
      JSON.stringify(references),
    );
  }
  return where;
}
const SEARCHED_COLUMNS = [
  'title',
  'original_title',
  'authors_json',
  'publisher',
  'categories_json',
  'tags_json',
  'subcategory',
  'bible_version',
  'language',
];

type FoundPage = Omit<
  LibrarySearchHit,
  'authors' | 'categories' | 'tags' | 'paragraphNumber' | 'detectedReferences' | 'relatedTerms'
> & { authors_json: string | null; categories_json: string | null; tags_json: string | null };

const COLUMNS = `d.id AS documentId, p.title AS title, p.body AS body, d.title AS docTitle,
  d.original_title AS originalTitle, d.subcategory AS subcategory, d.authors_json, d.categories_json, d.tags_json,
  d.bible_version AS bibleVersion, d.publisher AS publisher, d.publication_year AS publicationYear,
  d.language AS language,
  (SELECT count(*) FROM document_pages every WHERE every.document_id = d.id) AS totalPages`;

/** Finds documents, or their pages, by any part of a word in their text or in what is known of them. */
export async function browserDocumentLibrarySearch(
  filters: LibrarySearchFilters = {},
  queryText = '',
): Promise<LibrarySearchHit[]> {
  await ensureDocumentSearchTermsIndexed();
  return searchDocuments(newestFirst(), filters, queryText.trim());
}

/** What a document cites that has a verse of the passage within it: "요한복음 3:14-18" for "요 3:16". */
const citationsOf = (document: string, passage: PassageReference): string[] =>
  bookDb
    .all<{ term: string }>(
      `SELECT DISTINCT normalized_term AS term FROM document_search_terms
       WHERE document_id = ? AND kind = 'bible_ref' AND (normalized_term LIKE ? OR normalized_term LIKE '%:%:%')`,
      [document, passage.endChapter ? '%' : `% ${passage.chapter}:%`],
    )
    .flatMap(({ term }) => {
      const cited = readTypedReference(term);
      return cited && passagesMeet(passage, cited) ? term : [];
    });

const newestFirst = () =>
  bookDb.all<{ id: string }>(
    `SELECT id FROM imported_documents WHERE ${deletedAtScopeSql('active')} ORDER BY import_date DESC`,
  );

async function searchDocuments(documents: readonly { id: string }[], filters: LibrarySearchFilters, query: string) {
  const passage = readTypedReference(query);
  const byPage = filters.pageResults && query !== '';
  const most = byPage ? MOST_FOUND_PAGES : MOST_DOCUMENTS;
  // With min(), the engine takes all other columns from the row of the lowest page.
  const found = byPage
    ? 'p.page_number AS pageNumber, p.ocr_quality_score AS ocrQualityScore, 1 AS matchCount'
    : `min(p.page_number) AS pageNumber, round(avg(p.ocr_quality_score)) AS ocrQualityScore, count(*) AS matchCount`;
  const hits: LibrarySearchHit[] = [];
  // One document at a time: a large library would hold up the page.
  for (const { id } of documents) {
    const where = fitting(filters, query, passage ? citationsOf(id, passage) : []);
    const pages = bookDb.all<FoundPage>(
      `SELECT ${found}, ${COLUMNS}
       FROM imported_documents d JOIN document_pages p ON p.document_id = d.id WHERE d.id = ? AND ${where.sql()}
       ${byPage ? 'ORDER BY pageNumber' : 'GROUP BY d.id'} LIMIT ?`,
      [id, ...where.params, most - hits.length],
    );
    hits.push(...pages.map((page) => toSearchHit(page, searchForm(query))));
    if (hits.length >= most) break;
    await yieldToPage();
  }
  return hits;
}

function toSearchHit(
  { authors_json, categories_json, tags_json, ...page }: FoundPage,
  query: string,
): LibrarySearchHit {
  const place = [page.documentId, page.pageNumber, MOST_DETAILS];
  const paragraph = query ? page.body.split(/\n{2,}/).findIndex((text) => searchForm(text).includes(query)) : -1;
  return {
    ...page,
    ocrQualityScore: page.ocrQualityScore ?? 0,
    authors: parseStringListJson(authors_json),
    categories: parseStringListJson(categories_json),
    tags: parseStringListJson(tags_json),
    paragraphNumber: paragraph < 0 ? null : paragraph + 1,
    detectedReferences: bookDb
      .all<{ reference: string }>(
        `SELECT normalized_reference AS reference FROM document_detected_references
         WHERE document_id = ? AND page_number = ? GROUP BY reference ORDER BY min(paragraph_index) LIMIT ?`,
        place,
      )
      .map(({ reference }) => reference),
    relatedTerms: bookDb.all<{ term: string; kind: string }>(
      `SELECT term, kind FROM document_search_terms
       WHERE document_id = ? AND page_number = ? AND kind IN ('topic', 'person', 'place', 'event')
       GROUP BY term, kind ORDER BY max(weight) DESC LIMIT ?`,
      place,
    ),
  };
}
