import { inflateSync } from 'node:zlib';
import { unzipSync } from 'fflate';
import { type Book, NEW_TESTAMENT, OLD_TESTAMENT } from './books';
import { withoutTags } from './markup';
import type { VersePlace } from './verses';

/** Chapters that are longer than in the King James division, by the name of a module's own division. */
const LONGER_CHAPTERS: Record<string, Record<string, number>> = {
  KJV: {},
  NRSV: { '3John.1': 15, 'Rev.12': 18 },
};

/**
 * Yields every verse slot of a zipped SWORD text module with blocks (driver zText), with its markup.
 * `.bzv` has 10 bytes a slot: block, offset in the block (32 bits each), size (16 bits).
 */
export function* swordVerses(archive: Uint8Array): Generator<VersePlace & { markup: string }> {
  const files = Object.entries(unzipSync(archive));
  const fileThatEndsWith = (ending: string) => {
    const bytes = files.find(([name]) => name.endsWith(ending))?.[1];
    return bytes && Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length);
  };
  const description = fileThatEndsWith('.conf')?.toString('utf8') ?? '';
  const longer = LONGER_CHAPTERS[description.match(/^Versification=(\S+)/m)?.[1] ?? 'KJV'];
  if (!longer || !/^ModDrv=zText\s*$/m.test(description)) throw new Error('this kind of SWORD module is not supported');
  const testaments: [string, readonly Book[]][] = [
    ['ot', OLD_TESTAMENT],
    ['nt', NEW_TESTAMENT],
  ];
  for (const [testament, books] of testaments) {
    const slots = fileThatEndsWith(`/${testament}.bzv`);
    const blockIndex = fileThatEndsWith(`/${testament}.bzs`);
    const packedBlocks = fileThatEndsWith(`/${testament}.bzz`);
    if (!slots || !blockIndex || !packedBlocks) continue;
    const places = placesOfSlots(books, longer);
    if (places.length * 10 !== slots.length) throw new Error(`the ${testament} index does not fit the verse division`);
    const blocks = unpackBlocks(blockIndex, packedBlocks);
    for (const [slot, place] of places.entries()) {
      if (!place) continue;
      const block = blocks[slots.readUInt32LE(slot * 10)];
      const start = slots.readUInt32LE(slot * 10 + 4);
      const size = slots.readUInt16LE(slot * 10 + 8);
      yield { ...place, markup: (size && block?.toString('utf8', start, start + size)) || '' };
    }
  }
}

/** What stands in each slot of a testament: a verse, or null for an introduction. */
function placesOfSlots(books: readonly Book[], longer: Record<string, number>): (VersePlace | null)[] {
  const places: (VersePlace | null)[] = [null, null]; // of the module and of the testament
  for (const book of books) {
    places.push(null);
    for (const [index, count] of book.verses.entries()) {
      places.push(null);
      const chapter = index + 1;
      const last = longer[`${book.osis}.${chapter}`] ?? count;
      for (let verse = 1; verse <= last; verse++) places.push({ book, chapter, verse });
    }
  }
  return places;
}

/** `.bzs` has 12 bytes a block of `.bzz`: offset, packed size, unpacked size. */
function unpackBlocks(index: Buffer, packed: Buffer): Buffer[] {
  const blocks: Buffer[] = [];
  for (let at = 0; at < index.length; at += 12) {
    const start = index.readUInt32LE(at);
    const size = index.readUInt32LE(at + 4);
    blocks.push(size ? inflateSync(packed.subarray(start, start + size)) : Buffer.alloc(0));
  }
  return blocks;
}

const NOTES_AND_HEADINGS =
  /<note\b[^>]*>.*?<\/note>|<title\b[^>]*>.*?<\/title>|<l [^>]*type="x-center"\/>.*?<l [^>]*type="x-center"\/>/gs;

/** The plain text of a verse in OSIS or GBF markup, without footnotes and headings. */
export const plainText = (markup: string): string =>
  withoutTags(markup.replace(NOTES_AND_HEADINGS, ' ').replace(/<(lb|l|lg|p|div|CM)\b[^>]*>/g, ' '));
