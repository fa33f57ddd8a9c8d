import { bookNameFromNumber, canonicalBookName } from '../../scripture/references';

/** What the numbers of a file's books mean. */
export type BookNumbers = ReadonlyMap<number, string>;

/** What a table of the file may call its books. */
export type NumberedNames = readonly (readonly [number: number, name: string])[];

/** A file's own table of books is no longer than this. */
export const MOST_NUMBERED_BOOKS = 200;

function readNames(names: NumberedNames) {
  const known = new Map(
    names.flatMap(([number, name]): [number, string][] => {
      const book = /\p{L}/u.test(name) && canonicalBookName(name, false);
      return book ? [[number, book]] : [];
    }),
  );
  return { names, known, books: new Set(known.values()) };
}

/**
 * Some files count further books too, begin with Matthew or follow another order, and say so in a table of their books:
 * the one that names most of them, as another may list somebody's favourites. Null where their numbers are the usual
 * ones or the names tell nothing.
 */
export function ownBookNumbers(tables: readonly NumberedNames[]): BookNumbers | null {
  const [table] = tables
    .filter(({ length }) => length <= MOST_NUMBERED_BOOKS)
    .map(readNames)
    .sort((a, b) => b.books.size - a.books.size);
  if (!table) return null;
  const { names, known, books } = table;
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
