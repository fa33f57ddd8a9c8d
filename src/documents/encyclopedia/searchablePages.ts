import { yieldToPage } from '../../platform';
import type { LibraryPageMetadata } from '../../storage';
import { analyzePageForSearch } from '../engine/pageEnrichment';

/** Adds what the search knows of each page beside its words. A book may have a thousand. */
export async function searchablePages<Page extends { body: string; metadata: LibraryPageMetadata }>(
  pages: readonly Page[],
): Promise<Page[]> {
  const analyzed: Page[] = [];
  for (const page of pages) {
    analyzed.push({ ...page, metadata: { ...page.metadata, analysis: analyzePageForSearch(page.body) } });
    await yieldToPage();
  }
  return analyzed;
}
