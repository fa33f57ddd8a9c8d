import { useStore } from 'zustand';
import { stripAiMarkup } from '../../../ai';
import { bookTexts } from '../../../i18n';
import {
  describeBookAiModel,
  describeLibraryAiEngine,
  fillTextPlaceholders as fill,
  getTextModel,
  isPlainObject,
  readAppSettings,
  showAlertDialog,
  textOf,
  useTexts,
} from '../../../platform';
import { Button, Fold } from '../../../platform/ui';
import type { BookShelf } from '../bookShelf';
import { parsePageCounter } from '../taskProgress';
import { failureOf, summaryParagraphs, type VaultBook } from '../vaultBook';
import { vaultWork } from '../vaultEvents';
import { BOOK_TOOLS, runBookTool, runningTools, toolRun } from './bookTools';
import type { BookChat } from './conversation';

const isSet = (value: unknown) => value === 1 || value === true;

/** What the settings name for books. */
function configuredEngine(): string {
  const { featureAi, aiProvider } = readAppSettings() ?? {};
  const library = isPlainObject(featureAi) && isPlainObject(featureAi.library) ? featureAi.library : {};
  return describeLibraryAiEngine({
    featureAiLibrary: { provider: textOf(library.provider), chatModel: textOf(library.chatModel) },
    aiProvider: textOf(aiProvider) || 'gemini',
    logicEngine: getTextModel(),
  });
}

/** Who wrote the summary, in words for the user. */
function useModelLabel(book: VaultBook): string {
  const { analysisEngineFullyLocal: fullyLocal, analysisEngineHeuristic: heuristic } = useTexts(bookTexts).detailExtras;
  const task = useStore(vaultWork, ({ tasks }) => tasks[book.filename ?? '']);
  return describeBookAiModel({
    book,
    task,
    labels: { fullyLocal, heuristic },
    configuredEngineLabel: configuredEngine(),
  });
}

function Tools({ shelf, book }: { shelf: BookShelf; book: VaultBook }) {
  const t = useTexts(bookTexts).detailExtras;
  const running = useStore(runningTools);
  const task = useStore(vaultWork, ({ tasks }) => tasks[book.filename ?? '']);
  const counter = parsePageCounter(task?.progress);
  const runningLabel = {
    summary: t.regeneratingSummary,
    spacing: t.ocrNormalize,
    pages: fill(t.ocrAiCorrectRunning, { done: counter?.current ?? 0, total: counter?.total ?? 0 }),
  };
  return (
    <div className="book-tools">
      {BOOK_TOOLS.map((tool) => {
        const isRunning = running.has(toolRun(book.id, tool.id));
        const isHeld = tool.excludes && running.has(toolRun(book.id, tool.excludes));
        return (
          <Button
            key={tool.id}
            variant="ghost"
            size="sm"
            title={tool.tooltip(t)}
            disabled={isRunning || isHeld}
            onClick={() => runBookTool(shelf, book.id, tool)}
          >
            {isRunning && <span className="hvi-spinner" />}
            {isRunning ? runningLabel[tool.id] : tool.label(t)}
          </Button>
        );
      })}
    </div>
  );
}

function ChatIndex({ chat }: { chat: BookChat }) {
  const t = useTexts(bookTexts);
  const { detail, detailExtras: extras } = t;
  const { stats, busy } = useStore(chat.index);
  const { waiting } = useStore(chat.talk.state);
  const state = stats
    ? [
        fill(extras.chatIndexPages, { pages: stats.searchablePages }),
        stats.capped && detail.indexCapped,
        stats.searchablePages > 0 && detail.indexQueryable,
        (stats.totalInDb ?? 0) > stats.searchablePages && fill(detail.indexDb, { count: stats.totalInDb ?? 0 }),
        stats.embeddingReady === false && detail.indexEmbedding,
      ]
        .filter(Boolean)
        .join('')
    : extras.chatIndexFirstQuery;
  async function rebuild() {
    try {
      await showAlertDialog(fill(extras.reindexBookEmbeddingsDone, { indexed: await chat.rebuild() }));
    } catch (error) {
      void showAlertDialog(fill(extras.reindexBookEmbeddingsFailed, { message: failureOf(error) || t.errors.unknown }));
    }
  }
  return (
    <Fold title={extras.chatIndexTitle}>
      <p>{state}</p>
      <Button
        variant="secondary"
        size="sm"
        title={extras.reindexBookEmbeddingsHint}
        disabled={busy !== null || waiting > 0}
        onClick={rebuild}
      >
        {busy === 'rebuilding' ? extras.reindexBookEmbeddingsRunning : extras.reindexBookEmbeddings}
      </Button>
    </Fold>
  );
}

/** What is known of the book's content, and the tools that make it better. */
export function BookSummary({ shelf, chat, book }: { shelf: BookShelf; chat: BookChat; book: VaultBook }) {
  const t = useTexts(bookTexts);
  const { detail, detailExtras: extras } = t;
  const model = useModelLabel(book);
  const notes = [
    model,
    isSet(book.summary_corrected) && extras.summaryAiCorrected,
    isSet(book.ocr_content_corrected) && extras.ocrContentCorrected,
    book.ocr_quality === 'poor' && extras.ocrQualityPoor,
    book.ocr_quality === 'fair' && extras.ocrQualityFair,
  ].filter(Boolean);
  const summary = stripAiMarkup(book.summary);
  const terms = (book.tags ?? '').split(',').flatMap((term) => term.trim() || []);
  return (
    <section className="book-summary">
      <div className="book-summary__head">
        <h3>{detail.summary}</h3>
        <span className="hv-cap">{notes.join(' · ')}</span>
      </div>
      {book.analysis_error && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {book.analysis_error}
        </p>
      )}
      {summary
        ? summaryParagraphs(summary).map((paragraph, at) => <p key={at}>{paragraph}</p>)
        : !book.analysis_error && <p className="hv-cap">{detail.analyzing}</p>}
      {terms.length > 0 && (
        <p className="book-summary__terms">
          <b>{detail.keywords}</b>
          {terms.map((term) => (
            <span key={term} className="hvi-badge hvi-badge--plain">
              {term}
            </span>
          ))}
        </p>
      )}
      <Tools {...{ shelf, book }} />
      <ChatIndex chat={chat} />
    </section>
  );
}
