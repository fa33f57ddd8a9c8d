// @vitest-environment node
import { deflateSync } from 'node:zlib';
import { strToU8, zipSync } from 'fflate';
import { describe, expect, it, test } from 'vitest';
import { type Book, NEW_TESTAMENT, OLD_TESTAMENT } from './books';
import { plainText, swordVerses } from './sword';

/** A module whose every verse holds its own reference, in one block a testament. */
function moduleOfReferences(description: string, longer: Record<string, number> = {}): Uint8Array {
  const testament = (name: string, books: readonly Book[]) => {
    const slots = ['', ''];
    for (const book of books) {
      slots.push('');
      for (const [index, count] of book.verses.entries()) {
        slots.push('');
        const chapter = `${book.osis}.${index + 1}`;
        for (let verse = 1; verse <= (longer[chapter] ?? count); verse++) slots.push(`${chapter}.${verse}`);
      }
    }
    const index = Buffer.alloc(slots.length * 10);
    let at = 0;
    slots.forEach((text, slot) => {
      index.writeUInt32LE(at, slot * 10 + 4);
      index.writeUInt16LE(text.length, slot * 10 + 8);
      at += text.length;
    });
    const block = deflateSync(slots.join(''));
    const blockIndex = Buffer.alloc(12);
    blockIndex.writeUInt32LE(block.length, 4);
    return { [`texts/${name}.bzv`]: index, [`texts/${name}.bzs`]: blockIndex, [`texts/${name}.bzz`]: block };
  };
  return zipSync({
    'mods.d/test.conf': strToU8(description),
    ...testament('ot', OLD_TESTAMENT),
    ...testament('nt', NEW_TESTAMENT),
  });
}

describe('a SWORD text module', () => {
  it.each([
    ['the King James division', 'ModDrv=zText\n', {}, 31_102],
    ['a division with longer chapters', 'ModDrv=zText\nVersification=NRSV\n', { '3John.1': 15, 'Rev.12': 18 }, 31_104],
  ])('gives every verse its own text in %s', (_, description, longer, count) => {
    const verses = [...swordVerses(moduleOfReferences(description, longer))];
    expect(verses).toHaveLength(count);
    const misplaced = verses.filter(
      ({ book, chapter, verse, markup }) => markup !== `${book.osis}.${chapter}.${verse}`,
    );
    expect(misplaced).toEqual([]);
  });

  it.each([
    ['an unknown division', 'ModDrv=zText\nVersification=Synodal\n', 'not supported'],
    ['another kind of module', 'ModDrv=zCom\n', 'not supported'],
    ['an index for another division', 'ModDrv=zText\nVersification=NRSV\n', 'does not fit'],
  ])('is refused with %s instead of being misread', (_, description, message) => {
    expect(() => [...swordVerses(moduleOfReferences(description))]).toThrow(message);
  });
});

test.each([
  [
    '<w lemma="strong:G3779">For</w> God<note n="1">Gr. <i>the</i> God</note> so&amp;so<lb/>loved',
    'For God so&so loved',
  ],
  ['<title type="psalm">A Psalm</title>The <divineName>Lord</divineName> &lt;is&gt;', 'The Lord <is>'],
  ['Ye <w>know</w><transChange type="added"><w>this</w></transChange>, L<hi>ORD</hi>', 'Ye know this, LORD'],
  ['<FI>And<Fi> he said,<CM>Go', 'And he said, Go'],
])('reads the plain text of %s', (markup, text) => expect(plainText(markup)).toBe(text));
