import { sha256 } from 'hash-wasm';
import { collapseSpaces } from '../../platform';

interface DocumentBlock {
  id: string;
  type: 'table' | 'footnote' | 'list' | 'heading' | 'paragraph';
  /** Its place on the page; pieces without text are counted too. */
  blockIndex: number;
  headingLevel?: 1;
  text: string;
  plainText: string;
  html: string;
  markdown: string;
  sourcePath: string;
  /** Rows of cells. */
  table?: string[][];
}

export interface StructuredPage {
  pageNumber: number;
  text: string;
  blocks: DocumentBlock[];
}

interface DocumentInput {
  /** The file's format. */
  sourceType: string;
  sourcePath: string;
  title: string;
  pages: readonly string[];
  metadata?: Record<string, unknown>;
}

export interface StructuredDocument extends Omit<DocumentInput, 'pages'> {
  schemaVersion: 1;
  /** SHA-256 of the pages as they came. */
  checksum: string;
  metadata: Record<string, unknown>;
  pages: StructuredPage[];
}

const CHAPTER_MARK = /^(?:제\s?\d+\s?[장부편]|chapter\s+\d+|\d+(?:\.\d+)*\s+[\p{L}\p{N}_])/iu;
const isHeading = (text: string, lines: readonly string[]): boolean =>
  text.length <= 80 &&
  !/[.!?。！？]$/.test(text) &&
  (CHAPTER_MARK.test(text) || (lines.length === 1 && text.length <= 30));

function blockType(text: string, lines: readonly string[]): DocumentBlock['type'] {
  if (lines.length >= 2 && lines.every((line) => line.includes('\t'))) return 'table';
  if (/^(?:\d+|\[\d+\]|\*+)\s*[).:]/.test(text)) return 'footnote';
  if (lines.length > 1 && lines.every((line) => /^\s*(?:[-*•]|\d+[.)])\s+/.test(line))) return 'list';
  return isHeading(text, lines) ? 'heading' : 'paragraph';
}

const escapeMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

const tableHtml = (rows: readonly string[][]) =>
  `<table>${rows.map((cells) => `<tr>${cells.map((cell) => `<td>${escapeMarkup(cell)}</td>`).join('')}</tr>`).join('')}</table>`;

function readBlock(piece: string, blockIndex: number, sourcePath: string): DocumentBlock {
  const text = piece.trim();
  const lines = text.split('\n').filter(Boolean);
  const type = blockType(text, lines);
  const table = type === 'table' ? lines.map((line) => line.split('\t').map((cell) => cell.trim())) : undefined;
  const heading = isHeading(text, lines);
  const element = heading ? 'h2' : 'p';
  return {
    id: `block-${blockIndex + 1}`,
    type,
    blockIndex,
    ...(heading && { headingLevel: 1 }),
    text,
    plainText: collapseSpaces(text),
    html: table ? tableHtml(table) : `<${element}>${escapeMarkup(text).replaceAll('\n', '<br>')}</${element}>`,
    markdown: heading ? `## ${text}` : text,
    sourcePath,
    ...(table && { table }),
  };
}

/** Reads the pages of an imported document as headings, paragraphs, lists, tables and footnotes. */
export async function buildStructuredDocument(input: DocumentInput): Promise<StructuredDocument> {
  const { pages, ...source } = input;
  return {
    schemaVersion: 1,
    metadata: {},
    ...source,
    checksum: await sha256(pages.join('\n\f\n')),
    pages: pages.map((text, index) => {
      const path = `${source.sourcePath}#page=${index + 1}`;
      const blocks = text.split(/\n{2,}/).map((piece, at) => readBlock(piece, at, path));
      return { pageNumber: index + 1, text, blocks: blocks.filter((block) => block.text) };
    }),
  };
}
