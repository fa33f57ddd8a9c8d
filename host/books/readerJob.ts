import { stat } from 'node:fs/promises';
import { resolve } from 'node:path';
import { Worker } from 'node:worker_threads';
import type { Cancelable } from '../../src/platform/async';
import type { PageText, Problem } from './bookStore';

export type ReaderJob =
  | { kind: 'read'; path: string; fileName: string }
  /** Writes a copy with its pages turned. */
  | { kind: 'turn'; path: string; angle: number; copy: string };

export interface ReadResult {
  pages: PageText[];
  quality: 'good' | 'fair' | 'poor';
  title: string;
  author: string;
  publisher: string;
  year: string;
  keywords: string;
}

export type ReaderMessage =
  | { kind: 'step'; page: number; total: number }
  | { kind: 'done'; result: ReadResult | null }
  | { kind: 'failed'; problem: Problem };

export class BookProblem extends Error {
  constructor(readonly problem: Problem) {
    super(problem);
  }
}

/** The built program lies in a file of its own; from the sources it needs the runner that all our programs have. */
function startWorker(job: ReaderJob): Worker {
  if (import.meta.url.includes('/dist-host/'))
    return new Worker(resolve(import.meta.dirname.replace(/dist-host.*$/s, 'dist-host'), 'books/bookReader.js'), {
      workerData: job,
    });
  const root = resolve(import.meta.dirname, '../..');
  return new Worker(resolve(root, 'scripts/run.mjs'), {
    workerData: job,
    argv: [resolve(root, 'host/books/bookReader.ts')],
  });
}

/** What reading may take beside some copies of the file itself. A book of 3000 full pages takes a third of it. */
const MOST_MEMORY = 2 * 1024 ** 3;
const COPIES = 4;
const LOOK_MS = 250;

interface ReaderOptions extends Cancelable {
  onStep?(page: number, total: number): void;
  mostMemory?: number;
}

/** Runs beside the host, which goes on answering; a file that brings the reader down costs only itself. */
export async function runReader(
  job: ReaderJob,
  { signal, onStep, mostMemory = MOST_MEMORY }: ReaderOptions = {},
): Promise<ReadResult | null> {
  const size = await stat(job.path).then(
    (file) => file.size,
    () => 0,
  );
  signal?.throwIfAborted();
  const most = process.memoryUsage.rss() + mostMemory + COPIES * size;
  return new Promise((done, fail) => {
    const worker = startWorker(job);
    // A small file can hold pages that unpack without end. What they take counts for the whole program alone.
    const watch = setInterval(() => {
      if (process.memoryUsage.rss() < most) return;
      fail(new BookProblem('damaged'));
      void worker.terminate();
    }, LOOK_MS);
    const stop = () => {
      fail(signal?.reason);
      void worker.terminate();
    };
    signal?.addEventListener('abort', stop, { once: true });
    worker.on('message', (message: ReaderMessage) => {
      if (message.kind === 'step') return onStep?.(message.page, message.total);
      if (message.kind === 'done') done(message.result);
      else fail(new BookProblem(message.problem));
      void worker.terminate();
    });
    worker.on('error', (error) => {
      console.error('books:', error);
      fail(new BookProblem('failed'));
    });
    worker.on('exit', () => {
      clearInterval(watch);
      signal?.removeEventListener('abort', stop);
      fail(new BookProblem('failed'));
    });
  });
}
