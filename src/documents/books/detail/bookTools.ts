import { createStore } from 'zustand/vanilla';
import { api } from '../../../api';
import { bookTexts } from '../../../i18n';
import { announce, fillTextPlaceholders as fill, isPlainObject, notify, pickTexts } from '../../../platform';
import type { BookShelf } from '../bookShelf';
import { failureOf, readVaultBook } from '../vaultBook';

type Texts = ReturnType<typeof bookTexts>['detailExtras'];

interface BookTool {
  id: 'summary' | 'spacing' | 'pages';
  /** It writes to the same pages. */
  excludes?: BookTool['id'];
  label(t: Texts): string;
  tooltip(t: Texts): string;
  run(id: string): Promise<{ data: unknown }>;
  done(t: Texts, answer: Record<string, unknown>): string;
  failed(t: Texts): string;
}

const numberOf = (value: unknown) => Number(value) || 0;

/** What can be done to a book's text. */
export const BOOK_TOOLS: readonly BookTool[] = [
  {
    id: 'summary',
    label: (t) => t.regenerateSummary,
    tooltip: (t) => t.regenerateSummaryTooltip,
    run: (id) => api.regenerateSummary(id),
    done: (t) => t.regenerateSummaryDone,
    failed: (t) => t.regenerateSummaryFailed,
  },
  {
    id: 'spacing',
    excludes: 'pages',
    label: (t) => t.ocrNormalize,
    tooltip: (t) => t.ocrNormalizeTooltip,
    run: (id) => api.normalizeBookOcr(id),
    done: (t, { updatedPages, totalPages }) =>
      fill(t.ocrNormalizeDone, { updated: numberOf(updatedPages), total: numberOf(totalPages) }),
    failed: (t) => t.ocrNormalizeFailed,
  },
  {
    id: 'pages',
    excludes: 'spacing',
    label: (t) => t.ocrAiCorrect,
    tooltip: (t) => t.ocrAiCorrectTooltip,
    run: (id) => api.correctBookOcr(id, { async: false, regenerateSummary: true }),
    done(t, { result }) {
      const corrected = isPlainObject(result) ? numberOf(result.corrected) : 0;
      return corrected ? fill(t.ocrAiCorrectDone, { corrected }) : t.ocrAiCorrectNone;
    },
    failed: (t) => t.ocrAiCorrectFailed,
  },
];

/** By book and tool. They go on when the book is closed. */
export const runningTools = createStore<ReadonlySet<string>>(() => new Set());

export const toolRun = (bookId: number, tool: BookTool['id']): string => `${bookId} ${tool}`;

export async function runBookTool(shelf: BookShelf, bookId: number, tool: BookTool): Promise<void> {
  const run = toolRun(bookId, tool.id);
  const t = pickTexts(bookTexts).detailExtras;
  if (runningTools.getState().has(run)) return;
  runningTools.setState(new Set([...runningTools.getState(), run]), true);
  try {
    const { data } = await tool.run(String(bookId));
    const answer = isPlainObject(data) ? data : {};
    const book = readVaultBook(answer.book);
    if (book) announce('vault-book-updated', book);
    notify({ type: 'success', title: tool.label(t), message: tool.done(t, answer) });
    await shelf.refresh(bookId).catch(console.warn);
  } catch (error) {
    notify({ type: 'error', title: tool.label(t), message: fill(tool.failed(t), { message: failureOf(error) }) });
  } finally {
    runningTools.setState(new Set([...runningTools.getState()].filter((other) => other !== run)), true);
  }
}
