/*
 * Chooses the format by which a document is read, from its first bytes and, for containers, from
 * what lies inside. The ending of the name is checked before that and stays the answer wherever
 * the content doesn't settle it.
 */
import { decodeBytes, hasMark, UTF8_MARK } from './bytes';
import { isCfbBuffer, isEncryptedOfficeFile, readCfbStreams } from './word/compoundFile';

const FORMATS = ['hwp', 'hwpx', 'docx', 'doc', 'txt', 'html', 'epub', 'pdf', 'rtf'] as const;
export type DocumentFormat = (typeof FORMATS)[number];

const ZIP_FORMATS = [
  ['docx', 'word/document.xml'],
  ['hwpx', 'Contents/section'],
  ['epub', 'application/epub+zip'],
] as const;

/** The format that a file's ending claims; null for an ending that we don't read. */
export function documentFormatOfName(name: string): DocumentFormat | null {
  const ending = /\.([^.]*)$/.exec(name.toLowerCase())?.[1];
  const format = ending === 'htm' ? 'html' : ending === 'text' ? 'txt' : ending;
  return FORMATS.find((known) => known === format) ?? null;
}

function compoundFormat(bytes: Uint8Array): DocumentFormat | null {
  try {
    const streams = readCfbStreams(bytes);
    if (streams.has('FileHeader')) return 'hwp';
    if (streams.has('WordDocument')) return 'doc';
    return isEncryptedOfficeFile(streams) ? 'docx' : null;
  } catch {
    // The reader of the claimed format says what is wrong with it.
    return null;
  }
}

/**
 * A ZIP stores the names of its entries uncompressed, so they can be found without unpacking. The
 * first match in the order of ZIP_FORMATS wins.
 */
function zipFormat(bytes: Uint8Array): DocumentFormat | undefined {
  const text = decodeBytes(bytes, 'windows-1252');
  return ZIP_FORMATS.find(([, mark]) => text.includes(mark))?.[0];
}

/** What the file holds, whatever its name claims. */
export function sniffDocumentFormat(bytes: Uint8Array, claimed: DocumentFormat): DocumentFormat {
  if (hasMark(bytes, '%PDF-')) return 'pdf';
  if (hasMark(bytes, '{\\rtf') || hasMark(bytes, `${UTF8_MARK}{\\rtf`)) return 'rtf';
  if (isCfbBuffer(bytes)) return compoundFormat(bytes) ?? claimed;
  // A claim of DOCX, HWPX or EPUB stands without a look inside; a ZIP named "a.doc" is searched.
  if (hasMark(bytes, 'PK\x03\x04'))
    return ZIP_FORMATS.some(([format]) => format === claimed) ? claimed : (zipFormat(bytes) ?? claimed);
  const head = decodeBytes(bytes.subarray(0, 1024), 'windows-1252');
  // A TXT may be about HTML, so its tags stay text. A "a.doc" that begins with "<html>" is read as
  // HTML.
  return claimed !== 'txt' && /<\s*(?:!doctype\s+html|(?:html|body)[\s>])/i.test(head) ? 'html' : claimed;
}
