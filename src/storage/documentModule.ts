import type { DocumentModule, DocumentToStore } from './documentModule.worker';
import { moduleDbImportRawBytes } from './moduleDb';

/**
 * Stores a module's document from a file of the app. Writing several megabytes of text into a database blocks for
 * half a second, so a worker does it.
 */
export async function moduleDbPutDocumentFile(document: DocumentToStore): Promise<void> {
  const worker = new Worker(new URL('./documentModule.worker.ts', import.meta.url), { type: 'module' });
  try {
    const module = await new Promise<DocumentModule>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = ({ message }) => reject(new Error(message || 'The document could not be stored'));
      worker.postMessage(document);
    });
    if ('error' in module) throw module.error;
    await moduleDbImportRawBytes(document.code, document.category, module.bytes);
  } finally {
    worker.terminate();
  }
}
