import { textOf } from '../../platform';
import { sqliteDocumentLibraryGetPages, sqliteDocumentLibrarySaveDoc, sqliteFlushPersist } from '../../storage';
import { loadPdfOriginal } from '../../storage/documents';
import { isStepWorthTelling } from '../pdf/importAnalysis';
import { readPdfPages } from '../pdf/pageTexts';
import { searchablePages } from './searchablePages';
import { activeRecordOf } from './storedRecord';

export interface EncyclopediaPage {
  pageNumber: number;
  text: string;
  /** Before any correction. */
  rawText: string;
}

export interface PdfIndexStep {
  phase: 'extract' | 'save';
  done: number;
  total: number;
}
export type PdfIndexListener = (step: PdfIndexStep) => void;

interface Extraction {
  pages: Promise<EncyclopediaPage[]>;
  saved: Promise<void>;
  listeners: Set<PdfIndexListener>;
}
/** Reading a whole book takes long, so it is done once, for all who wait. It stays here until the library has it. */
const extractions = new Map<string, Extraction>();

async function extractPages(documentId: string, tell: PdfIndexListener): Promise<EncyclopediaPage[]> {
  const bytes = await loadPdfOriginal(documentId);
  if (!bytes?.length) return [];
  const pages = await readPdfPages(bytes, {
    strength: (await import('../restore')).ocrAutoRestoreStrength(),
    onStep(step) {
      if (!isStepWorthTelling(step) || step.stage === 'margins') return;
      // Each page is met twice: read, then cleaned.
      const done = Math.ceil((step.page + (step.stage === 'clean' ? step.total : 0)) / 2);
      tell({ phase: 'extract', done, total: step.total });
    },
  });
  tell({ phase: 'save', done: pages.length, total: pages.length });
  return pages.map(({ pageNumber, body, originalText }) => ({
    pageNumber,
    text: body || originalText,
    rawText: originalText,
  }));
}

/** Also the empty pages of a scan, so that it can be leafed through. */
async function storePages(documentId: string, pages: readonly EncyclopediaPage[]): Promise<void> {
  const searchable = await searchablePages(
    pages.map(({ pageNumber, text, rawText }) => ({
      pageNumber,
      title: `Page ${pageNumber}`,
      body: text,
      ocrQualityScore: text ? 90 : 0,
      metadata: { textSource: text ? 'corrected_text' : 'pending', rawText },
    })),
  );
  // Read last: the user may have renamed or deleted the book meanwhile.
  const record = pages.length > 0 && (await activeRecordOf(documentId));
  // Those that are there, and could not be read before, may be corrected.
  if (!record || (await sqliteDocumentLibraryGetPages(documentId)).some(({ body }) => body.trim())) return;
  await sqliteDocumentLibrarySaveDoc({ ...record, pageCount: pages.length, ocrEngine: 'pdf-text-correct' }, searchable);
  await sqliteFlushPersist();
  if (pages.some(({ text }) => text)) extractions.delete(documentId);
}

function startExtraction(documentId: string): Extraction {
  const listeners = new Set<PdfIndexListener>();
  const pages = extractPages(documentId, (step) => {
    for (const listener of listeners) listener(step);
  });
  const saved = pages.then((read) => storePages(documentId, read));
  pages.catch(() => extractions.delete(documentId));
  saved.catch((error) =>
    console.warn('[pdfEncyclopedia] saving extracted text failed; this session uses the memory cache:', error),
  );
  const extraction = { pages, saved, listeners };
  extractions.set(documentId, extraction);
  return extraction;
}

async function loadPages(documentId: string, onProgress: PdfIndexListener = () => {}) {
  const stored = await sqliteDocumentLibraryGetPages(documentId).catch(() => []);
  if (stored.some(({ body }) => body.trim())) {
    const pages = stored.map((row) => ({
      pageNumber: row.page_number,
      text: row.body,
      rawText: textOf(row.metadata.rawText),
    }));
    return { pages };
  }
  const { pages, saved, listeners } = extractions.get(documentId) ?? startExtraction(documentId);
  listeners.add(onProgress);
  return { pages: await pages.finally(() => listeners.delete(onProgress)), saved };
}

/** The stored pages; a book without any is read from its file first. */
export const getPdfEncyclopediaCorrectedPages = async (
  documentId: string,
  onProgress?: PdfIndexListener,
): Promise<EncyclopediaPage[]> => (await loadPages(documentId, onProgress)).pages;

/** Resolves when the pages are stored. */
export async function ensurePdfEncyclopediaSearchIndex(
  documentId: string,
  onProgress?: PdfIndexListener,
): Promise<{ pageCount: number; searchablePages: number }> {
  const { pages, saved } = await loadPages(documentId, onProgress);
  await saved;
  return { pageCount: pages.length, searchablePages: pages.filter(({ text }) => text).length };
}
