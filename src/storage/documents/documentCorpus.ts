/*
 * Collects the texts of the active library documents for the research engine. A document that has
 * chunks is given as chunks, turned from database rows into ResearchChunk objects; one without
 * them is given page by page as sources. The two queries divide the documents by the same test on
 * research_search_chunks, so they must be changed together.
 */
import { parseJsonLoose } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { visitWithPauses } from '../sqlite/longTransaction';
import { deletedAtScopeSql, parseStringListJson } from './documentReading';
import { CHUNK_COLUMNS, CHUNK_LIST_COLUMNS } from './documentRows';
import type { ResearchChunk } from './libraryDocument';

/** A page of a document that has no chunks yet; the research engine cuts it up itself. */
export interface CorpusSource {
  book_id: string;
  source_title: string;
  authors_json: string | null;
  publisher: string | null;
  language: string | null;
  categories_json: string | null;
  subcategory: string | null;
  tags_json: string | null;
  publication_year: number | null;
  page_number: number;
  body: string;
}
/** All library texts, as the research engine on this device reads them. */
export interface NaturalSearchCorpus {
  chunks: ResearchChunk[];
  sources: CorpusSource[];
}

type ListColumn = (typeof CHUNK_LIST_COLUMNS)[keyof typeof CHUNK_LIST_COLUMNS];
/**
 * The row as SQL gives it: lists are still JSON text or null under their column names, while the
 * other chunk fields already have their final names.
 */
type ChunkRow = Omit<ResearchChunk, keyof typeof CHUNK_LIST_COLUMNS | 'categories' | 'tags'> &
  Record<ListColumn | 'categories_json' | 'tags_json', string | null>;

/**
 * Put into the query as an array, which JavaScript joins with commas. List columns get no alias,
 * because toResearchChunk reads them by column name and parses them.
 */
const COLUMNS = [
  ...Object.entries(CHUNK_COLUMNS).map(([field, column]) => `c.${column} AS ${field}`),
  ...Object.values(CHUNK_LIST_COLUMNS).map((column) => `c.${column}`),
];

export async function browserDocumentLibraryGetNaturalSearchCorpus(): Promise<NaturalSearchCorpus> {
  const rows = bookDb.all<ChunkRow>(
    `SELECT ${COLUMNS}, d.categories_json, d.subcategory, d.tags_json, d.publication_year AS publicationYear
     FROM research_search_chunks c LEFT JOIN imported_documents d ON d.id = c.book_id
     WHERE ${deletedAtScopeSql('active', 'd.')} ORDER BY c.book_id, c.page_start, c.paragraph_index`,
  );
  // One chunk is enough to keep a document out of here. Both queries run before the first pause
  // below, so no change to the database can fall between them and put a document into both lists.
  const sources = bookDb.all<CorpusSource>(
    `SELECT d.id AS book_id, d.title AS source_title, d.authors_json, d.publisher, d.language, d.categories_json,
       d.subcategory, d.tags_json, d.publication_year, p.page_number, p.body
     FROM imported_documents d JOIN document_pages p ON p.document_id = d.id
     WHERE ${deletedAtScopeSql('active', 'd.')}
       AND NOT EXISTS (SELECT 1 FROM research_search_chunks c WHERE c.book_id = d.id)
     ORDER BY d.id, p.page_number`,
  );
  const chunks: ResearchChunk[] = [];
  // Parsing the JSON lists of every chunk takes time, so the work is done in pieces. The order of
  // the rows by book, page and paragraph is kept.
  await visitWithPauses(rows, (row) => chunks.push(toResearchChunk(row)));
  return { chunks, sources };
}

function toResearchChunk(row: ChunkRow): ResearchChunk {
  // Anything but an array gives an empty vector, and the entries go through Number, so "0.5"
  // becomes 0.5.
  const vector = parseJsonLoose(row.embedding_vector_json);
  // contentType and language use ||, so an empty string gets the default as well; ?? replaces only
  // a missing value.
  return {
    id: row.id,
    bookId: row.bookId,
    sourceTitle: row.sourceTitle,
    author: row.author ?? '',
    publisher: row.publisher ?? '',
    categories: parseStringListJson(row.categories_json),
    subcategory: row.subcategory ?? '',
    tags: parseStringListJson(row.tags_json),
    publicationYear: row.publicationYear,
    pageStart: row.pageStart,
    pageEnd: row.pageEnd,
    paragraphIndex: row.paragraphIndex,
    contentType: row.contentType || '본문해설',
    bibleBook: row.bibleBook ?? '',
    bibleChapterStart: row.bibleChapterStart,
    bibleChapterEnd: row.bibleChapterEnd,
    bibleVerseStart: row.bibleVerseStart,
    bibleVerseEnd: row.bibleVerseEnd,
    bibleReferenceText: row.bibleReferenceText ?? '',
    topicTags: parseStringListJson(row.topic_tags_json),
    personTags: parseStringListJson(row.person_tags_json),
    placeTags: parseStringListJson(row.place_tags_json),
    eventTags: parseStringListJson(row.event_tags_json),
    theologyTags: parseStringListJson(row.theology_tags_json),
    periodTags: parseStringListJson(row.period_tags_json),
    language: row.language || 'ko',
    rawText: row.rawText,
    cleanText: row.cleanText,
    summary: row.summary ?? '',
    keywords: parseStringListJson(row.keywords_json),
    embeddingVector: Array.isArray(vector) ? vector.map(Number) : [],
    createdAt: row.createdAt,
    updatedAt: row.updatedAt,
  };
}
