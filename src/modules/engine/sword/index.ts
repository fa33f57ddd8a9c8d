// SWORD modules: Bibles, commentaries and dictionaries, plain and compressed. The builder of our own Bibles reads them too, so this needs neither page nor Node.
import { Unzlib } from 'fflate';
import { BIBLE_BOOK_CODES, BIBLE_BOOK_VERSE_COUNTS, KOREAN_BOOKS, OT_BOOK_COUNT } from '../../../scripture/references';

/** Chapters whose length differs from the app's, by the name of a module's own division. */
const DIVISIONS = new Map<string, Record<string, number>>([
  ['KJV', { '2CO.13': 14, '3JN.1': 14 }],
  ['NRSV', { '2CO.13': 14, '3JN.1': 15, 'REV.12': 18 }],
]);
/** Several times the largest Bible with all its markup. */
const MOST_UNPACKED_BYTES = 2 ** 28;
const PACKED_PIECE = 2 ** 14;

interface SwordPlace {
  /** From 0; before it stand the introductions of the module and of the testament. */
  bookIndex: number;
  /** 0 for what is said of the whole book. */
  chapter: number;
  /** 0 for what is said of the whole chapter. */
  verse: number;
}

/** What stands in each slot of a testament. */
function placesOfSlots(testament: string, division: Record<string, number>): SwordPlace[] {
  const introduction = { bookIndex: -1, chapter: 0, verse: 0 };
  const places: SwordPlace[] = [introduction, introduction];
  for (const [bookIndex, book] of KOREAN_BOOKS.entries()) {
    if (testament !== (bookIndex < OT_BOOK_COUNT ? 'ot' : 'nt')) continue;
    places.push({ bookIndex, chapter: 0, verse: 0 });
    for (const [index, count] of (BIBLE_BOOK_VERSE_COUNTS.get(book) ?? []).entries()) {
      const chapter = index + 1;
      places.push({ bookIndex, chapter, verse: 0 });
      const last = division[`${BIBLE_BOOK_CODES[bookIndex]}.${chapter}`] ?? count;
      for (let verse = 1; verse <= last; verse++) places.push({ bookIndex, chapter, verse });
    }
  }
  return places;
}

const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.length);

const [UTF8, LATIN] = [new TextDecoder('utf-8', { fatal: true }), new TextDecoder('windows-1252')];

/** Many modules are in UTF-8 without saying so. */
function textOf(bytes?: Uint8Array): string {
  try {
    return UTF8.decode(bytes);
  } catch {
    return LATIN.decode(bytes);
  }
}

const NOTHING = new Uint8Array();

/** A missing piece must not pass for a verse without words. */
function pieceOf(texts: Uint8Array | undefined, start: number, length: number): Uint8Array {
  const piece = (texts ?? NOTHING).subarray(start, start + length);
  if (piece.length < length) throw new Error('its texts are cut off');
  return piece;
}

function joined(pieces: readonly Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(pieces.reduce((size, { length }) => size + length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole;
}

/** `.bzs` has 12 bytes a block of `.bzz`: offset, packed size, unpacked size. The last can't be trusted; dictionaries lack it. */
function unpackBlocks(index: DataView, packed: Uint8Array, size = 12): Uint8Array[] {
  let unpacked = 0;
  return Array.from({ length: Math.floor(index.byteLength / size) }, (_, number) => {
    const start = index.getUint32(number * size, true);
    const block = pieceOf(packed, start, index.getUint32(number * size + 4, true));
    const pieces: Uint8Array[] = [];
    const stream = new Unzlib((piece) => {
      unpacked += piece.length;
      if (unpacked > MOST_UNPACKED_BYTES) throw new Error('the text of this SWORD module is too large');
      pieces.push(piece);
    });
    for (let at = 0; at < block.length; at += PACKED_PIECE)
      stream.push(block.subarray(at, at + PACKED_PIECE), at + PACKED_PIECE >= block.length);
    return joined(pieces);
  });
}

type Files = ReadonlyMap<string, Uint8Array>;

const fileThatEndsWith = (files: Files, ...endings: string[]) =>
  [...files].find(([name]) => endings.some((ending) => `/${name}`.toLowerCase().endsWith(ending)))?.[1];

/** Gives the text of a slot. */
type SlotReader = (slot: number) => Uint8Array;

/** `ot.vss` has 6 bytes a slot of `ot`: offset and size. Drivers that end in 4 have wide sizes. */
function rawSlots(files: Files, testament: string, isWide: boolean): { count: number; read: SlotReader } | null {
  const [index, texts] = [fileThatEndsWith(files, `/${testament}.vss`), fileThatEndsWith(files, `/${testament}`)];
  if (!index?.length) return null;
  const [slots, size] = [viewOf(index), isWide ? 8 : 6];
  return {
    count: index.length / size,
    read(slot) {
      const start = slots.getUint32(slot * size, true);
      const length = isWide ? slots.getUint32(slot * size + 4, true) : slots.getUint16(slot * size + 4, true);
      return pieceOf(texts, start, length);
    },
  };
}

/**
 * `.bzv` has 10 bytes a slot: block, offset in the block (32 bits each), size (16 bits). A block holds a book, a chapter
 * or a verse, which the first letter tells.
 */
function packedSlots(files: Files, testament: string, isWide: boolean): { count: number; read: SlotReader } | null {
  const fileOf = (ending: string) =>
    fileThatEndsWith(files, ...['b', 'c', 'v'].map((block) => `/${testament}.${block}${ending}`));
  const [slotBytes, blockIndex = NOTHING, packedBlocks = NOTHING] = [fileOf('zv'), fileOf('zs'), fileOf('zz')];
  if (!slotBytes?.length) return null;
  const [slots, size] = [viewOf(slotBytes), isWide ? 12 : 10];
  const blocks = unpackBlocks(viewOf(blockIndex), packedBlocks);
  return {
    count: slotBytes.length / size,
    read(slot) {
      const start = slots.getUint32(slot * size + 4, true);
      const length = isWide ? slots.getUint32(slot * size + 8, true) : slots.getUint16(slot * size + 8, true);
      return pieceOf(blocks[slots.getUint32(slot * size, true)], start, length);
    },
  };
}

/** Yields every slot of a Bible or commentary, with its markup; those of the apocrypha are of a book past the last. */
export function* swordSlots(files: Files): Generator<SwordPlace & { markup: string }> {
  const description = new TextDecoder().decode(fileThatEndsWith(files, '.conf'));
  const versification = description.match(/^Versification=(\S+)/m)?.[1] ?? 'KJV';
  // With an A the same division has the apocrypha after Malachi.
  const division = DIVISIONS.get(versification.replace(/A$/, ''));
  const [, driver, wide] = /^ModDrv=(zText|zCom|RawText|RawCom)(4?)\s*$/im.exec(description) ?? [];
  if (!driver) throw new Error('this kind of SWORD module is not supported');
  if (!division) throw new Error(`its division of chapters, ${versification}, is not supported`);
  for (const testament of ['ot', 'nt']) {
    const places = placesOfSlots(testament, division);
    const slotsOf = (isWide: boolean) => (/^z/i.test(driver) ? packedSlots : rawSlots)(files, testament, isWide);
    const narrow = slotsOf(false);
    // Some modules name the wide driver and have narrow slots.
    const slots = wide && narrow?.count !== places.length ? slotsOf(true) : narrow;
    if (!slots) continue;
    const hasApocrypha = testament === 'ot' && versification.endsWith('A') && slots.count > places.length;
    if (places.length !== slots.count && !hasApocrypha)
      throw new Error(`the ${testament} index does not fit the verse division`);
    for (let slot = 0; slot < slots.count; slot++) {
      const place = slot < places.length ? places[slot] : { bookIndex: KOREAN_BOOKS.length, chapter: 1, verse: 1 };
      if (place) yield { ...place, markup: textOf(slots.read(slot)) };
    }
  }
}

/** The verses of a Bible alone. */
export function* swordVerseSlots(files: Files): Generator<SwordPlace & { markup: string }> {
  if (!/^ModDrv=(zText|RawText)4?\s*$/im.test(new TextDecoder().decode(fileThatEndsWith(files, '.conf'))))
    throw new Error('this kind of SWORD module is not supported');
  for (const slot of swordSlots(files)) if (slot.verse && slot.bookIndex < KOREAN_BOOKS.length) yield slot;
}

/** A compressed dictionary keeps its texts in blocks: their number, then offset and size of each. */
function packedEntryReader(files: Files) {
  const [index, packed] = [fileThatEndsWith(files, '.zdx'), fileThatEndsWith(files, '.zdt')];
  if (!index || !packed) return null;
  const blocks = unpackBlocks(viewOf(index), packed, 8);
  return (place: DataView): string => {
    const block = blocks[place.getUint32(0, true)];
    if (!block?.length) return '';
    const [view, at] = [viewOf(block), 4 + place.getUint32(4, true) * 8];
    const start = view.getUint32(at, true);
    return textOf(pieceOf(block, start, view.getUint32(at + 4, true))).replace(/\0+$/, '');
  };
}

/** The entries of a dictionary (drivers RawLD, RawLD4 and zLD); those that only point to another have its text. */
export function swordEntries(files: Files): { headword: string; markup: string }[] {
  const description = new TextDecoder().decode(fileThatEndsWith(files, '.conf'));
  const driver = /^ModDrv=(zLD|RawLD4?)\s*$/im.exec(description)?.[1]?.toLowerCase();
  const [index, data] = [fileThatEndsWith(files, '.idx'), fileThatEndsWith(files, '.dat')];
  if (!driver || !index || !data) throw new Error('this kind of SWORD module is not supported');
  const packedText = driver === 'zld' ? packedEntryReader(files) : null;
  const [slots, size] = [viewOf(index), driver === 'rawld' ? 6 : 8];
  const entries: { headword: string; markup: string }[] = [];
  for (let at = 0; at + size <= index.length; at += size) {
    const start = slots.getUint32(at, true);
    const length = size === 6 ? slots.getUint16(at + 4, true) : slots.getUint32(at + 4, true);
    const entry = pieceOf(data, start, length);
    const end = entry.indexOf(0x0a);
    if (end < 0) continue;
    const headword = textOf(entry.subarray(0, end))
      .replace(/[\r\\]+$/, '')
      .trim();
    const rest = entry.subarray(end + 1);
    entries.push({ headword, markup: packedText && rest.length >= 8 ? packedText(viewOf(rest)) : textOf(rest) });
  }
  // Several entries may have one name; only a link needs to choose.
  const texts = new Map(entries.map(({ headword, markup }) => [headword, markup]));
  return entries.map(({ headword, markup }) => {
    const target = /^@LINK\s+(.+?)\s*$/.exec(markup)?.[1];
    return { headword, markup: (target && texts.get(target)) ?? markup };
  });
}

const NOTES_AND_HEADINGS =
  /<note\b[^>]*>.*?<\/note>|<title\b[^>]*>.*?<\/title>|<l [^>]*type="x-center"\/>.*?<l [^>]*type="x-center"\/>/gs;

const TAGS_IN_TEXT = /(?<=[\p{Script=Latin},;:])(?:<[^>]*>)+(?=\p{Script=Latin})/gu;

/** Some modules lack the blank beside words that the translators added: "know</w><transChange>this". */
const besideAddedWord = (tags: string): string =>
  tags.includes('transChange') ? tags.replace(/^(?:<\/[^>]*>)*/, '$& ') : tags;

/** A verse in OSIS or GBF markup without footnotes and headings, and with blanks for its line breaks. */
export const withoutSwordAsides = (markup: string): string =>
  markup
    .replace(NOTES_AND_HEADINGS, ' ')
    .replace(/<(lb|l|lg|p|div|CM)\b[^>]*>/g, ' ')
    .replace(TAGS_IN_TEXT, besideAddedWord);
