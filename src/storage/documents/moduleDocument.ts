import { fieldsOf, parseJsonLoose } from '../../platform';

/** Part of the document that a module's importer stored. Its fields go by several names, so nothing is taken for granted. */
export type DocumentFields = Readonly<Record<string, unknown>>;

export const parseDocument = (json: string | undefined): DocumentFields => fieldsOf(parseJsonLoose(json));

/** The items of a list under "0", "1" and so on, or those of a record under their own keys. */
export const itemsOf = (value: unknown): [string, DocumentFields][] =>
  Object.entries(Array.isArray(value) ? value : fieldsOf(value)).map(([key, item]) => [key, fieldsOf(item)]);

export const firstField = (fields: DocumentFields, names: readonly string[]): unknown =>
  names.map((name) => fields[name]).find((value) => value != null);

export const textField = (fields: DocumentFields, ...names: string[]): string =>
  String(firstField(fields, names) ?? '').trim();

export const termOf = (key: string, fields: DocumentFields): string =>
  textField(fields, 'term', 'headword', 'title') || key;

export const verseLabel = (book: string, chapter: number, verse: number) => `${book} ${chapter}:${verse}`;
