/*
 * Turns an open PDF into text in two ways: a book into cleaned prose with a report for each page,
 * a manuscript into its paragraphs as they are printed. Both read all pages into lines first, then
 * take out the margins that the pages have in common, and only then make text. For a book, the
 * first pages also decide whether its text layer needs restoring, and the words gathered from all
 * pages guide the cleaning of each. Cancelling takes effect between pages, where control also goes
 * back to the browser.
 */
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { type Cancelable, mapWithPauses, yieldToPage } from '../../../platform';
import type { LearnedCorrections } from '../../cleanup';
import {
  type BookKnowledge,
  type BookWords,
  LocalOcrAutoRestoreEngine,
  normalizePdfOcrImportedProse,
  normalizePdfOcrImportedProseForPreview,
  type OcrRestoreLog,
  type OcrRestoreStrength,
  wordsInsideLine,
} from '../../restore';
import { filterRepeatedPdfMarginalia, marginCandidates } from './marginalia';
import { printedMargins } from './printedMargins';
import { printedParagraphs, wordsOverLineEnds } from './printedParagraphs';
import { visibleLength } from './textCoverage';
import { PdfCharacterRecoveryEngine, type PdfPageDiagnosis } from './textDiagnosis';
import { groupItemsIntoLines, type PdfTextLine, withoutNoteMarks } from './textLines';

type TextLayerReport = Pick<
  PdfPageDiagnosis,
  'nativeQualityScore' | 'issues' | 'regionalOcrCandidates' | 'shouldRunRegionalOcr'
>;

export interface PdfImportPage {
  pageNumber: number;
  /** The lines as they were read, without the margins. */
  originalText: string;
  body: string;
  /**
   * Without restoring it is no measurement: 100 for a page with lines, 0 for one without.
   */
  ocrQualityScore: number;
  bibleReferences: string[];
  logs: OcrRestoreLog[];
  approved: true;
  lines: PdfTextLine[];
  metadata: {
    pcre: TextLayerReport;
    pdfImportMode: 'native_text' | 'image_ocr';
    marginaliaRemoval: { headerCount: number; footerCount: number };
  };
}

/**
 * The page number starts again at 1 with "clean", and "margins" comes once with the last page, so
 * progress must be reckoned from the stage as well.
 */
export interface BookStep {
  stage: 'sample' | 'read' | 'margins' | 'clean';
  page: number;
  total: number;
  /**
   * May change from step to step during "sample", unless the caller has set restore; after that it
   * is settled.
   */
  restores: boolean;
}

export interface PageCleaning extends BookKnowledge {
  strength?: OcrRestoreStrength;
  /** Leaves the paragraphs as they are printed. */
  forPreview?: boolean;
}

export interface ReadBookOptions extends Cancelable, Pick<PageCleaning, 'strength' | 'forPreview'> {
  /** Without it the first pages decide: only a poor text layer is restored. */
  restore?: boolean;
  corrections?: LearnedCorrections;
  /**
   * Called before the signal is checked, so one more step can be heard after an abort.
   */
  onStep?(step: BookStep): void;
  /** Hears each line that was taken for a running header or footer. */
  onMargin?(line: string): void;
  /** The pages that are ready, while the rest is still being cleaned. */
  onReadyPages?(pages: PdfImportPage[]): void;
}

export interface ReadBook {
  pages: PdfImportPage[];
  hasNativeTextLayer: boolean;
  words: BookWords;
}

const SAMPLE_PAGES = 4;
const FIRST_READY_PAGES = 24;
/**
 * Counted in pages: a book of 40 hands over 24, then 36, and its last four come only with the
 * result. One of fewer than 24 hands over nothing early.
 */
const NEXT_READY_PAGES = 12;
/**
 * All pages of a book that isn't restored share this one object, so a change to the report of one
 * would show in all.
 */
const SOUND_LAYER: TextLayerReport = {
  nativeQualityScore: 100,
  issues: [],
  regionalOcrCandidates: [],
  shouldRunRegionalOcr: false,
};

const textOf = (lines: readonly PdfTextLine[]) => lines.map(({ text }) => text).join('\n');

/** One page that can't be read is empty; it doesn't cost the book. */
async function readPage(document: PDFDocumentProxy, pageNumber: number) {
  const page = await document.getPage(pageNumber).catch(() => null);
  const content = (await page?.getTextContent().catch(() => null)) ?? null;
  // Lets pdf.js free what it holds for this page, so that a long book doesn't pile it up.
  page?.cleanup();
  const { width, height } = page?.getViewport({ scale: 1 }) ?? {};
  const { items, nativeQualityScore, issues, regionalOcrCandidates, shouldRunRegionalOcr } =
    PdfCharacterRecoveryEngine.analyzePage(pageNumber, content);
  return {
    pageNumber,
    lines: groupItemsIntoLines(items).map(withoutNoteMarks),
    pageWidth: width,
    pageHeight: height,
    pcre: { nativeQualityScore, issues, regionalOcrCandidates, shouldRunRegionalOcr },
  };
}

/**
 * Needs enough letters on average and spread over the samples. In a book of 100 pages, samples
 * with 0, 0, 300 and 600 letters pass: the mean is 225 and half of them have 40 or more. With 0,
 * 0, 0 and 900 the mean is the same, but a quarter is below 0.35. Up to three pages, the floor of
 * 160 letters in all rules.
 */
function hasTextLayer(samples: readonly { lines: PdfTextLine[] }[], total: number): boolean {
  const letters = samples.map(({ lines }) => visibleLength(textOf(lines)));
  const mean = letters.reduce((sum, count) => sum + count, 0) / letters.length;
  return mean * total >= Math.max(160, 45 * total) && letters.filter((n) => n >= 40).length / letters.length >= 0.35;
}

const proseOf = (text: string, { forPreview, words, corrections }: PageCleaning) =>
  (forPreview ? normalizePdfOcrImportedProseForPreview : normalizePdfOcrImportedProse)(text, { words, corrections });

/** What the restore engine and the clean-up make of a page's lines. */
export function restorePageText(lines: readonly PdfTextLine[], cleaning: PageCleaning) {
  const { words, corrections, strength } = cleaning;
  const restored = new LocalOcrAutoRestoreEngine({ words, corrections }).restorePage(lines, strength);
  const { text, originalText, qualityScore, bibleReferences, logs } = restored;
  // Where the engine returns no text, its original text is cleaned instead, so the page isn't
  // lost.
  return { body: proseOf(text || originalText, cleaning), ocrQualityScore: qualityScore, bibleReferences, logs };
}

/**
 * Has the same parameters and result as restorePageText, because readBook picks one of the two and
 * spreads what it returns into the page.
 */
function cleanPageText(lines: readonly PdfTextLine[], cleaning: PageCleaning): ReturnType<typeof restorePageText> {
  const body = proseOf(textOf(lines), cleaning);
  return { body, ocrQualityScore: lines.length ? 100 : 0, bibleReferences: [], logs: [] };
}

/** Every page of an open PDF as prose. All are read first: margins and broken words show only in the whole book. */
export async function readBook(document: PDFDocumentProxy, options: ReadBookOptions = {}): Promise<ReadBook> {
  const { signal, onStep, onMargin, onReadyPages, restore, ...cleaning } = options;
  const total = document.numPages;
  const samples = Math.min(SAMPLE_PAGES, total);
  let hasNativeTextLayer = false;
  // A function, since the verdict on the text layer still changes while the samples are read. A
  // restore of false counts as a choice too; only a missing one leaves it to the samples.
  const restores = () => restore ?? !hasNativeTextLayer;
  async function step(stage: BookStep['stage'], page: number) {
    onStep?.({ stage, page, total, restores: restores() });
    await yieldToPage();
    signal?.throwIfAborted();
  }

  const read: Awaited<ReturnType<typeof readPage>>[] = [];
  const words = new Set<string>();
  for (let pageNumber = 1; pageNumber <= total; pageNumber++) {
    const page = await readPage(document, pageNumber);
    read.push(page);
    // The margins are still in the lines here, so words of running heads are gathered too.
    for (const word of page.lines.flatMap(({ text }) => wordsInsideLine(text))) words.add(word);
    // Judged anew with each sample; the last verdict, over up to four pages, holds.
    if (pageNumber <= samples) hasNativeTextLayer = hasTextLayer(read, total);
    await step(pageNumber <= samples ? 'sample' : 'read', pageNumber);
  }

  await step('margins', total);
  const printed = filterRepeatedPdfMarginalia(read, await mapWithPauses(read, marginCandidates));
  // Has to follow the removal of margins, whose lines could stand between the halves of a word,
  // and to precede the cleaning, since the first page already uses the whole set.
  for (const word of await wordsOverLineEnds(printed)) words.add(word);
  const pages: PdfImportPage[] = [];
  for (const { pageNumber, lines, pcre, removedHeaders, removedFooters } of printed) {
    await step('clean', pageNumber);
    for (const line of [...removedHeaders, ...removedFooters]) onMargin?.(line);
    pages.push({
      pageNumber,
      lines,
      originalText: textOf(lines),
      ...(restores() ? restorePageText : cleanPageText)(lines, { ...cleaning, words }),
      approved: true,
      metadata: {
        pcre: restores() ? pcre : SOUND_LAYER,
        pdfImportMode: restores() ? 'image_ocr' : 'native_text',
        marginaliaRemoval: { headerCount: removedHeaders.length, footerCount: removedFooters.length },
      },
    });
    // A copy, so that the list a listener keeps doesn't grow with later pages. The pages in it are
    // the same objects.
    if (pages.length >= FIRST_READY_PAGES && pages.length % NEXT_READY_PAGES === 0) onReadyPages?.([...pages]);
  }
  return { pages, hasNativeTextLayer, words };
}

/** The text that each page of a manuscript shows, paragraph by paragraph, without its running headers and footers. */
export async function readPrintedPages(
  document: PDFDocumentProxy,
  { signal, onMargin }: Pick<ReadBookOptions, 'signal' | 'onMargin'>,
): Promise<{ text: string; isEmpty: boolean }[]> {
  const read: Awaited<ReturnType<typeof readPage>>[] = [];
  for (let pageNumber = 1; pageNumber <= document.numPages; pageNumber++) {
    read.push(await readPage(document, pageNumber));
    await yieldToPage();
    signal?.throwIfAborted();
  }
  // The set holds the line objects themselves. The filter below finds them by identity, so copying
  // the lines in between would leave every margin in the text.
  const margins = printedMargins(read);
  for (const { text } of margins) onMargin?.(text);
  const pages = read.map((page) => ({ ...page, lines: page.lines.filter((line) => !margins.has(line)) }));
  // The last lines of a page's only paragraph may stand with its beginning.
  const texts = await printedParagraphs(pages);
  // An empty text alone doesn't mean an empty page: its lines may have joined a paragraph of an
  // earlier page.
  return texts.map((text, index) => ({ text, isEmpty: !pages[index]?.lines.length }));
}
