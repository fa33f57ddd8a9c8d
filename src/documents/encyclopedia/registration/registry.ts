import { createModuleId, menuCategoryLabels, notifyUserImportChanged, saveUserImportReport } from '../../../modules';
import {
  categoryOfKind,
  type LibraryDocument,
  type LibraryDocumentSummary,
  type ResourceRecord,
  sqliteDocumentLibraryListDocs,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteListResources,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../../storage';
import { pdfDocCode } from '../../../storage/documents';
import { isEncyclopediaDocument, MOST_BOOKS } from '../libraryBooks';

type Book = LibraryDocument | LibraryDocumentSummary;

/** Only encyclopedias stand beside a passage; the others are listed, so that they can be renamed and thrown away. */
const kindOf = (book: Book) => (isEncyclopediaDocument(book) ? 'encyclopedia' : 'general_book');

/** The row by which a book of the library stands among the modules. */
export function resourceFromEncyclopediaDoc(book: Book, moduleId: string): ResourceRecord {
  const { id, title = '', language, sourceFile, importDate } = book;
  return {
    module_id: moduleId,
    code: pdfDocCode(id),
    title,
    category: categoryOfKind(kindOf(book)),
    language_code: language || 'ko',
    source_provider: USER_IMPORT_PROVIDER,
    license_name: USER_IMPORT_PROVIDER,
    distribution_license_raw: USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
    format: /\.(\w+)$/.exec(sourceFile ?? '')?.[1]?.toLowerCase() ?? 'pdf',
    local_path: sourceFile || title,
    last_checked_at: importDate ?? Date.now(),
    notes: `Imported: ${sourceFile || title}`,
  };
}

/** Gives the row; its module id stays when the book is published again. */
export async function publishEncyclopediaPdfToRegistry(book: Book): Promise<ResourceRecord> {
  const known = await sqliteGetResourceByCode(pdfDocCode(book.id)).catch(() => null);
  const moduleId = known?.module_id?.trim() || createModuleId();
  const row = resourceFromEncyclopediaDoc(book, moduleId);
  await sqliteUpsertResource(row);
  const kind = kindOf(book);
  const { ko, en } = menuCategoryLabels(kind);
  const [fileName, entryCount] = [book.sourceFile || row.title, book.pageCount ?? 1];
  await saveUserImportReport({
    version: 1,
    moduleId,
    status: 'success',
    importedAt: book.importDate ?? Date.now(),
    sourceFileName: fileName,
    registeredTitle: row.title,
    registeredCode: row.code,
    menuCategory: kind,
    menuCategoryLabelKo: ko,
    menuCategoryLabelEn: en,
    storagePath: fileName,
    storageKind: 'browser_indexeddb',
    detectedFormat: row.format ?? undefined,
    detectedCategory: kind,
    entryCount,
    indexedEntryCount: entryCount,
  });
  return row;
}

/** Publishes the books that have no row yet, and gives their number. */
export async function syncEncyclopediaPdfsIntoResources(): Promise<number> {
  const [{ docs }, rows] = await Promise.all([
    sqliteDocumentLibraryListDocs({ limit: MOST_BOOKS }).catch(() => ({ docs: [] })),
    sqliteListResources().catch(() => []),
  ]);
  const codes = new Set(rows.map(({ code }) => code.trim()));
  const missing = docs.filter(({ id }) => !codes.has(pdfDocCode(id)));
  for (const book of missing) await publishEncyclopediaPdfToRegistry(book);
  if (!missing[0]) return 0;
  await sqliteFlushPersist();
  await notifyUserImportChanged({ code: pdfDocCode(missing[0].id), category: 'topical' });
  return missing.length;
}
