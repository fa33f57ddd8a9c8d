// One generation or manuscript tool runs at a time. A job ends only itself, and cancelling it is silent.
import { create } from 'zustand';
import { type AiErrorGuide, aiErrorReason, aiErrorStatus, describeAiError } from '../../ai/errorGuide';
import { api, type Unfinished } from '../../api';
import { aiErrorsTexts, sermonDraftingTexts } from '../../i18n';
import { fillTextPlaceholders, isAbortError, isPlainObject, notify, pickTexts } from '../../platform';
import { setNavigationLock } from '../../shell';

export interface AiJob {
  kind: 'generation' | 'analysis' | 'revision' | 'conversion';
  /** The sermon that it began with. */
  sermonId?: string;
  controller: AbortController;
}

export const useAiJob = create<{ job: AiJob | null; guide: AiErrorGuide | null }>(() => ({ job: null, guide: null }));

export const useIsGenerating = (): boolean => useAiJob(({ job }) => job?.kind === 'generation');

export const isCancellation = (error: unknown): boolean =>
  isAbortError(error) ||
  aiErrorStatus(error) === 499 ||
  (error instanceof Error && (error.name === 'CanceledError' || error.message === 'canceled'));

export function showAiError(error: unknown, { contextNote = false } = {}): void {
  if (isCancellation(error)) return;
  const response = isPlainObject(error) && isPlainObject(error.response) ? error.response : {};
  useAiJob.setState({ guide: describeAiError(response.data ?? error, pickTexts(aiErrorsTexts), { contextNote }) });
}

/** Beside a draft that lacks a part. */
export function tellUnfinished({ reason }: Unfinished): void {
  const { leftOut, ended } = pickTexts(sermonDraftingTexts).alerts.unfinished;
  const message = reason ? fillTextPlaceholders(ended, { reason: aiErrorReason(reason) }) : leftOut;
  notify({ type: 'warning', message });
}

export const closeAiErrorGuide = (): void => useAiJob.setState({ guide: null });

/** Tells a backend to stop too; where there is none, both requests fail quietly. */
export async function cancelGenerationTasks({ sermonGeneration = true, globalTaskName = '' } = {}): Promise<void> {
  await Promise.allSettled([
    sermonGeneration && api.cancelSermonGeneration(),
    globalTaskName && api.cancelGlobalTask(globalTaskName),
  ]);
}

function end(job: AiJob): void {
  if (useAiJob.getState().job !== job) return;
  if (job.kind === 'generation') setNavigationLock(false);
  useAiJob.setState({ job: null });
}

/** Does nothing while another runs, and never rejects. */
export async function runAiJob(
  about: Omit<AiJob, 'controller'>,
  work: (signal: AbortSignal) => Promise<unknown>,
): Promise<void> {
  if (useAiJob.getState().job) return;
  const job = { ...about, controller: new AbortController() };
  const { signal } = job.controller;
  useAiJob.setState({ job });
  if (job.kind === 'generation') setNavigationLock(true);
  try {
    await work(signal);
  } catch (error) {
    if (signal.aborted) return;
    if (job.kind === 'generation') void cancelGenerationTasks();
    showAiError(error, { contextNote: job.kind === 'generation' });
  } finally {
    end(job);
  }
}

export function cancelGeneration(): void {
  const { job } = useAiJob.getState();
  if (!job) return;
  job.controller.abort();
  void cancelGenerationTasks();
  end(job);
}
