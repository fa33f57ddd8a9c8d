import { type LibraryDocument, type StoredDocument, sqliteDocumentLibraryGetDoc } from '../../storage';

/** Null: trashed or gone. */
export async function activeRecordOf(id: string): Promise<LibraryDocument | null> {
  const row = await sqliteDocumentLibraryGetDoc(id);
  return row && !row.deleted_at ? recordFromStored(row) : null;
}

/** A book's record in the form in which it is saved again, since saving replaces all of it. */
export function recordFromStored(row: StoredDocument): LibraryDocument {
  const { id, title, categories, subcategory, tags, authors, publisher, edition, isbn, subject, keywords } = row;
  const { description, series, volume, copyright, checksum, customFields } = row;
  return {
    id,
    title,
    categories,
    subcategory,
    tags,
    authors,
    publisher,
    edition,
    isbn,
    subject,
    keywords,
    description,
    series,
    volume,
    copyright,
    checksum,
    customFields,
    originalTitle: row.original_title ?? title,
    language: row.language ?? undefined,
    publicationYear: row.publication_year,
    bibleVersion: row.bible_version,
    ocrQualityScore: row.ocr_quality_score ?? undefined,
    importDate: row.import_date ?? undefined,
    sourceFile: row.source_file,
    fileSize: row.file_size ?? undefined,
    pageCount: row.page_count ?? undefined,
    userNotes: row.user_notes,
  };
}
