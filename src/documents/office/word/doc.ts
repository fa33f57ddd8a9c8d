// Word 97-2003, published as MS-DOC: the text lies in pieces, which a table in a second stream puts in order.
// biome-ignore-all lint/suspicious/noControlCharactersInRegex: Word marks fields, cells and paragraphs with them
import { hasErrorCode } from '../../../platform';
import type { ReaderOptions } from '../asides';
import { decodeBytes, uint16, uint32 } from '../bytes';
import { officeError } from '../officeErrors';
import { asPartOfDamaged, tidyExtractedText, withNotes } from '../pages';
import { isEncryptedOfficeFile, readCfbStreams } from './compoundFile';
import { docListMarks, docRowEnds, docRuns } from './docLists';

/** Word 6.0 and the Word 95 of some languages also wrote identifiers of their own. */
const IDENTIFIERS = new Set([0xa5ec, 0xa5dc, 0xa697, 0xa698, 0xa699]);
const HEADER_SIZE = 430;
/** Word 6.0 and 95 have 101 to 105. */
const FIRST_VERSION = 106;
/** Where the header says how long each part of the text is, in their order. */
const LENGTHS_AT = {
  body: 76,
  footnotes: 80,
  headers: 84,
  macros: 88,
  comments: 92,
  endnotes: 96,
  boxes: 100,
  headerBoxes: 104,
};
const FLAG = { encrypted: 0x100, secondTable: 0x200 };
/** Ours: in the file, a row ends with the same sign as a cell. */
const ROW_END = '\x06';
const FIELD = { begin: '\x13', result: '\x14', end: '\x15' };

export interface DocPiece {
  start: number;
  end: number;
  offset: number;
  /** One byte a character, in Windows-1252. */
  compressed: boolean;
}

export function readDocPieceTable(table: Uint8Array, offset: number, size: number): DocPiece[] {
  const end = Math.min(offset + size, table.length);
  let at = offset;
  while (at + 3 <= end && table[at] === 1) {
    const skipped = uint16(table, at + 1);
    at += 3 + (skipped < 0x8000 ? skipped : 0);
  }
  if (at + 5 > end || table[at] !== 2) throw officeError('structure');
  const positions = at + 5;
  const length = Math.max(0, Math.floor((Math.min(uint32(table, at + 1), table.length - positions) - 4) / 12));
  return Array.from({ length }, (_, index) => {
    const place = uint32(table, positions + (length + 1) * 4 + index * 8 + 2);
    return {
      start: uint32(table, positions + index * 4),
      end: uint32(table, positions + index * 4 + 4),
      offset: place & 0x3fffffff,
      compressed: (place & 0x40000000) !== 0,
    };
  });
}

/** The first `characters` of all that the file holds: the main text, and behind it its notes, headers and boxes. */
export function readDocMainText(body: Uint8Array, pieces: readonly DocPiece[], characters: number): string {
  // Pieces of a hostile file may all be the same one; no text has more characters than its stream has bytes.
  let left = Math.min(characters, body.length);
  let text = '';
  for (const { start, end, offset, compressed } of pieces) {
    const count = Math.min(end - start, left);
    if (count <= 0) continue;
    left -= count;
    text += compressed
      ? decodeBytes(body.subarray(offset >> 1, (offset >> 1) + count), 'windows-1252')
      : decodeBytes(body.subarray(offset, offset + count * 2), 'utf-16le');
  }
  return text;
}

/** What a tracked change has deleted still lies in the file. Signs without a meaning take its place. */
function withoutDeleted(text: string, pieces: readonly DocPiece[], runAt: ReturnType<typeof docRuns>): string {
  let kept = '';
  for (const { start, end, offset, compressed } of pieces) {
    const [first, size] = compressed ? [offset >> 1, 1] : [offset, 2];
    const count = Math.min(end - start, text.length - kept.length);
    for (let at = 0; at < count; ) {
      const run = runAt(first + at * size);
      const next = Math.min(count, Math.max(at + 1, Math.ceil((run.end - first) / size)));
      kept += run.isDeleted ? '\0'.repeat(next - at) : text.slice(kept.length, kept.length + next - at);
      at = next;
    }
  }
  return kept;
}

/** Puts the number of each paragraph of a list before it, and marks the ends of rows. */
function withMarks(
  text: string,
  start: number,
  pieces: readonly DocPiece[],
  markOf: (place: number) => string,
  endsRow: (place: number) => boolean,
): string {
  let at = start;
  let inPiece = 0;
  return text.replace(/[^\r\x07]*[\r\x07]/g, (paragraph) => {
    at += paragraph.length;
    while ((pieces[inPiece]?.end ?? at) < at) inPiece++;
    const piece = pieces[inPiece];
    if (!piece) return paragraph;
    const before = at - 1 - piece.start;
    const place = piece.compressed ? (piece.offset >> 1) + before : piece.offset + before * 2;
    if (paragraph === '\x07' && endsRow(place)) return ROW_END;
    const mark = markOf(place);
    return mark ? `${mark} ${paragraph}` : paragraph;
  });
}

/** Word keeps a word with a smaller one above it as a formula without a result: "EQ \\o(\\s\\up 9(above),word)". */
const RUBY =
  /\x13 ?EQ [^\x13-\x15\r]*?\\o(?:\\a[a-z])? ?\(\\s\\up ?\d+ ?\(([^\x13-\x15\r]*?)\)[,;]([^\x13-\x15\r]*)\)\s*\x14?\x15/gi;

/** The places of the fields that get neither a result nor an end. */
function strayFieldBegins(pieces: readonly string[]): Set<number> {
  const open: { at: number; hasResult: boolean }[] = [];
  for (const [at, piece] of pieces.entries()) {
    const top = open.at(-1);
    if (piece === FIELD.begin) open.push({ at, hasResult: false });
    else if (piece === FIELD.end) open.pop();
    else if (piece === FIELD.result && top) top.hasResult = true;
  }
  return new Set(open.filter(({ hasResult }) => !hasResult).map(({ at }) => at));
}

/** A field's instruction goes and its result stays. One that never ends costs the rest of its paragraph only. */
export function stripDocFieldCodes(text: string): string {
  const pieces = text.split(/([\x13-\x15\r])/);
  const strays = strayFieldBegins(pieces);
  const inInstruction: boolean[] = [];
  let instructions = 0;
  let inStray = false;
  let kept = '';
  for (const [at, piece] of pieces.entries()) {
    inStray = strays.has(at) || (inStray && piece !== '\r');
    if (inStray) continue;
    if (piece === FIELD.begin) {
      inInstruction.push(true);
      instructions++;
    } else if (piece === FIELD.result || piece === FIELD.end) {
      const top = inInstruction.pop();
      if (top) instructions--;
      if (piece === FIELD.result && top !== undefined) inInstruction.push(false);
    } else if (instructions === 0) kept += piece;
  }
  return kept;
}

export const normalizeDocText = (text: string): string =>
  tidyExtractedText(
    text
      .replace(/[\x01\x02\x05\x08]/g, '')
      .replaceAll('\r\x07', '\x07')
      .replaceAll(text.includes(ROW_END) ? ROW_END : '\x07\x07', '\t\n')
      .replaceAll('\x07', '\t')
      .replace(/[\r\f]/g, '\n\n')
      .replaceAll('\v', '\n')
      .replaceAll('\x1E', '-')
      .replaceAll('\xA0', ' ')
      .replace(/[\x00-\x08\x0E-\x1F]/g, ''),
  );

/** More of them would only be in a hostile file. */
const MOST_BOXES = 1000;

interface DocBox {
  /** Among the texts of all boxes. */
  start: number;
  end: number;
  /** In the main text. */
  anchor: number;
}

/** The text boxes in the order of their anchors; what has none comes last. */
function docBoxes(body: Uint8Array, table: Uint8Array): DocBox[] {
  const countAt = (at: number, size: number) =>
    Math.max(0, Math.min(MOST_BOXES, Math.floor((uint32(body, at) - 4) / (size + 4))));
  const [shapesAt, shapes] = [uint32(body, 474), countAt(478, 26)];
  const [boxesAt, boxes] = [uint32(body, 602), countAt(606, 22)];
  const anchors = new Map<number, number>();
  for (let index = 0; index < shapes; index++)
    anchors.set(uint32(table, shapesAt + (shapes + 1) * 4 + index * 26), uint32(table, shapesAt + index * 4));
  const found: DocBox[] = [];
  let start = 0;
  for (let index = 0; index < boxes; index++) {
    const end = Math.max(start, uint32(table, boxesAt + (index + 1) * 4));
    const shape = uint32(table, boxesAt + (boxes + 1) * 4 + index * 22 + 14);
    found.push({ start, end, anchor: anchors.get(shape) ?? Infinity });
    start = end;
  }
  return [...found, { start, end: Infinity, anchor: Infinity }].sort((a, b) => (a.anchor < b.anchor ? -1 : 1));
}

export function extractDocText(bytes: Uint8Array, { onAside }: ReaderOptions = {}): string {
  const streams = readCfbStreams(bytes, 'Word(DOC)');
  if (isEncryptedOfficeFile(streams)) throw officeError('encrypted');
  const body = streams.read('WordDocument');
  if (!body || body.length < HEADER_SIZE) throw officeError('structure');
  if (!IDENTIFIERS.has(uint16(body, 0))) throw officeError('structure');
  if (uint16(body, 2) < FIRST_VERSION) throw officeError('legacy-word6');
  const flags = uint16(body, 10);
  if (flags & FLAG.encrypted) throw officeError('encrypted');
  const table = streams.read(flags & FLAG.secondTable ? '1Table' : '0Table');
  if (!table) throw officeError('structure');
  const pieces = readDocPieceTable(table, uint32(body, 418), uint32(body, 422));
  const whole = withoutDeleted(readDocMainText(body, pieces, Infinity), pieces, docRuns(body, table));
  const [markOf, endsRow] = [docListMarks(body, table), docRowEnds(body, table)];
  const placeOf = (part: keyof typeof LENGTHS_AT) => {
    const lengths = Object.values(LENGTHS_AT).filter((at) => at < LENGTHS_AT[part]);
    const start = lengths.reduce((sum, at) => sum + uint32(body, at), 0);
    return { start, end: start + uint32(body, LENGTHS_AT[part]) };
  };
  const rawOf = (start: number, end: number) =>
    withMarks(whole.slice(start, end), start, pieces, markOf, endsRow).replace(RUBY, '$2($1)');
  const textOf = (part: keyof typeof LENGTHS_AT): string => {
    const { start, end } = placeOf(part);
    return normalizeDocText(stripDocFieldCodes(rawOf(start, end)));
  };
  const [{ end: bodyEnd }, boxes] = [placeOf('body'), placeOf('boxes')];
  let raw = '';
  let from = 0;
  // Each box stands below the paragraph that it belongs to.
  for (const { start, end, anchor } of docBoxes(body, table)) {
    const next = anchor < bodyEnd && from < bodyEnd ? whole.indexOf('\r', Math.max(from - 1, anchor)) + 1 : 0;
    const to = next ? Math.min(next, bodyEnd) : bodyEnd;
    raw += rawOf(from, to) + rawOf(boxes.start + start, Math.min(boxes.start + end, boxes.end));
    from = to;
  }
  const main = normalizeDocText(stripDocFieldCodes(raw));
  const text = withNotes(main, [textOf('footnotes'), textOf('endnotes')].filter(Boolean), '\n\n');
  if (!text) throw officeError('empty');
  for (const part of ['headers', 'headerBoxes', 'comments'] as const)
    onAside?.(part === 'comments' ? part : 'margins', textOf(part));
  return text;
}

const READABLE_RUN = /[\t\n\r -~가-힣\u3000-\u318F]{8,}/g;
const STREAM_NAME = /^(?:Root Entry|WordDocument|(?:Document)?SummaryInformation|CompObj)$/i;
/** Names of fonts and styles are shorter. */
const isProse = (run: string) => run.length >= 40 || (run.match(/[가-힣]/g)?.length ?? 0) >= 10;

/** What reads as UTF-16 text in a file whose structure is lost. */
export function salvageDocText(bytes: Uint8Array): string {
  const runs = [0, 1]
    .flatMap((start) => decodeBytes(bytes.subarray(start), 'utf-16le').match(READABLE_RUN) ?? [])
    .map((run) => run.trim())
    .filter((run) => run.length >= 8 && !STREAM_NAME.test(run));
  const text = runs.join('\n\n');
  if (!runs.some(isProse) || text.replace(/\s/g, '').length < 20) throw officeError('doc-unreadable');
  return text;
}

export function extractDocTextWithFallback(bytes: Uint8Array, options?: ReaderOptions): string {
  try {
    return extractDocText(bytes, options);
  } catch (error) {
    if (hasErrorCode(error, 'encrypted', 'legacy-word6', 'empty')) throw error;
    return asPartOfDamaged(salvageDocText(bytes));
  }
}
