import { createStore } from 'zustand/vanilla';
import { pdfPreviewTexts, pdfReadingTexts } from '../../i18n';
import { sha256Hex } from '../../modules';
import {
  errorMessage,
  escapeRegExp,
  fillTextPlaceholders as fill,
  holdPage,
  pickTexts,
  showConfirmDialog,
  type Words,
  yieldToPage,
} from '../../platform';
import {
  forgetOcrLearnedCorrection,
  getOcrLearnedCorrectionMap,
  type LibraryDocument,
  recordOcrLearnedCorrection,
} from '../../storage';
import { formFromMetadata, type PdfImportMetadataForm, recordFromForm } from '../catalogue/catalogue';
import { isLearnableWord } from '../cleanup';
import { offerTrashedBook, registerPdf } from '../encyclopedia/registration';
import { closePdf, type PDFDocumentProxy, type PdfImportAnalysisResult, runPdfImportAnalysis } from '../pdf';
import {
  describePartialPdfText,
  isReadablePage,
  type PdfImportPage,
  restorePageText,
  summarizePdfTextCoverage,
} from '../pdf/text';
import {
  type BookWords,
  changedWords,
  type OcrRestoreStrength,
  type PdfCorrectionMode,
  type PdfCorrectionResult,
  runPdfOcrCorrectionBatch,
} from '../restore';

type Pages = readonly PdfImportPage[];

const MOST_GUESSES_SHOWN = 40;

interface DraftState {
  pdf: PDFDocumentProxy | null;
  pages: Pages;
  /** What can be read already, while the rest is still to come. */
  ready: Pages;
  /** From 1. */
  page: number;
  strength: OcrRestoreStrength;
  form?: PdfImportMetadataForm;
  /** The one long job that runs. */
  job?: { label: string; detail?: string; percent?: number; cancel?(): void };
  /** The pages before the last clean-up, until something else changes them. */
  undo?: Pages;
  /** The texts of its pages, by hand. */
  isEdited: boolean;
  isFormEdited?: boolean;
  showsProblems: boolean;
  isRegistering?: boolean;
  registered?: LibraryDocument;
  status?: string;
  message?: Words;
  error?: Words;
}

export interface PageSearch {
  find: string;
  isCaseSensitive: boolean;
  scope: 'all' | 'current';
}

const patternOf = ({ find, isCaseSensitive }: PageSearch) =>
  new RegExp(escapeRegExp(find), isCaseSensitive ? 'g' : 'gi');

/** A typed key changes one page, so the others keep their count. */
export function matchCounter(search: PageSearch): (page: PdfImportPage) => number {
  const counts = new WeakMap<PdfImportPage, number>();
  const pattern = patternOf(search);
  return (page) => {
    const count = counts.get(page) ?? (search.find ? (page.body.match(pattern)?.length ?? 0) : 0);
    counts.set(page, count);
    return count;
  };
}

function describeAnalysis({ pages, extractedMetadata: found }: PdfImportAnalysisResult) {
  const coverage = summarizePdfTextCoverage(pages);
  if (coverage.status === 'empty') return { error: () => pickTexts(pdfReadingTexts).scanned };
  const isFilled = found.authors.length > 0 || found.publisher || found.publicationYear;
  function message() {
    const t = pickTexts(pdfPreviewTexts);
    const read = coverage.emptyPages ? describePartialPdfText(coverage) : t.hasText;
    return isFilled ? `${read} ${t.autoFilled}` : read;
  }
  return { message };
}

/** One chosen file on its way into the library. Its jobs can't reach the draft of the next file. */
export class PdfDraft {
  readonly file: File;
  readonly store = createStore<DraftState>(() => ({
    pdf: null,
    pages: [],
    ready: [],
    page: 1,
    strength: 'normal',
    isEdited: false,
    showsProblems: false,
  }));
  #words?: BookWords;
  #stop = new AbortController();

  constructor(file: File) {
    this.file = file;
    this.store.subscribe(({ isEdited, isFormEdited = false }) => holdPage(this, isEdited || isFormEdited));
  }

  get #state() {
    return this.store.getState();
  }

  get #knowledge() {
    return { words: this.#words, corrections: getOcrLearnedCorrectionMap() };
  }

  async #run(
    label: string,
    work: (signal: AbortSignal, show: (job: DraftState['job']) => void) => Promise<void>,
    errorLead = '',
  ) {
    if (this.#state.job) return;
    const stop = new AbortController();
    this.#stop = stop;
    this.store.setState({ job: { label }, status: undefined, error: undefined });
    try {
      await work(stop.signal, (job) => this.store.setState({ job: job && { ...job, cancel: () => stop.abort() } }));
    } catch (error) {
      if (!stop.signal.aborted) this.store.setState({ error: errorLead + errorMessage(error) });
    } finally {
      this.store.setState({ job: undefined });
    }
  }

  analyze(): Promise<void> {
    const t = pickTexts(pdfPreviewTexts);
    return this.#run(
      t.reading,
      async (signal, show) => {
        const onReadyPages = (ready: Pages) => this.store.setState({ ready });
        const options = { file: this.file, previewMode: true, signal, onReadyPages };
        const result = await runPdfImportAnalysis(options, (progress) =>
          show({ label: progress.phaseLabel, detail: progress.detailLabel, percent: progress.percent }),
        );
        const { pdf, pages, words, extractedMetadata } = result;
        this.#words = words;
        const form = formFromMetadata(extractedMetadata, this.file.name);
        this.store.setState({
          pdf,
          pages,
          ready: [],
          form,
          page: pages.findIndex(isReadablePage) + 1 || 1,
          ...describeAnalysis(result),
        });
      },
      t.parseFailed,
    );
  }

  close(): void {
    this.#stop.abort();
    this.#closePdf();
    holdPage(this, false);
  }

  #closePdf(): void {
    const { pdf } = this.#state;
    this.store.setState({ pdf: null });
    if (pdf) void closePdf(pdf);
  }

  /** Whether the page changed. */
  turnTo(wanted: number): boolean {
    const { page, pages } = this.#state;
    this.store.setState({ page: Math.max(1, Math.min(wanted, pages.length)) });
    return this.#state.page !== page;
  }

  editPage(body: string): void {
    const { page, pages } = this.#state;
    const edited = pages.map((each) => (each.pageNumber === page ? { ...each, body } : each));
    this.store.setState({ pages: edited, isEdited: true, undo: undefined });
  }

  editForm(change: Partial<PdfImportMetadataForm>): void {
    this.store.setState(({ form }) => ({ form: form && { ...form, ...change }, isFormEdited: true }));
  }

  pagesIn(scope: PageSearch['scope']): Pages {
    const { page, pages } = this.#state;
    return scope === 'all' ? pages : pages.slice(page - 1, page);
  }

  /** Later imports correct the same misreading by themselves, which the user is told. */
  replaceAll(search: PageSearch, replacement: string): void {
    const t = pickTexts(pdfPreviewTexts);
    const count = matchCounter(search);
    const hit = new Set(this.pagesIn(search.scope).filter(count));
    if (!hit.size) {
      this.store.setState({ status: t.noMatches });
      return;
    }
    const [word, corrected] = [search.find.trim(), replacement.trim()];
    const isLearned = isLearnableWord(word) && corrected !== '' && corrected !== word;
    if (isLearned) void recordOcrLearnedCorrection(word, corrected);
    const log = { type: 'bulk_replace', original: search.find, modified: replacement, confidence: 1, applied: true };
    const replaced = (page: PdfImportPage) => ({
      ...page,
      body: page.body.replace(patternOf(search), () => replacement),
      logs: [...page.logs, log],
    });
    this.store.setState(({ pages }) => ({
      pages: pages.map((page) => (hit.has(page) ? replaced(page) : page)),
      status:
        fill(t.replaced, { pages: hit.size, matches: [...hit].reduce((sum, page) => sum + count(page), 0) }) +
        (isLearned ? ` ${fill(t.learned.remembered, { word, corrected })}` : ''),
      isEdited: true,
      undo: undefined,
    }));
  }

  async forgetCorrection(word: string): Promise<void> {
    try {
      await forgetOcrLearnedCorrection(word);
      this.store.setState({ status: fill(pickTexts(pdfPreviewTexts).learned.forgotten, { word }) });
    } catch (error) {
      this.store.setState({ error: errorMessage(error) });
    }
  }

  correct(mode: PdfCorrectionMode, scope: PageSearch['scope']): Promise<void> {
    const t = pickTexts(pdfPreviewTexts).corrections[mode];
    return this.#run(t.preparing, async (signal, show) => {
      const before = this.#state.pages;
      const indexes = this.pagesIn(scope).map(({ pageNumber }) => pageNumber - 1);
      const results = await runPdfOcrCorrectionBatch(before, indexes, {
        ...this.#knowledge,
        mode,
        signal,
        onProgress: ({ phaseLabel, percent }) => show({ label: phaseLabel, percent }),
      });
      if (mode === 'korean_grammar' && !(await this.#acceptsGuesses(before, results))) return;
      const undo = this.#state.pages;
      const pages = undo.map((page, index) => {
        const result = results.get(index);
        // What was typed meanwhile is newer.
        return result?.logEntry && page === before[index]
          ? { ...page, body: result.body, logs: [...page.logs, result.logEntry] }
          : page;
      });
      const count = pages.filter((page, index) => page !== undo[index]).length;
      this.store.setState(
        count ? { pages, undo, isEdited: true, status: fill(t.changed, { count }) } : { status: t.unchanged },
      );
    });
  }

  /** The Korean rules guess also where no damage shows, so the user sees first what they would do. */
  async #acceptsGuesses(pages: Pages, results: ReadonlyMap<number, PdfCorrectionResult>): Promise<boolean> {
    const t = pickTexts(pdfPreviewTexts).guesses;
    const changed = [...results].filter(([, result]) => result.changed);
    const lines = changed
      .flatMap(([index, { body }]) => changedWords(pages[index]?.body ?? '', body))
      .map(({ original, corrected }) => `${original} → ${corrected}`);
    const more = lines.length - MOST_GUESSES_SHOWN;
    const changes = [...lines.slice(0, MOST_GUESSES_SHOWN), ...(more > 0 ? [fill(t.more, { count: more })] : [])];
    const message = fill(t.message, { pages: changed.length, changes: changes.join('\n') });
    return !changed.length || showConfirmDialog({ message, confirmLabel: t.confirmLabel });
  }

  undoCorrection(): void {
    this.store.setState(({ undo, pages }) => ({ pages: undo ?? pages, undo: undefined, status: undefined }));
  }

  async chooseStrength(strength: OcrRestoreStrength): Promise<void> {
    const t = pickTexts(pdfPreviewTexts);
    if (strength === this.#state.strength) return;
    if (this.#state.pages[0]?.metadata.pdfImportMode === 'native_text') return this.store.setState({ strength });
    if (this.#state.isEdited && !(await showConfirmDialog({ ...t.replacesEdits, tone: 'danger' }))) return;
    await this.#run(t.correcting, async (signal, show) => {
      const before = this.#state.pages;
      const restored: PdfImportPage[] = [];
      for (const page of before) {
        show({ label: t.correcting, percent: (100 * page.pageNumber) / before.length });
        await yieldToPage();
        signal.throwIfAborted();
        restored.push({ ...page, ...restorePageText(page.lines, { ...this.#knowledge, strength }) });
      }
      const pages = this.#state.pages.map((page, index) => (page === before[index] && restored[index]) || page);
      this.store.setState({ pages, strength, undo: undefined, isEdited: this.#state.pages !== before });
    });
  }

  async register(): Promise<void> {
    const { form, pages } = this.#state;
    this.store.setState({ showsProblems: true });
    if (!form?.title.trim() || !form.categories.length) return;
    this.store.setState({ isRegistering: true });
    await this.#run(pickTexts(pdfPreviewTexts).registering, async () => {
      const bytes = await this.file.arrayBuffer();
      const checksum = await sha256Hex(new Uint8Array(bytes));
      const broughtBack = await offerTrashedBook(checksum);
      // What was typed here stays on the screen.
      if (broughtBack) return this.store.setState(broughtBack);
      const registered = await registerPdf({ file: this.file, bytes, checksum, pages, record: recordFromForm(form) });
      this.store.setState({ registered, isEdited: false, isFormEdited: false, message: undefined });
      this.#closePdf();
    });
    this.store.setState({ isRegistering: false });
  }
}
