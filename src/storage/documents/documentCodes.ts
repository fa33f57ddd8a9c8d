/** Books of the document library stand among the modules under a code of their own. */
const BOOK_PREFIX = 'pdfdoc:';

export const isPdfDocCode = (code: string): boolean => code.startsWith(BOOK_PREFIX);
export const pdfDocIdFromCode = (code: string): string => code.slice(BOOK_PREFIX.length);
export const pdfDocCode = (documentId: string): string => BOOK_PREFIX + documentId;
