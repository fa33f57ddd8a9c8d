import { type Cancelable, isEnglishAppLocale, pickLocaleText, startWorker } from '../../platform';
import type { ArchiveWorkerMessage } from './modulePortableArchive.worker';
import type { ArchiveProgress, ArchiveReport } from './zipBatch';

export interface ArchiveOptions extends Cancelable {
  onProgress?(progress: ArchiveProgress): void;
}

/** The module files in a ZIP, unpacked by a worker as they are asked for. Throws a sentence for the user. */
export async function* portableModulesInArchive(
  archive: File,
  { onProgress, signal }: ArchiveOptions = {},
): AsyncGenerator<File> {
  const worker = startWorker('modules/portable/modulePortableArchive');
  const listeners = new AbortController();
  const ask = (message: ArchiveWorkerMessage) =>
    new Promise<Exclude<ArchiveReport, ArchiveProgress>>((resolve, reject) => {
      signal?.throwIfAborted();
      signal?.addEventListener('abort', () => reject(signal.reason), listeners);
      worker.onmessage = ({ data }: MessageEvent<ArchiveReport>) =>
        data.type === 'progress' ? onProgress?.(data) : resolve(data);
      worker.onerror = () =>
        reject(new Error(pickLocaleText('ZIP 파일을 열지 못했습니다.', 'Could not open the ZIP file.')));
      worker.postMessage(message);
    });
  try {
    let report = await ask({ type: 'start', file: archive, uiEnglish: isEnglishAppLocale() });
    for (; report.type === 'module'; report = await ask({ type: 'continue' }))
      yield new File([report.buffer], report.fileName);
    if (report.type === 'error') throw new Error(report.message);
  } finally {
    listeners.abort();
    worker.terminate();
  }
}
