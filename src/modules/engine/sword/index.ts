// Compressed SWORD Bibles (driver zText). The builder of our own Bibles reads them too, so this needs neither page nor Node.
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
  /** From 0. */
  bookIndex: number;
  chapter: number;
  verse: number;
}

/** What stands in each slot of a testament: a verse, or null for an introduction. */
function placesOfSlots(testament: string, division: Record<string, number>): (SwordPlace | null)[] {
  const places: (SwordPlace | null)[] = [null, null]; // of the module and of the testament
  for (const [bookIndex, book] of KOREAN_BOOKS.entries()) {
    if (testament !== (bookIndex < OT_BOOK_COUNT ? 'ot' : 'nt')) continue;
    places.push(null);
    for (const [index, count] of (BIBLE_BOOK_VERSE_COUNTS.get(book) ?? []).entries()) {
      places.push(null);
      const chapter = index + 1;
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

function joined(pieces: readonly Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(pieces.reduce((size, { length }) => size + length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole;
}

/** `.bzs` has 12 bytes a block of `.bzz`: offset, packed size, unpacked size. The last can't be trusted. */
function unpackBlocks(index: DataView, packed: Uint8Array): Uint8Array[] {
  let unpacked = 0;
  return Array.from({ length: Math.floor(index.byteLength / 12) }, (_, number) => {
    const start = index.getUint32(number * 12, true);
    const block = packed.subarray(start, start + index.getUint32(number * 12 + 4, true));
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

/**
 * Yields every verse slot of a module's files, with its markup.
 * `.bzv` has 10 bytes a slot: block, offset in the block (32 bits each), size (16 bits).
 */
export function* zTextVerses(files: ReadonlyMap<string, Uint8Array>): Generator<SwordPlace & { markup: string }> {
  const fileThatEndsWith = (ending: string) =>
    [...files].find(([name]) => `/${name}`.toLowerCase().endsWith(ending))?.[1];
  const description = new TextDecoder().decode(fileThatEndsWith('.conf'));
  const division = DIVISIONS.get(description.match(/^Versification=(\S+)/m)?.[1] ?? 'KJV');
  if (!division || !/^ModDrv=zText\s*$/im.test(description))
    throw new Error('this kind of SWORD module is not supported');
  for (const testament of ['ot', 'nt']) {
    const [slotBytes, blockIndex, packedBlocks] = ['bzv', 'bzs', 'bzz'].map((ending) =>
      fileThatEndsWith(`/${testament}.${ending}`),
    );
    if (!slotBytes?.length || !blockIndex || !packedBlocks) continue;
    const places = placesOfSlots(testament, division);
    if (places.length * 10 !== slotBytes.length)
      throw new Error(`the ${testament} index does not fit the verse division`);
    const slots = viewOf(slotBytes);
    const blocks = unpackBlocks(viewOf(blockIndex), packedBlocks);
    for (const [slot, place] of places.entries()) {
      if (!place) continue;
      const start = slots.getUint32(slot * 10 + 4, true);
      const bytes = blocks[slots.getUint32(slot * 10, true)]?.subarray(
        start,
        start + slots.getUint16(slot * 10 + 8, true),
      );
      yield { ...place, markup: textOf(bytes) };
    }
  }
}

const NOTES_AND_HEADINGS =
  /<note\b[^>]*>.*?<\/note>|<title\b[^>]*>.*?<\/title>|<l [^>]*type="x-center"\/>.*?<l [^>]*type="x-center"\/>/gs;

/** A verse in OSIS or GBF markup without footnotes and headings, and with blanks for its line breaks. */
export const withoutSwordAsides = (markup: string): string =>
  markup.replace(NOTES_AND_HEADINGS, ' ').replace(/<(lb|l|lg|p|div|CM)\b[^>]*>/g, ' ');
