import { Inflate } from 'fflate';
import type { Cancelable } from '../../platform';
import { decodeBytes, hasMark, joinBytes, uint16, uint32 } from './bytes';
import { readCfbStreams } from './compoundFile';
import { officeError, unpackingCounter } from './officeErrors';
import { inNaturalOrder, joinSections, withNotes } from './pages';

const FLAG = { compressed: 1, encrypted: 2, distribution: 4 };
const TAG = { paragraph: 66, text: 67, control: 71, list: 72, table: 77 };
const SIZE_FOLLOWS = 4095;
/** Far more than a book has; a section of zeros would be one for every four bytes. */
const MOST_RECORDS = 2_000_000;

const SHAPE_OR_TABLE = 11;
const NOTE = 17;
/** These have a control record of their own. They and the inline ones take eight code units. */
const EXTENDED_CONTROLS = new Set([1, 2, 3, 11, 12, 14, 15, 16, 17, 18, 21, 22, 23]);
const INLINE_CONTROLS = new Set([4, 5, 6, 7, 8, 9, 19, 20]);
const CONTROL_TEXTS: Readonly<Record<number, string>> = { 9: '\t', 10: '\n', 13: '\n', 24: '-', 30: ' ', 31: ' ' };

export interface HwpRecord {
  tag: number;
  level: number;
  payload: Uint8Array;
  children: HwpRecord[];
}

/** The records up to the first one that is cut short, each with those of deeper levels that follow it. */
export function parseHwpRecords(section: Uint8Array): HwpRecord[] {
  const top: HwpRecord[] = [];
  const open: HwpRecord[] = [];
  for (let at = 0, count = 0; at + 4 <= section.length; count++) {
    if (count > MOST_RECORDS) throw officeError('too-large');
    const header = uint32(section, at);
    const isLong = header >>> 20 === SIZE_FOLLOWS;
    const start = at + (isLong ? 8 : 4);
    at = start + (isLong ? uint32(section, at + 4) : header >>> 20);
    if (at > section.length) break;
    const record = {
      tag: header & 1023,
      level: (header >>> 10) & 1023,
      payload: section.subarray(start, at),
      children: [],
    };
    while ((open.at(-1)?.level ?? -1) >= record.level) open.pop();
    (open.at(-1)?.children ?? top).push(record);
    open.push(record);
  }
  return top;
}

/** The paragraphs among these records and below them that lie in no other one. */
const paragraphsIn = (records: readonly HwpRecord[]): HwpRecord[] =>
  records.flatMap((record) => (record.tag === TAG.paragraph ? record : paragraphsIn(record.children)));

const textsIn = (records: readonly HwpRecord[], notes: string[]): string[] =>
  paragraphsIn(records)
    .map((paragraph) => hwpParagraphText(paragraph, notes))
    .filter(Boolean);

export function hwpTableText({ children }: HwpRecord, notes: string[]): string {
  // A list before the table's own record is its caption.
  const tableAt = Math.max(
    0,
    children.findIndex(({ tag }) => tag === TAG.table),
  );
  const caption = textsIn(children.slice(0, tableAt), notes);
  const cells: { row: number; column: number; records: HwpRecord[] }[] = [];
  for (const record of children.slice(tableAt)) {
    if (record.tag === TAG.list)
      cells.push({ column: uint16(record.payload, 8), row: uint16(record.payload, 10), records: [] });
    cells.at(-1)?.records.push(record);
  }
  const rows = new Map<number, string[]>();
  for (const { row, records } of cells.sort((a, b) => a.row - b.row || a.column - b.column)) {
    const lines = textsIn(records, notes).map((text) => text.replace(/\n+/g, ' ').trim());
    if (!rows.has(row)) rows.set(row, []);
    rows.get(row)?.push(lines.filter(Boolean).join(' '));
  }
  return [...caption, [...rows.values()].map((row) => row.join('\t')).join('\n')].join('\n\n');
}

function controlText(unit: number, control: HwpRecord | undefined, notes: string[]): string {
  if (!control || (unit !== SHAPE_OR_TABLE && unit !== NOTE)) return '';
  // The id "tbl " is stored backwards.
  if (unit === SHAPE_OR_TABLE && hasMark(control.payload, ' lbt')) return `\n\n${hwpTableText(control, notes)}\n\n`;
  const text = textsIn(control.children, notes).join('\n');
  if (unit === SHAPE_OR_TABLE) return text;
  if (text) notes.push(text);
  return '';
}

/** The footnotes and endnotes that it meets go to `notes`. */
export function hwpParagraphText({ children }: HwpRecord, notes: string[]): string {
  const controls = children.filter(({ tag }) => tag === TAG.control).values();
  let text = '';
  for (const { payload } of children.filter(({ tag }) => tag === TAG.text)) {
    for (let at = 0; at + 2 <= payload.length; ) {
      const start = at;
      while (at + 2 <= payload.length && uint16(payload, at) >= 32) at += 2;
      text += decodeBytes(payload.subarray(start, at), 'utf-16le');
      if (at + 2 > payload.length) break;
      const unit = uint16(payload, at);
      const isExtended = EXTENDED_CONTROLS.has(unit);
      text += isExtended ? controlText(unit, controls.next().value, notes) : (CONTROL_TEXTS[unit] ?? '');
      at += isExtended || INLINE_CONTROLS.has(unit) ? 16 : 2;
    }
  }
  return text.replace(/ {2,}/g, ' ').replace(/^[ \n]+|(?<![ \n])[ \n]+$/g, '');
}

const PIECE = 4096;

/** A section that is cut short or damaged gives what came before. */
function inflateSection(packed: Uint8Array, count: (bytes: number) => void): Uint8Array {
  const pieces: Uint8Array[] = [];
  let unpacked = 0;
  const inflate = new Inflate((piece) => {
    pieces.push(piece);
    unpacked += piece.length;
  });
  for (let at = 0; at < packed.length; at += PIECE) {
    const before = unpacked;
    try {
      inflate.push(packed.subarray(at, at + PIECE));
    } catch (error) {
      if (unpacked === 0) throw error;
      break;
    }
    count(unpacked - before);
  }
  return joinBytes(pieces);
}

function sectionText(section: Uint8Array): string {
  const notes: string[] = [];
  const paragraphs = parseHwpRecords(section).filter(({ tag }) => tag === TAG.paragraph);
  return withNotes(textsIn(paragraphs, notes).join('\n\n'), notes, '\n').replace(/\n{3,}/g, '\n\n');
}

export async function extractHwpText(bytes: Uint8Array, options: Cancelable = {}): Promise<string> {
  const streams = readCfbStreams(bytes, 'HWP 5.x');
  const header = streams.read('FileHeader');
  if (!header || !hasMark(header, 'HWP Document File')) throw officeError('hwp-unsupported');
  const flags = uint32(header, 36);
  if (flags & FLAG.encrypted) throw officeError('hwp-password');
  if (flags & FLAG.distribution) throw officeError('hwp-distribution');
  const sections = inNaturalOrder(streams.paths.filter((path) => /^(?:bodytext\/)?section\d+$/.test(path)));
  if (!sections.length) throw officeError('hwp-no-section');
  const count = unpackingCounter();
  const read = (path: string) => {
    const stream = streams.read(path) ?? new Uint8Array();
    return sectionText(flags & FLAG.compressed ? inflateSection(stream, count) : stream);
  };
  const text = await joinSections(sections, read, options);
  if (!text) throw officeError('hwp-empty');
  return text;
}
