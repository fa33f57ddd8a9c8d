import { decodeTxtBytesWithFallback, isGarbledText, type LeftOut } from '../../modules/engine';
import { CodedError, toNfc, yieldToPage } from '../../platform';
import { repairExtractedTextByScript } from '../cleanup';
import { readPdfManuscript, readPdfPageTexts, readTaggedBlocks } from '../pdf';
import { buildStructuredDocument, type StructuredDocument } from '../structure';
import { Asides, type ReaderOptions } from './asides';
import { extractEpubFileText } from './epub';
import { extractHwpText } from './hangul/hwp';
import { extractHwpxFileText } from './hangul/hwpx';
import { decodeHtmlBytes, extractHtmlText, htmlForModule, withTermsApart } from './html';
import { readHtmlBlocks } from './htmlBlocks';
import { officeError } from './officeErrors';
import { normalizeExactText, splitTextIntoPages } from './pages';
import { extractRtfText } from './rtf';
import { type DocumentFormat, documentFormatOfName, sniffDocumentFormat } from './sniff';
import { extractDocTextWithFallback } from './word/doc';
import { extractDocxFileText, type LaidOutDocument, readDocxBlocks } from './word/docx';

export interface ParsedOfficeDocument {
  format: DocumentFormat;
  /** The file's name without its ending. */
  title: string;
  /** Never empty. */
  text: string;
  pages: string[];
  structured: StructuredDocument;
  /** What the file holds beside its text. Whoever imports it is told. */
  leftOut: LeftOut[];
  /** The text with its looks, where they were asked for and the format has any that we read. */
  laidOut?: LaidOutDocument | null;
}

export interface OfficeDocumentOptions extends Pick<ReaderOptions, 'signal' | 'dictionary'> {
  /** Both keep the words. "readable" is for the library: its pages are those of the PDF, and a TXT has its damage mended. */
  mode?: 'exact' | 'readable';
  withLooks?: boolean;
}

type Reader = (bytes: Uint8Array, options: ReaderOptions) => string | Promise<string>;

function readPlainText(bytes: Uint8Array): string {
  const { text } = decodeTxtBytesWithFallback(bytes);
  if (isGarbledText(text)) throw officeError('no-text');
  return text;
}

const READERS: Readonly<Record<Exclude<DocumentFormat, 'pdf'>, Reader>> = {
  hwp: extractHwpText,
  hwpx: extractHwpxFileText,
  doc: extractDocTextWithFallback,
  async docx(bytes, options) {
    const text = await extractDocxFileText(bytes, options);
    const { blocks = [] } = (options.dictionary && (await readDocxBlocks(bytes))) || {};
    const html = blocks.join('');
    const apart = withTermsApart(html, options.dictionary);
    return apart === html ? text : extractHtmlText(apart);
  },
  rtf: extractRtfText,
  epub: extractEpubFileText,
  html(bytes, { dictionary }) {
    const html = decodeHtmlBytes(bytes);
    return extractHtmlText(dictionary ? htmlForModule(html, dictionary) : html);
  },
  txt: readPlainText,
};

const PAGE_SEPARATOR = '\n\f\n';
const LEAST_CHARACTERS_A_PAGE = 5;

async function readPdf(bytes: Uint8Array, { mode, signal, onAside }: OfficeDocumentOptions & ReaderOptions) {
  const options = { signal, onMargin: (line: string) => onAside?.('margins', line) };
  const read =
    mode === 'exact'
      ? await readPdfManuscript(bytes, options)
      : (await readPdfPageTexts(bytes, options)).map((text) => ({ text, isEmpty: !text.trim() }));
  if (read.map(({ text }) => text.replace(/\s/g, '')).join('').length < LEAST_CHARACTERS_A_PAGE * read.length)
    throw officeError('pdf-scanned');
  const pages: string[] = [];
  for (const [index, { text, isEmpty }] of read.entries()) {
    if (isEmpty) onAside?.('pages', `${index + 1}`);
    await yieldToPage();
    signal?.throwIfAborted();
    pages.push(normalizeExactText(mode === 'exact' ? repairExtractedTextByScript(text) : text));
  }
  // The library numbers the pages as the PDF does, so it keeps the empty ones.
  if (mode !== 'exact') return { text: pages.join(PAGE_SEPARATOR), pages };
  const filled = pages.filter(Boolean);
  return { text: filled.join('\n\n'), pages: filled };
}

/** Each line is a paragraph; the rows of a table stay together. */
const setParagraphsApart = (text: string): string =>
  text
    .split('\n')
    .map((line, index, lines) => {
      const previous = lines[index - 1];
      return line && previous && !(line.includes('\t') && previous.includes('\t')) ? `\n${line}` : line;
    })
    .join('\n');

async function readText(format: DocumentFormat, bytes: Uint8Array, options: OfficeDocumentOptions & ReaderOptions) {
  if (format === 'pdf') return readPdf(bytes, options);
  const read = await READERS[format](bytes, options);
  await yieldToPage();
  const exact = normalizeExactText(read);
  if (options.mode === 'exact') return { text: exact, pages: splitTextIntoPages(exact) };
  // The lines of a TXT whose paragraphs stand apart were only wrapped.
  const paragraphs = format === 'txt' && exact.includes('\n\n') ? exact : setParagraphsApart(exact);
  const text = format === 'txt' ? repairExtractedTextByScript(paragraphs) : paragraphs;
  return { text, pages: splitTextIntoPages(text) };
}

async function readLooks(format: DocumentFormat, bytes: Uint8Array): Promise<LaidOutDocument | null> {
  if (format === 'docx') return readDocxBlocks(bytes);
  if (format === 'html') return { ...readHtmlBlocks(decodeHtmlBytes(bytes)), creator: '' };
  const blocks = format === 'pdf' ? await readTaggedBlocks(bytes) : null;
  return blocks && { blocks, creator: '' };
}

/** The text of a manuscript or a book. A failure's message is meant for the user as it stands. */
export async function parseOfficeDocument(
  file: Pick<File, 'name' | 'arrayBuffer'>,
  options: OfficeDocumentOptions = {},
): Promise<ParsedOfficeDocument> {
  const claimed = documentFormatOfName(file.name);
  if (!claimed) throw officeError('file-type');
  try {
    const buffer = await file.arrayBuffer().catch((cause: unknown) => Promise.reject(officeError('unread', { cause })));
    const bytes = new Uint8Array(buffer);
    const format = sniffDocumentFormat(bytes, claimed);
    const asides = new Asides();
    const { text, pages } = await readText(format, bytes, {
      ...options,
      onAside: (kind, aside) => asides.add(kind, aside),
    });
    options.signal?.throwIfAborted();
    if (!text.trim()) throw officeError('no-text');
    for (const line of text.split('\n')) if (line.includes('\uFFFD')) asides.add('damaged', line);
    // A Mac spells the names of its files in single letters, which no search would find.
    const title = toNfc(file.name.slice(0, file.name.lastIndexOf('.')) || file.name);
    const structured = await buildStructuredDocument({ sourceType: format, sourcePath: file.name, title, pages });
    // A damaged page has no looks, but the others have their text.
    const laidOut = options.withLooks
      ? await readLooks(format, bytes).catch((error) => void console.warn('[document looks]', error))
      : null;
    return { format, title, text, pages, structured, leftOut: asides.leftOut, laidOut };
  } catch (cause) {
    throw cause instanceof CodedError || options.signal?.aborted ? cause : officeError('damaged', { cause });
  }
}
