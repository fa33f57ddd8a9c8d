// Lists in Word 97-2003: a paragraph's properties lie in pages of 512 bytes beside the text, its styles and lists in the
// table stream.
import { decodeBytes, uint16, uint32 } from '../bytes';
import { ListCounter, type ListLevel } from '../listNumbers';

/** Places in the header, each of an offset and a size. */
const AT = { styles: 162, letterPages: 250, paragraphPages: 258, lists: 738, listUses: 746 };
const PAGE = 512;
const PROPERTY = { deleted: 0x0800, rowEnd: 0x2417, level: 0x260a, list: 0x460b, columns: 0xd608 };
/** By the first three bits of a property's code. */
const PROPERTY_SIZES = [1, 1, 2, 4, 2, 2, 0, 3];
const LEVELS = 9;

const FORMATS: Readonly<Record<number, string>> = {
  0: 'decimal',
  1: 'upperRoman',
  2: 'lowerRoman',
  3: 'upperLetter',
  4: 'lowerLetter',
  5: 'decimal',
  10: 'ideographDigital',
  11: 'japaneseCounting',
  18: 'decimalEnclosedCircle',
  22: 'decimalZero',
  23: 'bullet',
  24: 'ganada',
  25: 'chosung',
  30: 'ideographTraditional',
  33: 'taiwaneseCounting',
  37: 'chineseCounting',
  41: 'koreanDigital',
  42: 'koreanCounting',
  43: 'koreanDigital',
  44: 'koreanDigital',
  255: 'none',
};

interface Numbering {
  /** Counted from 1; 0 takes a paragraph out of the list of its style. */
  use?: number;
  level?: number;
  /** It only ends a row of a table. */
  endsRow?: boolean;
  /** Letters that a tracked change took out. */
  isDeleted?: boolean;
}

function numberingOf(properties: Uint8Array): Numbering {
  const found: Numbering = {};
  for (let at = 0; at + 3 <= properties.length; ) {
    const code = uint16(properties, at);
    if (code === PROPERTY.deleted) found.isDeleted = properties[at + 2] === 1;
    if (code === PROPERTY.rowEnd) found.endsRow = properties[at + 2] === 1;
    if (code === PROPERTY.level) found.level = properties[at + 2];
    if (code === PROPERTY.list) found.use = uint16(properties, at + 2);
    // The one for the columns of a table counts its bytes in two.
    if (code === PROPERTY.columns) at += 3 + uint16(properties, at + 2);
    else at += 2 + (PROPERTY_SIZES[code >>> 13] || 1 + (properties[at + 2] ?? 0));
  }
  return found;
}

interface Style extends Numbering {
  basedOn: number;
}

function readStyles(table: Uint8Array, start: number, size: number): Style[] {
  const styles: Style[] = [];
  const nameAt = uint16(table, start + 4);
  const end = Math.min(start + size, table.length);
  for (let at = start + 2 + uint16(table, start); at + 2 <= end; ) {
    const style = table.subarray(at + 2, at + 2 + uint16(table, at));
    at += 2 + style.length + (style.length % 2);
    const isOfParagraphs = (uint16(style, 2) & 15) === 1;
    const properties = nameAt + 4 + uint16(style, nameAt) * 2;
    styles.push({
      basedOn: uint16(style, 2) >>> 4,
      // The style's own number stands before its properties.
      ...(isOfParagraphs && numberingOf(style.subarray(properties + 4, properties + 2 + uint16(style, properties)))),
    });
  }
  return styles;
}

function readLevel(table: Uint8Array, at: number): { level: ListLevel; end: number } {
  const textAt = at + 28 + (table[at + 24] ?? 0) + (table[at + 25] ?? 0);
  const end = textAt + 2 + uint16(table, textAt) * 2;
  const written = decodeBytes(table.subarray(textAt + 2, end), 'utf-16le');
  const flags = table[at + 5] ?? 0;
  const level = {
    start: uint32(table, at),
    format: FORMATS[table[at + 4] ?? 0] ?? 'decimal',
    // The number of a level stands as the character of that code.
    text: [...written].map((sign) => (sign < '\t' ? `%${sign.charCodeAt(0) + 1}` : sign)).join(''),
    ...(flags & 8 && { restartsBelow: table[at + 26] }),
    isLegal: (flags & 4) !== 0,
  };
  return { level, end };
}

interface List {
  levels: ListLevel[];
  /** The style that belongs to each level. */
  styles: number[];
}

/** By their ids. */
function readLists(table: Uint8Array, start: number, size: number): Map<number, List> {
  const lists = new Map<number, List>();
  let at = start + size;
  for (let head = start + 2; head + 28 <= start + size && at < table.length; head += 28) {
    const isSimple = ((table[head + 26] ?? 0) & 1) !== 0;
    const levels = Array.from({ length: isSimple ? 1 : LEVELS }, () => {
      const { level, end } = readLevel(table, at);
      at = end;
      return level;
    });
    const styles = Array.from({ length: LEVELS }, (_, level) => uint16(table, head + 8 + level * 2));
    lists.set(uint32(table, head), { levels, styles });
  }
  return lists;
}

interface ListUse {
  list: number;
  starts: Map<number, number>;
  levels: Map<number, ListLevel>;
}

function readListUses(table: Uint8Array, start: number, size: number): ListUse[] {
  const count = size > 4 ? Math.min(uint32(table, start), Math.floor((size - 4) / 16)) : 0;
  let at = start + 4 + count * 16;
  return Array.from({ length: count }, (_, index) => {
    const head = start + 4 + index * 16;
    const use: ListUse = { list: uint32(table, head), starts: new Map(), levels: new Map() };
    at += 4;
    for (let changes = table[head + 12] ?? 0; changes > 0; changes--) {
      const flags = uint32(table, at + 4);
      if (flags & 16) use.starts.set(flags & 15, uint32(table, at));
      at += 8;
      if (!(flags & 32)) continue;
      const { level, end } = readLevel(table, at);
      use.levels.set(flags & 15, level);
      at = end;
    }
    return use;
  });
}

/** The last entry that begins at or before the place. */
function search(bytes: Uint8Array, from: number, count: number, place: number): number {
  let [low, high] = [0, count];
  while (low < high) {
    const middle = (low + high) >>> 1;
    if (uint32(bytes, from + middle * 4) <= place) low = middle + 1;
    else high = middle;
  }
  return low - 1;
}

/** Finds the page with the properties of a place of the body, and which of its entries they are. */
function entryFinder(body: Uint8Array, table: Uint8Array, pagesAt: number) {
  const start = uint32(body, pagesAt);
  const pages = Math.max(0, Math.floor((Math.min(uint32(body, pagesAt + 4), table.length) - 4) / 8));
  return (place: number) => {
    const found = search(table, start, pages, place);
    if (found < 0) return undefined;
    const page = (uint32(table, start + (pages + 1 + found) * 4) & 0x3fffff) * PAGE;
    const count = body[page + PAGE - 1] ?? 0;
    const index = search(body, page, count, place);
    return index < 0 ? undefined : { page, count, index };
  };
}

/** The properties of the paragraph whose text holds this place of the body. */
function paragraphProperties(body: Uint8Array, table: Uint8Array): (place: number) => Uint8Array | undefined {
  const entryAt = entryFinder(body, table, AT.paragraphPages);
  return (place) => {
    const { page = 0, count = 0, index = 0 } = entryAt(place) ?? {};
    const at = page + 2 * (body[page + (count + 1) * 4 + index * 13] ?? 0);
    if (!page || at === page) return undefined;
    const half = body[at] ?? 0;
    return half ? body.subarray(at + 1, at + half * 2) : body.subarray(at + 2, at + 2 + (body[at + 1] ?? 0) * 2);
  };
}

/** Tells where the run of letters at a place of the body ends, and whether a tracked change has deleted it. */
export function docRuns(body: Uint8Array, table: Uint8Array): (place: number) => { end: number; isDeleted: boolean } {
  const entryAt = entryFinder(body, table, AT.letterPages);
  return (place) => {
    const entry = entryAt(place);
    if (!entry) return { end: Infinity, isDeleted: false };
    const { page, count, index } = entry;
    const at = page + 2 * (body[page + (count + 1) * 4 + index] ?? 0);
    const { isDeleted = false } = at === page ? {} : numberingOf(body.subarray(at + 1, at + 1 + (body[at] ?? 0)));
    return { end: uint32(body, page + (index + 1) * 4), isDeleted };
  };
}

/** Whether what ends at a place of the body is a row of a table; an empty cell has the same sign. */
export function docRowEnds(body: Uint8Array, table: Uint8Array): (place: number) => boolean {
  const propertiesAt = paragraphProperties(body, table);
  return (place) => numberingOf(propertiesAt(place)?.subarray(2) ?? new Uint8Array()).endsRow === true;
}

/** Gives the number of the paragraph that ends at a place of the body; to be asked once for each, in their order. */
export function docListMarks(body: Uint8Array, table: Uint8Array): (place: number) => string {
  const part = (at: number) => [uint32(body, at), uint32(body, at + 4)] as const;
  const lists = readLists(table, ...part(AT.lists));
  if (!lists.size) return () => '';
  const uses = readListUses(table, ...part(AT.listUses));
  const styles = readStyles(table, ...part(AT.styles));
  const propertiesAt = paragraphProperties(body, table);
  const counter = new ListCounter();
  const begun = new Set<number>();

  function inherited(style: number): Numbering {
    const seen = new Set<number>();
    for (let at = style; styles[at] && !seen.has(at); at = styles[at]?.basedOn ?? -1) {
      seen.add(at);
      if (styles[at]?.use !== undefined) return styles[at] ?? {};
    }
    return {};
  }

  return (place) => {
    const properties = propertiesAt(place);
    if (!properties) return '';
    const style = uint16(properties, 0);
    const own = numberingOf(properties.subarray(2));
    const { use: index = 0, level: given } = own.use === undefined ? inherited(style) : own;
    const use = uses[index - 1];
    const list = use && lists.get(use.list);
    if (!list) return '';
    const ofStyle = own.use === undefined ? list.styles.indexOf(style) : -1;
    const level = own.level ?? (ofStyle >= 0 ? ofStyle : (given ?? 0));
    if (!begun.has(index)) for (const changed of use.starts.keys()) counter.restart(String(use.list), changed);
    begun.add(index);
    const levels = list.levels.map((level, at) => {
      const found = use.levels.get(at) ?? level;
      return { ...found, start: use.starts.get(at) ?? found.start };
    });
    return counter.next(String(use.list), levels, level);
  };
}
