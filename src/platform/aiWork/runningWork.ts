import { pickLocaleText } from '../language/appLocale';

/** Work that outlives the screen that started it, so that the app can stop all of it when it exits. */

/** What the study screens have already asked for, by kind. */
export type ResearchCaches = Readonly<
  Record<
    'encyclopedia' | 'dictionary' | 'curious' | 'analysis' | 'bookAnalysis' | 'passageComparison' | 'exploration',
    Map<string, unknown>
  >
>;

export function clearResearchCaches(caches: ResearchCaches): void {
  for (const cache of Object.values(caches)) cache.clear();
}

function listeners<Args extends unknown[]>() {
  const all = new Set<(...args: Args) => void>();
  return {
    add(listener: (...args: Args) => void): () => void {
      all.add(listener);
      return () => void all.delete(listener);
    },
    call(...args: Args): void {
      for (const listener of [...all]) listener(...args);
    },
  };
}

const requests = new Set<AbortController>();
const requestListeners = listeners<[]>();

/** Keeps a running request in view until the returned function is called. */
export function trackResearchRequest(controller: AbortController): () => void {
  requests.add(controller);
  requestListeners.call();
  return () => {
    if (requests.delete(controller)) requestListeners.call();
  };
}

export const subscribeResearchRequests = (listener: () => void): (() => void) => requestListeners.add(listener);

export function cancelResearchRequests(): void {
  const running = [...requests];
  requests.clear();
  for (const controller of running) controller.abort();
  requestListeners.call();
}

/** What listeners learn of an image that is being made. */
export interface ImageJobSnapshot {
  id: string;
  /** What the image is for; a screen that opens again finds its job by it. */
  key: string;
  status: 'running' | 'done' | 'failed' | 'cancelled';
  imageUrl: string;
  error: string;
  startedAt: number;
  updatedAt: number;
}

export interface ImageJob extends ImageJobSnapshot {
  prompt: string;
  controller: AbortController;
}

const imageJobs = new Map<string, ImageJob>();
const imageJobListeners = listeners<[ImageJobSnapshot]>();

const isRunning = (job: ImageJob) => job.status === 'running';

/** Adds a job, or takes its new state. */
export function putImageJob(job: ImageJob): void {
  imageJobs.set(job.id, job);
  const { prompt: _prompt, controller: _controller, ...snapshot } = job;
  imageJobListeners.call(snapshot);
}

export const findImageJob = (key: string): ImageJob | undefined =>
  [...imageJobs.values()].findLast((job) => job.key === key);

export const subscribeImageJobs = (listener: (job: ImageJobSnapshot) => void): (() => void) =>
  imageJobListeners.add(listener);

/** Gives the number of jobs that were still running. */
export function cancelRunningImageJobs(): number {
  const running = [...imageJobs.values()].filter(isRunning);
  const error = pickLocaleText('이미지 생성이 취소되었습니다.', 'Image generation was cancelled.');
  for (const job of running) {
    job.controller.abort();
    putImageJob({ ...job, status: 'cancelled', prompt: '', error, updatedAt: Date.now() });
  }
  return running.length;
}

/** Drops every job and tells nobody. */
export function abortAllImageJobs(): void {
  const running = [...imageJobs.values()].filter(isRunning);
  imageJobs.clear();
  for (const job of running) job.controller.abort();
}

/** Read-aloud stops by itself at the moment of the exit. */
export function stopBackgroundWorkOnExit(): void {
  cancelResearchRequests();
  cancelRunningImageJobs();
}
