import type { PDFDocumentLoadingTask } from 'pdfjs-dist';
// The build for older browsers: phones and other people's computers have them.
import workerUrl from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';
import { runOnce } from '../../platform';

export type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist';

type Pdfjs = typeof import('pdfjs-dist');

/** What PDF files leave out: common fonts, tables of Korean and other scripts, decoders of rare images. */
const DATA_FILES = import.meta.glob<string>(
  '/node_modules/pdfjs-dist/{cmaps/*.bcmap,standard_fonts/*.{pfb,ttf},wasm/*.{wasm,js}}',
  { query: '?url', import: 'default', eager: true },
);
const DATA_FOLDERS = { cMapUrl: 'cmaps', standardFontDataUrl: 'standard_fonts', wasmUrl: 'wasm' };

class PdfDataFiles {
  async fetch({ kind, filename }: { kind: keyof typeof DATA_FOLDERS; filename: string }): Promise<Uint8Array> {
    const address = DATA_FILES[`/node_modules/pdfjs-dist/${DATA_FOLDERS[kind]}/${filename}`];
    const answer = address ? await fetch(address) : null;
    if (!answer?.ok) throw new Error(`The PDF library lacks ${filename}`);
    return new Uint8Array(await answer.arrayBuffer());
  }
}

/** The library that reads PDF files, loaded when the first one is opened. */
export const loadPdfjsModule = runOnce(async (): Promise<Pdfjs> => {
  const pdfjs: Pdfjs = await import('pdfjs-dist/legacy/build/pdf.mjs');
  pdfjs.GlobalWorkerOptions.workerSrc = workerUrl;
  return pdfjs;
});

/** Opens a whole file. The library takes what it is given for itself, so it gets a copy. */
export const createPdfDocumentLoadingTask = (pdfjs: Pdfjs, bytes: Uint8Array | ArrayBuffer): PDFDocumentLoadingTask =>
  pdfjs.getDocument({
    data: bytes.slice(0),
    disableRange: true,
    disableStream: true,
    disableAutoFetch: true,
    BinaryDataFactory: PdfDataFiles,
  });
