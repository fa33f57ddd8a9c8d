import { useState } from 'react';
import { PageTurner } from '../catalogue/controls';
import type { PdfImportPage } from '../pdf/text';

/** To read in, while the rest of the book is still to come. */
export function ReadyPages({ pages }: { pages: readonly PdfImportPage[] }) {
  const [page, setPage] = useState(1);
  return (
    <section>
      <PageTurner page={page} count={pages.length} onTurn={setPage} />
      <p className="hv-pdf-import__ready">{pages[page - 1]?.body}</p>
    </section>
  );
}
