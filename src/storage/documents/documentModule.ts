import { startWorker } from '../../platform';
import { moduleDbExportRawBytes, moduleDbHas, moduleDbImportRawBytes } from '../modules/moduleDb';
import type { DocumentModule, DocumentToStore } from './documentModule.worker';
import type { DocumentText } from './documentText.worker';

// Writing several megabytes of text into a database, or reading them from it, blocks for a tenth of a second to half
// a second, so workers do it.

async function askWorker<Answer extends object>(
  worker: Worker,
  question: unknown,
  transfer: Transferable[] = [],
): Promise<Exclude<Answer, { error: unknown }>> {
  try {
    const answer = await new Promise<Answer>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = ({ message }) => reject(new Error(message || 'The document could not be stored or read'));
      worker.postMessage(question, transfer);
    });
    if ('error' in answer) throw answer.error;
    return answer as Exclude<Answer, { error: unknown }>;
  } finally {
    worker.terminate();
  }
}

/** Stores a module's document from a file of the app. */
export async function moduleDbPutDocumentFile(document: DocumentToStore): Promise<void> {
  const worker = startWorker('storage/documents/documentModule');
  const { bytes } = await askWorker<DocumentModule>(worker, document);
  await moduleDbImportRawBytes(document.code, document.category, bytes);
}

/** The JSON of a module's document, in UTF-8; null when there is none. */
export async function moduleDbGetDocumentBytes(code: string): Promise<Uint8Array | null> {
  if (!(await moduleDbHas(code))) return null;
  const bytes = await moduleDbExportRawBytes(code);
  const worker = startWorker('storage/documents/documentText');
  return (await askWorker<DocumentText>(worker, bytes, [bytes.buffer as ArrayBuffer])).json;
}
