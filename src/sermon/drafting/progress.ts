// A percentage that never stands still: the engine's reports, and a slow creep between them.
import { create } from 'zustand';
import { type AiProgress, api } from '../../api';
import type { SermonType } from '../documents';

/**
 * The order must stay ascending and start at 0: stepAt takes the last entry whose `from` has been
 * reached. An entry's index is the `step` in the store, so a new entry also needs a new upper
 * bound in reportProgress, which clamps to 6.
 */
export const GENERATION_STEPS = [
  { id: 'preparing', from: 0 },
  { id: 'passageAnalysis', from: 22 },
  { id: 'backgroundResearch', from: 40 },
  { id: 'structureWriting', from: 58 },
  { id: 'manuscriptGeneration', from: 76 },
  { id: 'finalizing', from: 92 },
  { id: 'complete', from: 100 },
] as const;

export interface GenerationSubject {
  sermonType: SermonType;
  reference: string;
  direction: string;
}

/**
 * Spread over the store at each start, so nothing of an earlier generation shows through. The cap
 * of 68 holds until a report sets another.
 */
const START = { progress: 6, cap: 68, step: 0, stageLabel: '', detail: '', elapsed: 0 };
const CREEP_MS = 650;
const POLL_MS = 1000;

export const useGenerationProgress = create<typeof START & { subject: GenerationSubject | null }>(() => ({
  ...START,
  subject: null,
}));

/**
 * At 45 the last `from` reached is 40, which gives index 2.
 */
const stepAt = (progress: number) => GENERATION_STEPS.findLastIndex(({ from }) => progress >= from);

/**
 * The percentage never falls within a run: a report of 40 while 45 is shown leaves 45. The cap
 * follows the report itself: 40 gives 68, 58 gives 99, 100 gives 100. Without a number, progress
 * and cap stay as they are, but a missing label or detail is emptied.
 */
export function reportProgress({ progress, timelineStep, stageLabel = '', detail = '' }: Partial<AiProgress>): void {
  useGenerationProgress.setState((shown) => {
    const told = Math.min(100, Math.round(progress ?? Number.NaN));
    return {
      stageLabel,
      detail,
      ...(Number.isFinite(told) && {
        progress: Math.max(shown.progress, told),
        cap: told >= 100 ? 100 : told < 58 ? 68 : 99,
      }),
      ...(Number.isFinite(timelineStep) && { step: Math.min(6, Math.max(0, Math.round(timelineStep ?? 0))) }),
    };
  });
}

/**
 * From 6 to the first cap of 68 are 62 ticks of 650 ms, about 40 seconds; there it waits for a
 * report.
 */
function creep(): void {
  const { progress, cap, step, stageLabel } = useGenerationProgress.getState();
  // Once the engine names its stage, the timeline follows the engine.
  if (progress < cap)
    useGenerationProgress.setState({ progress: progress + 1, step: stageLabel ? step : stepAt(progress + 1) });
}

/** Runs until the returned function is called or the signal is aborted. */
export function showProgress(subject: GenerationSubject, signal: AbortSignal): () => void {
  const started = Date.now();
  let isRunning = true;
  useGenerationProgress.setState({ ...START, subject });
  async function poll() {
    useGenerationProgress.setState({ elapsed: Math.floor((Date.now() - started) / 1000) });
    const status = await api.getSermonGenerationEngineStatus().catch(() => null);
    // The run may have been stopped while the request was out, and a late answer must not write
    // into the next one. A failed request is null here and simply skipped.
    if (isRunning && status?.data.active) reportProgress(status.data);
  }
  const timers = [setInterval(creep, CREEP_MS), setInterval(poll, POLL_MS)];
  // May run twice, by the caller and by the signal: clearing a cleared timer does nothing.
  function stop() {
    isRunning = false;
    for (const timer of timers) clearInterval(timer);
  }
  signal.addEventListener('abort', stop);
  return stop;
}
