import { createModuleId, menuCategoryLabels, notifyUserImportChanged, saveUserImportReport } from '../../../modules';
import {
  type LibraryDocumentSummary,
  type ResourceRecord,
  sqliteDocumentLibraryListDocs,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteListResources,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../../storage';
import { isEncyclopediaDocument, MOST_BOOKS, pdfDocCode } from '../libraryBooks';

type Book = Partial<Pick<LibraryDocumentSummary, 'language' | 'sourceFile' | 'pageCount' | 'importDate' | 'title'>> & {
  id: string;
};

/** The row by which a book of the library stands among the modules. */
export function resourceFromEncyclopediaDoc(book: Book, moduleId: string): ResourceRecord {
  const { id, title = '', language, sourceFile, importDate } = book;
  return {
    module_id: moduleId,
    code: pdfDocCode(id),
    title,
    category: 'topical',
    language_code: language || 'ko',
    source_provider: USER_IMPORT_PROVIDER,
    license_name: USER_IMPORT_PROVIDER,
    distribution_license_raw: USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
    format: 'pdf',
    local_path: sourceFile || title,
    last_checked_at: importDate ?? Date.now(),
    notes: `Imported: ${sourceFile || title}`,
  };
}

/** Gives the module id, which stays when the book is published again. */
export async function publishEncyclopediaPdfToRegistry(book: Book): Promise<string> {
  const known = await sqliteGetResourceByCode(pdfDocCode(book.id)).catch(() => null);
  const moduleId = known?.module_id?.trim() || createModuleId();
  const row = resourceFromEncyclopediaDoc(book, moduleId);
  await sqliteUpsertResource(row);
  const { ko, en } = menuCategoryLabels('encyclopedia');
  const [fileName, entryCount] = [book.sourceFile || row.title, book.pageCount ?? 1];
  await saveUserImportReport({
    version: 1,
    moduleId,
    status: 'success',
    importedAt: book.importDate ?? Date.now(),
    sourceFileName: fileName,
    registeredTitle: row.title,
    registeredCode: row.code,
    menuCategory: 'encyclopedia',
    menuCategoryLabelKo: ko,
    menuCategoryLabelEn: en,
    storagePath: fileName,
    storageKind: 'browser_indexeddb',
    detectedFormat: 'pdf',
    detectedCategory: 'encyclopedia',
    entryCount,
    indexedEntryCount: entryCount,
  });
  return moduleId;
}

export async function listEncyclopediaHandbookDocs(): Promise<LibraryDocumentSummary[]> {
  const { docs } = await sqliteDocumentLibraryListDocs({ limit: MOST_BOOKS }).catch(() => ({ docs: [] }));
  return docs.filter(isEncyclopediaDocument);
}

/** Publishes the encyclopedias that have no row yet, and gives their number. */
export async function syncEncyclopediaPdfsIntoResources(): Promise<number> {
  const [books, rows] = await Promise.all([listEncyclopediaHandbookDocs(), sqliteListResources().catch(() => [])]);
  const codes = new Set(rows.map(({ code }) => code.trim()));
  const missing = books.filter(({ id }) => !codes.has(pdfDocCode(id)));
  for (const book of missing) await publishEncyclopediaPdfToRegistry(book);
  if (!missing[0]) return 0;
  await sqliteFlushPersist();
  await notifyUserImportChanged({ code: pdfDocCode(missing[0].id), category: 'topical' });
  return missing.length;
}
