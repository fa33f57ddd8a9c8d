import { yieldToPage } from '../../platform';
import { applyTextCorrections } from '../../scripture/corrections';
import { pdfDocCode } from '../../storage/documents';
import { getTermMatcher, loadKrvVocabulary, normalizeForMatch } from '../terms';
import { type EncyclopediaPage, getPdfEncyclopediaCorrectedPages, type PdfIndexListener } from './pageStore';

const SEARCHED_AT_ONCE = 50;
const MOST_HITS = 80;

/** The pages of a PDF encyclopedia that speak of one of the terms, in page order, as the user corrected them. */
export async function searchPdfEncyclopediaOriginal(
  documentId: string,
  terms: readonly string[],
  onProgress?: PdfIndexListener,
): Promise<EncyclopediaPage[]> {
  const wanted = [...new Set(terms.map((term) => normalizeForMatch(term).trim()))].filter((term) => term.length >= 2);
  if (!wanted.length) return [];
  const pages = await getPdfEncyclopediaCorrectedPages(documentId, onProgress);
  const vocabulary = await loadKrvVocabulary();
  const matchers = wanted.map((term) => getTermMatcher(term, vocabulary));
  const corrected = (text: string) => text && applyTextCorrections(text, [documentId, pdfDocCode(documentId)]);
  function speaksOfTerm(text: string) {
    const searchable = normalizeForMatch(text);
    return matchers.some((matcher) => matcher.test(searchable));
  }
  const hits: EncyclopediaPage[] = [];
  for (const [index, page] of pages.entries()) {
    if (index % SEARCHED_AT_ONCE === SEARCHED_AT_ONCE - 1) await yieldToPage();
    const [text, rawText] = [corrected(page.text), corrected(page.rawText)];
    if (speaksOfTerm(text) || speaksOfTerm(rawText)) hits.push({ ...page, text, rawText });
    if (hits.length >= MOST_HITS) break;
  }
  return hits;
}
