/** Reads the document that a module's importer stored. Its fields go by several names, so nothing is taken for granted. */
export type DocumentFields = Readonly<Record<string, unknown>>;

const isRecord = (value: unknown): value is DocumentFields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export function parseDocument(json: string | undefined): DocumentFields {
  try {
    const document: unknown = JSON.parse(json ?? '');
    return isRecord(document) ? document : {};
  } catch {
    return {};
  }
}

export const recordOf = (value: unknown): DocumentFields => (isRecord(value) ? value : {});

/** The items of a list under "0", "1" and so on, or those of a record under their own keys. */
export const itemsOf = (value: unknown): [string, DocumentFields][] =>
  Object.entries(Array.isArray(value) || isRecord(value) ? value : {}).map(([key, item]) => [key, recordOf(item)]);

export const firstField = (fields: DocumentFields, names: readonly string[]): unknown => {
  const name = names.find((each) => fields[each] != null);
  return name === undefined ? undefined : fields[name];
};

export const textField = (fields: DocumentFields, ...names: string[]): string =>
  String(firstField(fields, names) ?? '').trim();

export const termOf = (key: string, fields: DocumentFields): string =>
  textField(fields, 'term', 'headword', 'title') || key;

export const verseLabel = (book: string, chapter: number, verse: number) => `${book} ${chapter}:${verse}`;
