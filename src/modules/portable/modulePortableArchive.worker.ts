import { adoptLocaleOfPage } from '../../platform';
import { runZipBatch } from './zipBatch';

export type ArchiveWorkerMessage = { type: 'start'; file: File; uiEnglish: boolean } | { type: 'continue' };

let goOn: (() => void) | undefined;

self.onmessage = async ({ data }: MessageEvent<ArchiveWorkerMessage>) => {
  if (data.type === 'continue') return goOn?.();
  adoptLocaleOfPage(data.uiEnglish ? 'en' : 'ko');
  await runZipBatch(data.file, (report) => {
    if (report.type !== 'module') return self.postMessage(report);
    self.postMessage(report, { transfer: [report.buffer] });
    return new Promise<void>((resolve) => {
      goOn = resolve;
    });
  });
};
