import { pdfPreviewTexts } from '../../../i18n';
import { presentModule, restoreRegisteredModules } from '../../../modules';
import { announce, pickTexts, showConfirmDialog, toNfc, type Words } from '../../../platform';
import {
  type LibraryDocument,
  pdfDocCode,
  sqliteDocumentLibraryFindByChecksum,
  sqliteDocumentLibraryRestoreDocs,
  sqliteDocumentLibrarySaveDoc,
  sqliteFlushPersist,
} from '../../../storage';
import { deletePdfOriginal, savePdfOriginal } from '../../../storage/documents';
import type { PdfImportPage } from '../../pdf/text';
import { searchablePages } from '../searchablePages';
import { publishEncyclopediaPdfToRegistry } from './registry';

export const newDocumentId = (): string => `doc_${Date.now()}_${Math.random().toString(36).slice(2, 9)}`;

export const titleOfPdf = (fileName: string): string => toNfc(fileName.replace(/\.pdf$/i, '')).trim() || 'PDF';

/** Lists a book among the modules. It is safe without that, and the next start makes up for it. */
export async function announceBook(book: LibraryDocument): Promise<void> {
  try {
    const row = await publishEncyclopediaPdfToRegistry(book);
    await sqliteFlushPersist();
    await presentModule(row);
  } catch (error) {
    console.warn('[library] the book is not listed among the modules yet', error);
  } finally {
    announce('halvenmoor-bible-catalog-updated');
    announce('kv-reference-resources-changed');
  }
}

/** Takes a book out of the trash, with all that was added to it. */
export async function bringBackBook(id: string): Promise<void> {
  await sqliteDocumentLibraryRestoreDocs([id]);
  await restoreRegisteredModules([{ code: pdfDocCode(id) }]);
  announce('halvenmoor-bible-catalog-updated');
  announce('kv-reference-resources-changed');
}

/** Asks whether the book of this file is to come out of the trash as it was. Null when it doesn't lie there. */
export async function offerTrashedBook(checksum: string): Promise<{ message?: Words } | null> {
  const known = await sqliteDocumentLibraryFindByChecksum(checksum);
  if (!known?.isTrashed) return null;
  const texts = () => pickTexts(pdfPreviewTexts).inTrash;
  if (!(await showConfirmDialog(texts().question))) return {};
  await bringBackBook(known.id);
  return { message: () => texts().done };
}

const toStoredPage = ({ pageNumber, body, originalText, ocrQualityScore, metadata }: PdfImportPage) => ({
  pageNumber,
  title: `Page ${pageNumber}`,
  body,
  ocrQualityScore,
  metadata: {
    ...metadata,
    rawText: originalText,
    textSource: metadata.pdfImportMode === 'native_text' ? 'embedded_text' : 'ocr',
  },
});

const UNREAD_PAGE = { pageNumber: 1, title: 'Page 1', body: '', metadata: { textSource: 'pending' } };

export interface PdfToRegister {
  file: File;
  bytes: ArrayBuffer;
  checksum: string | null;
  /** What is known of the book; by default it is an encyclopedia named as its file. */
  record?: Omit<LibraryDocument, 'id'>;
  /** Without them the book is read when it is first searched. */
  pages?: readonly PdfImportPage[];
}

/** Puts a PDF into the library with its file, or leaves nothing. */
export async function registerPdf({ file, bytes, checksum, record, pages }: PdfToRegister): Promise<LibraryDocument> {
  const title = titleOfPdf(file.name);
  const book: LibraryDocument = {
    id: newDocumentId(),
    title,
    originalTitle: title,
    categories: ['encyclopedia'],
    language: 'ko',
    ...record,
    checksum,
    importDate: Date.now(),
    sourceFile: toNfc(file.name),
    fileSize: file.size,
    pageCount: pages?.length ?? record?.pageCount ?? 1,
    ocrEngine: pages ? 'PDF text layer' : 'pdf-original',
    ocrQualityScore: Math.round(pages?.reduce((mean, page) => mean + page.ocrQualityScore / pages.length, 0) ?? 0),
  };
  await savePdfOriginal(book.id, bytes);
  try {
    await sqliteDocumentLibrarySaveDoc(book, pages ? await searchablePages(pages.map(toStoredPage)) : [UNREAD_PAGE]);
  } catch (error) {
    await deletePdfOriginal(book.id);
    throw error;
  }
  await sqliteFlushPersist();
  await announceBook(book);
  return book;
}
