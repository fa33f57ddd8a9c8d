/*
 * Imports a PDF as one entry for each page that has text, with an account of what was left out.
 * The margin lines are gathered while the pages are read, so they are complete only once
 * readPdfPages has settled. The entries go out twice, as a list and as a record by headword.
 */
import { Account } from '../../modules/engine';
import { readPdfPages } from './pageTexts';
import type { ReadBookOptions } from './text';

interface PdfParseRequest extends Pick<ReadBookOptions, 'signal' | 'onStep'> {
  content: Uint8Array | ArrayBuffer;
  fileName?: string;
  category: string;
}

const USER_IMPORT = 'User Import';

/** A PDF as a module with an entry for each page. */
export const PdfParser = {
  format: 'pdf',
  label: 'PDF Document',
  canParse: (format: string): boolean => format === 'pdf',

  async parse({ content, fileName, category, ...job }: PdfParseRequest) {
    const [text, settings] = await Promise.all([import('./text'), import('../restore')]);
    // A running head comes again on many pages but is accounted for once.
    const margins = new Set<string>();
    const pages = await readPdfPages(content, {
      ...job,
      onMargin: (line) => margins.add(line),
      restore: settings.isOcrAutoRestoreEnabled(),
      strength: settings.ocrAutoRestoreStrength(),
    });
    // A file without text fails here instead of becoming an empty module.
    if (text.summarizePdfTextCoverage(pages).status === 'empty') throw text.createPdfNoTextError();
    const account = new Account();
    for (const line of margins) if (!text.isPageNumberLine(line)) account.leaveOut('margins', line);
    const dictionaryEntries = pages.flatMap(({ pageNumber, body }) => {
      // Blank pages leave a gap in the numbers: if page 2 is blank, "Page 1" is followed by "Page
      // 3".
      if (!body.trim()) account.leaveOut('pages', `${pageNumber}`);
      return body.trim() ? { headword: `Page ${pageNumber}`, body } : [];
    });
    // "Psalms.PDF" gives the name "Psalms"; a missing name, or one that is only the ending, gives
    // "PDF Import".
    return {
      category: category === 'bible' ? 'general_book' : category,
      bundle: {
        versionName: fileName?.replace(/\.pdf$/i, '') || 'PDF Import',
        source: USER_IMPORT,
        copyright: USER_IMPORT,
        entries: Object.fromEntries(
          dictionaryEntries.map(({ headword, body }) => [headword, { term: headword, definition: body }]),
        ),
      },
      dictionaryEntries,
      leftOut: account.leftOut,
    };
  },
};
