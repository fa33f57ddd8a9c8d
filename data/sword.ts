import { unzipSync } from 'fflate';
import { swordVerseSlots, withoutSwordAsides } from '../src/modules/engine/sword';
import { BOOKS } from './books';
import { withoutTags } from './markup';
import type { VersePlace } from './verses';

/** Yields every verse slot of a zipped SWORD text module, with its markup. */
export function* swordVerses(archive: Uint8Array): Generator<VersePlace & { markup: string }> {
  for (const { bookIndex, ...verse } of swordVerseSlots(new Map(Object.entries(unzipSync(archive))))) {
    const book = BOOKS[bookIndex];
    if (book) yield { book, ...verse };
  }
}

/** The plain text of a verse in OSIS or GBF markup, without footnotes and headings. */
export const plainText = (markup: string): string => withoutTags(withoutSwordAsides(markup));
