import { yieldToPage } from '../../platform';
import { applyTextCorrections } from '../../reader/corrections';
import { sqliteDocumentLibraryGetPages } from '../../storage';
import { readPdfPageTexts } from '../pdf/pageTexts';
import { loadPdfOriginal } from '../pdf/pdfOriginals';
import { getTermMatcher, loadKrvVocabulary, normalizeForMatch } from '../terms';

export interface EncyclopediaPage {
  pageNumber: number;
  text: string;
}

export interface PdfIndexStep {
  phase: 'extract' | 'save';
  done: number;
  total: number;
}
type Listener = (step: PdfIndexStep) => void;

const SEARCHED_AT_ONCE = 50;
const MOST_HITS = 80;

async function extractPages(bytes: Uint8Array, tell: Listener): Promise<EncyclopediaPage[]> {
  const texts = await readPdfPageTexts(bytes, { onProgress: (done, total) => tell({ phase: 'extract', done, total }) });
  return texts.map((text, index) => ({ pageNumber: index + 1, text }));
}

interface Extraction {
  pages: Promise<EncyclopediaPage[]>;
  listeners: Set<Listener>;
}
/** Reading a whole book takes long, so it is done once while the app runs, for all who wait. */
const extractions = new Map<string, Extraction>();

function startExtraction(documentId: string): Extraction {
  const listeners = new Set<Listener>();
  const tell: Listener = (step) => {
    for (const listener of listeners) listener(step);
  };
  const read = async () => {
    const bytes = await loadPdfOriginal(documentId);
    return bytes?.length ? extractPages(bytes, tell) : [];
  };
  const pages = read().catch((error) => {
    extractions.delete(documentId);
    throw error;
  });
  const extraction = { pages, listeners };
  extractions.set(documentId, extraction);
  return extraction;
}

async function pagesOf(documentId: string, onProgress: Listener): Promise<EncyclopediaPage[]> {
  const stored = await sqliteDocumentLibraryGetPages(documentId).catch(() => []);
  if (stored.some(({ body }) => body.trim()))
    return stored.map(({ page_number, body }) => ({ pageNumber: page_number, text: body }));
  const { pages, listeners } = extractions.get(documentId) ?? startExtraction(documentId);
  listeners.add(onProgress);
  return pages.finally(() => listeners.delete(onProgress));
}

/** The pages of a PDF encyclopedia that speak of one of the terms, in page order, as the user corrected them. */
export async function searchPdfEncyclopediaOriginal(
  documentId: string,
  terms: readonly string[],
  onProgress: Listener = () => {},
): Promise<EncyclopediaPage[]> {
  const wanted = [...new Set(terms.map((term) => normalizeForMatch(term).trim()))].filter((term) => term.length >= 2);
  if (!wanted.length) return [];
  const pages = await pagesOf(documentId, onProgress);
  const vocabulary = await loadKrvVocabulary();
  const matchers = wanted.map((term) => getTermMatcher(term, vocabulary));
  const hits: EncyclopediaPage[] = [];
  for (const [index, { pageNumber, text }] of pages.entries()) {
    if (index % SEARCHED_AT_ONCE === SEARCHED_AT_ONCE - 1) await yieldToPage();
    const corrected = applyTextCorrections(text, [documentId, `pdfdoc:${documentId}`]);
    const searchable = normalizeForMatch(corrected);
    if (matchers.some((matcher) => matcher.test(searchable))) hits.push({ pageNumber, text: corrected });
    if (hits.length >= MOST_HITS) break;
  }
  return hits;
}
