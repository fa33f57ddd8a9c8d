import { useState, useSyncExternalStore } from 'react';
import { importScreenTexts } from '../i18n';
import type { UserImportReport } from '../modules';
import type { ImportModuleKind } from '../modules/engine';
import {
  errorMessage,
  isAbortError,
  isMobileApp,
  pickTexts,
  subscribeAppShell,
  type Words,
  wordsNow,
} from '../platform';
import { useAutomaticCopies } from './exchange/automaticCopies';
import { useImportBasics } from './useImportBasics';

export interface ImportOutcome {
  message?: Words;
  error?: Words;
  report?: UserImportReport;
  hasImported?: boolean;
  /** Codes that are gone from the list. What is told is over once one of them is back. */
  gone?: readonly string[];
}

export interface RunningTask {
  signal: AbortSignal;
  show(label: string, percent: number): void;
}

export interface ImportScreenOptions {
  initialCategory?: ImportModuleKind;
  onImported?(imported: { code: string; category?: string }): void;
  /** Of three: a method is chosen, it has its files, they are imported. */
  onStepsDone?(count: number): void;
}

/** What the methods of the import screen share. */
export function useImportScreen(
  { initialCategory, onImported }: ImportScreenOptions,
  withConsent: (action: () => unknown) => void,
) {
  const isMobile = useSyncExternalStore(subscribeAppShell, () => isMobileApp());
  const [outcome, tell] = useState<ImportOutcome>({});
  const [progress, setProgress] = useState<{ label: string; percent: number; cancel(): void } | null>(null);
  const [list, setList] = useState<{ refreshToken: number; autoOpenCode?: string }>({ refreshToken: 0 });
  const addError = (error: Words) =>
    tell((before) => ({
      ...before,
      error: () => [before.error, error].map(wordsNow).filter(Boolean).join('\n'),
    }));

  return {
    basics: useImportBasics(initialCategory),
    copies: useAutomaticCopies(addError),
    isMobile,
    busy: progress !== null,
    outcome,
    progress,
    list,
    tell,
    withConsent,
    /** One task at a time, with a bar that never goes back and a way to cancel. */
    async run(label: string, task: (running: RunningTask) => Promise<unknown>) {
      const stop = new AbortController();
      tell({});
      function show(label: string, percent: number) {
        if (!stop.signal.aborted)
          setProgress((before) => before && { ...before, label, percent: Math.max(before.percent, percent) });
      }
      function cancel() {
        show(pickTexts(importScreenTexts).cancelling, 0);
        stop.abort();
      }
      setProgress({ label, percent: 0, cancel });
      try {
        await task({ signal: stop.signal, show });
      } catch (error) {
        if (isAbortError(error))
          tell((before) => ({ message: () => pickTexts(importScreenTexts).cancelled, ...before }));
        else addError(errorMessage(error));
      } finally {
        setProgress(null);
      }
    },
    /** Brings the list up to date, with this module open. */
    showImported(imported?: { code: string; category?: string }) {
      setList(({ refreshToken }) => ({ refreshToken: refreshToken + 1, autoOpenCode: imported?.code }));
      if (!imported) return;
      tell((before) => ({ ...before, hasImported: true }));
      onImported?.(imported);
    },
  };
}

export type ImportScreenState = ReturnType<typeof useImportScreen>;
