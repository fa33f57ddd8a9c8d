// Reads one PDF book in a thread of its own.
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { parentPort, workerData } from 'node:worker_threads';
import { degrees, PDFDocument } from '@cantoo/pdf-lib';
import { getDocument, VerbosityLevel } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { readKeptBytes, writeWholeFile } from '../../nodeKit/wholeFile';
import { type BookStep, readBook, readPdfMetadata, summarizePdfTextCoverage } from '../../src/documents/pdf/text';
import { BookProblem, type ReaderJob, type ReaderMessage, type ReadResult } from './readerJob';

const GOOD_TEXT = 80;
const FAIR_TEXT = 60;
const STEP_MS = 500;

const tell = (message: ReaderMessage) => parentPort?.postMessage(message);

async function readFileOf(path: string): Promise<Buffer> {
  const bytes = await readKeptBytes(path).catch(() => null);
  if (!bytes) throw new BookProblem('missing');
  return bytes;
}

async function openBook(path: string) {
  const data = new Uint8Array(await readFileOf(path));
  const library = dirname(createRequire(import.meta.url).resolve('pdfjs-dist/package.json'));
  const folder = (name: string) => `${join(library, name)}/`;
  try {
    return await getDocument({
      data,
      cMapUrl: folder('cmaps'),
      standardFontDataUrl: folder('standard_fonts'),
      wasmUrl: folder('wasm'),
      verbosity: VerbosityLevel.ERRORS,
    }).promise;
  } catch (error) {
    throw new BookProblem(error instanceof Error && error.name === 'PasswordException' ? 'password' : 'damaged');
  }
}

/** Every page is read, then cleaned. */
function doneOf({ stage, page, total }: BookStep): number {
  const steps = stage === 'clean' || stage === 'margins' ? total + (stage === 'clean' ? page : 0) : page;
  return Math.ceil(steps / 2);
}

async function read({ path, fileName }: Extract<ReaderJob, { kind: 'read' }>): Promise<ReadResult> {
  const document = await openBook(path);
  let told = 0;
  const { pages } = await readBook(document, {
    onStep(step) {
      if (Date.now() - told < STEP_MS) return;
      told = Date.now();
      tell({ kind: 'step', page: doneOf(step), total: step.total });
    },
  });
  if (summarizePdfTextCoverage(pages).status === 'empty') throw new BookProblem('scanned');
  const found = await readPdfMetadata(document, fileName, pages);
  const quality = pages.reduce((sum, { ocrQualityScore }) => sum + ocrQualityScore, 0) / pages.length;
  return {
    pages: pages.map(({ pageNumber, body }) => ({ page: pageNumber, text: body })),
    quality: quality >= GOOD_TEXT ? 'good' : quality >= FAIR_TEXT ? 'fair' : 'poor',
    // The user knows a book by the name of its file; the first printed line is no better guess.
    title: found.sources.title === 'text' || found.sources.title === 'filename' ? '' : (found.title ?? ''),
    author: found.authors.join(', '),
    publisher: found.publisher ?? '',
    year: String(found.publicationYear ?? ''),
    keywords: found.keywords.join(', '),
  };
}

async function turn({ path, angle, copy }: Extract<ReaderJob, { kind: 'turn' }>): Promise<null> {
  const document = await PDFDocument.load(await readFileOf(path)).catch((error) => {
    throw error instanceof BookProblem
      ? error
      : new BookProblem(/encrypted/i.test(`${error}`) ? 'password' : 'damaged');
  });
  for (const page of document.getPages()) page.setRotation(degrees((page.getRotation().angle + angle) % 360));
  await writeWholeFile(copy, Buffer.from(await document.save()));
  return null;
}

const job = workerData as ReaderJob;
// The reader's own pauses keep no thread alive; the host ends it.
setInterval(() => {}, 60_000);
try {
  tell({ kind: 'done', result: job.kind === 'read' ? await read(job) : await turn(job) });
} catch (error) {
  if (!(error instanceof BookProblem)) console.error('books:', error);
  tell({ kind: 'failed', problem: error instanceof BookProblem ? error.problem : 'failed' });
}
