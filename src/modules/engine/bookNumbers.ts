import { bookNameFromNumber, canonicalBookName } from '../../scripture/references';

/** What the numbers of a file's books mean. */
export type BookNumbers = ReadonlyMap<number, string>;

/** A file's own table of books is no longer than this. */
export const MOST_BOOKS = 200;

/**
 * Some files count further books too, begin with Matthew or follow another order, and say so in a table of their books.
 * Null where their numbers are the usual ones or the names tell nothing.
 */
export function ownBookNumbers(names: readonly (readonly [number: number, name: string])[]): BookNumbers | null {
  const known = new Map(
    names.flatMap(([number, name]): [number, string][] => {
      const book = /\p{L}/u.test(name) && canonicalBookName(name, false);
      return book ? [[number, book]] : [];
    }),
  );
  const books = new Set(known.values());
  const isUsual = [...known].every(([number, book]) => book === bookNameFromNumber(number));
  // A name that stands for two books may mean either.
  if (isUsual || books.size < known.size || known.size * 2 <= names.length) return null;
  return new Map(
    names.map(([number, name]) => {
      const usual = bookNameFromNumber(number);
      return [number, known.get(number) ?? (usual && !books.has(usual) ? usual : name)];
    }),
  );
}
