/*
 * Turns a document's pages into rows for the library's tables without writing them: the generators
 * yield a table name with its values, and insertDocumentRow stores one such pair. pageRows gives
 * the page, its blocks and its detected references, and pageIndexRows gives what can be derived
 * again from the stored text and metadata. Ids and keys are built from the document, the page and
 * the position or content, so the same input yields the same keys, and inserting it again adds
 * nothing.
 */
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { analysisSearchTerms, extractDocumentSearchTerms, normalizeSearchTerm } from './documentTerms';
import type { LibraryDocument, LibraryDocumentPage, LibraryPageBlock } from './libraryDocument';

/** A row for one of the library's tables. */
export type DocumentRow = readonly [table: string, values: Record<string, SqlParam>];

/** Rows that are there already stay as they are: the first term, link or reference counts. */
export function insertDocumentRow(db: SqliteDatabase, [table, values]: DocumentRow): void {
  // Names and values come from the same object, so their order agrees. An array in a template is
  // joined with commas, which gives (a,b) and (?,?) for two columns. Table and column names enter
  // the SQL unescaped and must come from code.
  const columns = Object.keys(values);
  db.run(`INSERT OR IGNORE INTO ${table} (${columns}) VALUES (${columns.map(() => '?')})`, Object.values(values));
}

const LAST_VERSE = 176;
const MOST_CROSS_REFERENCES = 20;
const CROSS_REFERENCE_CONFIDENCE = 0.55;
const ORIGINAL_CONTEXT_LETTERS = 160;
const LETTERS_PER_TOKEN = 4;
const KOREAN_REFERENCE = /([가-힣]{1,8})\s*(\d{1,3})\s*[:：]\s*(\d{1,3})(?:\s*[-~]\s*(\d{1,3}))?/g;

/** The page itself and its parts. */
export function* pageRows(document: LibraryDocument, page: LibraryDocumentPage): Generator<DocumentRow> {
  const { pageNumber, metadata = {} } = page;
  const place = { document_id: document.id, page_number: pageNumber };
  yield [
    'document_pages',
    {
      ...place,
      title: page.title || `Page ${pageNumber}`,
      body: page.body,
      ocr_quality_score: page.ocrQualityScore || 0,
      page_metadata_json: JSON.stringify(metadata),
    },
  ];
  for (const block of metadata.structure?.blocks ?? []) yield* blockRows(document, place, block);
  // A reference that occurs twice in one paragraph gets the same id both times, so only its first
  // context is stored.
  for (const reference of metadata.analysis?.bibleReferences ?? [])
    yield [
      'document_detected_references',
      {
        id: `${document.id}:p${pageNumber}:r${reference.paragraphIndex}:${normalizeSearchTerm(reference.normalized)}`,
        ...place,
        paragraph_index: reference.paragraphIndex,
        book_name: reference.book,
        chapter: reference.chapter,
        verse_start: reference.verseStart,
        verse_end: reference.verseEnd,
        raw_reference: reference.raw,
        normalized_reference: reference.normalized,
        context_text: reference.context,
        confidence_score: reference.confidence,
      },
    ];
}
interface PagePlace {
  document_id: string;
  page_number: number;
}

function* blockRows(document: LibraryDocument, place: PagePlace, block: LibraryPageBlock): Generator<DocumentRow> {
  const { type, blockIndex, text = '' } = block;
  // Block 0 on page 2 of document d gets d:p2:b0, and its other rows append a suffix, as in
  // d:p2:b0:chunk. blockIndex must therefore be unique within the page, or the later block is
  // ignored.
  const id = `${place.document_id}:p${place.page_number}:b${blockIndex}`;
  const plainText = block.plainText || text;
  const sourcePath = block.sourcePath ?? document.sourceFile ?? null;
  const style = JSON.stringify(block.style ?? {});
  yield [
    'document_blocks',
    {
      id,
      ...place,
      block_type: type,
      block_index: blockIndex,
      heading_level: block.headingLevel,
      text,
      plain_text: plainText,
      html: block.html,
      markdown: block.markdown,
      source_path: sourcePath,
      bbox_json: JSON.stringify(block.bbox ?? null),
      style_json: style,
      order_index: blockIndex,
    },
  ];
  if (type === 'table')
    yield [
      'document_tables',
      {
        id: `${id}:table`,
        ...place,
        block_id: id,
        table_index: blockIndex,
        text,
        html: block.html,
        markdown: block.markdown,
        table_json: JSON.stringify(block.table ?? []),
      },
    ];
  else if (type === 'footnote')
    yield [
      'document_footnotes',
      { id: `${id}:note`, ...place, block_id: id, note_type: type, note_number: String(blockIndex + 1), text },
    ];
  else
    yield [
      'document_paragraphs',
      { id: `${id}:paragraph`, ...place, block_id: id, paragraph_index: blockIndex, text, style_json: style },
    ];
  // Each block gives exactly one chunk, whatever its type. The token count is an estimate from the
  // length: 10 characters give 3, and an empty text gives 0.
  yield [
    'document_chunks',
    {
      id: `${id}:chunk`,
      ...place,
      chunk_index: blockIndex,
      source_block_ids_json: JSON.stringify([id]),
      text: plainText,
      token_count: Math.ceil(plainText.length / LETTERS_PER_TOKEN),
      metadata_json: JSON.stringify({ blockType: type, sourcePath }),
    },
  ];
}

/** Where the page is found: its terms, numbers and references. They can be made anew from what is stored. */
export function* pageIndexRows(
  document: LibraryDocument,
  page: Pick<LibraryDocumentPage, 'pageNumber' | 'body' | 'metadata'>,
): Generator<DocumentRow> {
  const place = { document_id: document.id, page_number: page.pageNumber };
  const { terms, strongLinks } = extractDocumentSearchTerms(page.body, document);
  // The terms of the body come before those of the analysis, so when both have the same normalized
  // term and kind, the body's weight is the one stored.
  for (const { term, normalizedTerm, kind, weight } of [...terms, ...analysisSearchTerms(page.metadata ?? {})])
    yield ['document_search_terms', { ...place, term, normalized_term: normalizedTerm, kind, weight }];
  for (const { term } of terms.filter(({ kind }) => kind === 'original_language'))
    yield [
      'document_original_language_terms',
      { ...place, term, language: originalLanguageOf(term), context: page.body.slice(0, ORIGINAL_CONTEXT_LETTERS) },
    ];
  for (const { strong, context } of strongLinks) yield ['document_strong_links', { ...place, strong, context }];

  const references = [...page.body.matchAll(KOREAN_REFERENCE)];
  // Each verse of a range gets its own row: 3:16-18 gives 16, 17 and 18, and a single verse counts
  // as a range of one. A range such as 1-999 stops at LAST_VERSE. A first verse beyond that still
  // gives one row, since the inner maximum raises the bound to it. A reversed range such as 18-16
  // gives none.
  for (const [found, book, chapter, first, last = first] of references)
    for (let verse = Number(first); verse <= Math.min(Number(last), Math.max(LAST_VERSE, Number(first))); verse++)
      yield ['document_bible_references', { ...place, book, chapter: Number(chapter), verse, raw_reference: found }];

  // Repeated references are removed before the cut, so they do not use up places. Each pair
  // appears once, in the order of the text: A, B and C give A-B, A-C and B-C, and 20 references
  // give 190 rows.
  const cited = [...new Set(references.map(([found]) => found))].slice(0, MOST_CROSS_REFERENCES);
  for (const [i, source] of cited.entries())
    for (const target of cited.slice(i + 1))
      yield [
        'document_cross_references',
        { ...place, source_reference: source, target_reference: target, confidence: CROSS_REFERENCE_CONFIDENCE },
      ];
}

/** The tables that `pageIndexRows` fills. */
export const PAGE_INDEX_TABLES = [
  'document_search_terms',
  'document_original_language_terms',
  'document_strong_links',
  'document_bible_references',
  'document_cross_references',
] as const;

/**
 * Hebrew is tested first, so a term with letters of both scripts counts as 'he'; one with neither
 * gives null.
 */
const originalLanguageOf = (term: string) =>
  /[\u0590-\u05ff]/.test(term) ? 'he' : /[\u0370-\u03ff]/.test(term) ? 'grc' : null;
