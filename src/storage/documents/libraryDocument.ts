/** A book or paper that the user imports; its pages come with it. Only the id is needed. */
export interface LibraryDocument {
  id: string;
  title?: string;
  originalTitle?: string | null;
  categories?: string[];
  subcategory?: string | null;
  tags?: string[];
  language?: string;
  authors?: string[];
  publisher?: string | null;
  publicationYear?: number | null;
  edition?: string | null;
  isbn?: string | null;
  bibleVersion?: string | null;
  subject?: string | null;
  keywords?: string[];
  description?: string | null;
  series?: string | null;
  volume?: string | null;
  copyright?: string | null;
  ocrQualityScore?: number;
  importDate?: number;
  lastModified?: number;
  sourceFile?: string | null;
  fileSize?: number;
  pageCount?: number;
  checksum?: string | null;
  ocrEngine?: string;
  ocrVersion?: string;
  processingVersion?: string;
  userNotes?: string | null;
  customFields?: Record<string, unknown>;
}

export interface LibraryDocumentPage {
  pageNumber: number;
  title?: string;
  body: string;
  ocrQualityScore?: number;
  metadata?: LibraryPageMetadata;
}

/** What the import found out about a page. All of it is stored; these parts also make the page searchable. */
export interface LibraryPageMetadata {
  structure?: { blocks?: LibraryPageBlock[] };
  analysis?: LibraryPageAnalysis;
  [found: string]: unknown;
}

export interface LibraryPageBlock {
  /** "table", "footnote", or any kind of running text. */
  type: string;
  blockIndex: number;
  headingLevel?: number | null;
  text?: string;
  plainText?: string;
  html?: string | null;
  markdown?: string | null;
  sourcePath?: string | null;
  bbox?: unknown;
  style?: unknown;
  table?: unknown;
}

export interface LibraryPageAnalysis {
  topics?: string[];
  persons?: string[];
  places?: string[];
  events?: string[];
  keywords?: string[];
  bibleReferences?: DetectedReference[];
}

export interface DetectedReference {
  paragraphIndex: number;
  book: string;
  chapter: number;
  verseStart: number;
  verseEnd: number;
  raw: string;
  normalized: string;
  context?: string;
  confidence: number;
}

/** An entry of the library's list. */
export interface LibraryDocumentSummary {
  id: string;
  title: string;
  originalTitle: string | null;
  categories: string[];
  subcategory: string | null;
  tags: string[];
  authors: string[];
  language: string | null;
  publisher: string | null;
  publicationYear: number | null;
  description: string | null;
  sourceFile: string | null;
  fileSize: number;
  pageCount: number;
  ocrQualityScore: number;
  importDate: number | null;
  lastModified: number | null;
  deletedAt: number | null;
}

/** A document as its table holds it. */
export interface DocumentColumns {
  id: string;
  title: string;
  original_title: string | null;
  categories_json: string | null;
  subcategory: string | null;
  tags_json: string | null;
  language: string | null;
  authors_json: string | null;
  publisher: string | null;
  publication_year: number | null;
  edition: string | null;
  isbn: string | null;
  bible_version: string | null;
  subject: string | null;
  keywords_json: string | null;
  description: string | null;
  series: string | null;
  volume: string | null;
  copyright: string | null;
  ocr_quality_score: number | null;
  import_date: number | null;
  last_modified: number | null;
  source_file: string | null;
  file_size: number | null;
  page_count: number | null;
  checksum: string | null;
  ocr_engine: string | null;
  ocr_version: string | null;
  processing_version: string | null;
  user_notes: string | null;
  custom_fields_json: string | null;
  file_path: string | null;
  indexing_status: string | null;
  ocr_status: string | null;
  deleted_at: number | null;
}
export interface StoredDocument extends DocumentColumns {
  categories: string[];
  tags: string[];
  authors: string[];
  keywords: string[];
  customFields: Record<string, unknown>;
}
export interface StoredPage {
  document_id: string;
  page_number: number;
  title: string | null;
  body: string;
  ocr_quality_score: number | null;
  metadata: LibraryPageMetadata;
}

/** An earlier text of a page, from before it was corrected by hand. */
export interface PageVersion {
  id: number;
  document_id: string;
  page_number: number;
  version_timestamp: number;
  edited_by: string;
  original_body: string;
  edited_body: string;
}
