import { unzipSync } from 'fflate';
import { parseOfficeDocument } from '../../src/documents/office';
import { bytesFromBase64, CodedError } from '../../src/platform';

/** The text of a file, or "code: message"; a failure that isn't one of ours passes on. */
async function read(name: string, content: string | Uint8Array): Promise<string> {
  const bytes = typeof content === 'string' ? bytesFromBase64(content) : content;
  try {
    return (await parseOfficeDocument(new File([bytes as BlobPart], name), { mode: 'exact' })).text;
  } catch (error) {
    if (!(error instanceof CodedError)) throw error;
    return `${error.code}: ${error.message}`;
  }
}

const office = { read, bytesFromBase64, unzipSync };
declare global {
  interface Window {
    office: typeof office;
  }
}
window.office = office;
