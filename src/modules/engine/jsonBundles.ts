import { isPlainObject, trimmedTextOf } from '../../platform';
import { buildBibleBundleFromRows } from '../../scripture';
import { KOREAN_BOOKS, normalizeBookValue, parseCompactVerseRef } from '../../scripture/references';
import { parseJsonWithRepair } from './jsonRepair';
import {
  bundleHas,
  dictionaryBundleOf,
  dictionaryEntriesFromBundle,
  entryBody,
  flattenBibleBundle,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
  type ParsedVerse,
  pushImportVerse,
  recordsIn,
} from './payload';
import { importContentToText } from './sourceText';

const SOURCE = 'JSON Import';
const USER_IMPORT = 'User Import';

type Books = Record<string, unknown>;
/** One way in which programs write a Bible; null when the value isn't written so. */
type BibleShape = (value: object, versionName: string) => object | null;

const membersOf = (value: object, ...leftOut: string[]): [string, unknown][] =>
  Object.entries(value).filter(([key]) => !leftOut.includes(key));

const bundleOf = (books: Books, versionName: string, copyright = USER_IMPORT) =>
  Object.keys(books).length ? { versionName, source: SOURCE, copyright, books } : null;
const bundleOfRows = (rows: readonly ParsedVerse[], versionName: string) =>
  rows.length ? buildBibleBundleFromRows(rows, versionName, SOURCE) : null;

const ownBundle: BibleShape = (value) => (bundleHas(value, 'books') ? value : null);

/** { books: [{ name, chapters: [{ chapter, verses: [{ verse, text }] }] }] } */
const listedBooks: BibleShape = (value, versionName) => {
  if (!isPlainObject(value)) return null;
  const books = new Map<string, unknown[]>();
  for (const { name, chapters } of recordsIn(value.books)) {
    const book = normalizeBookValue(trimmedTextOf(name));
    if (book) books.set(book, [...(books.get(book) ?? []), ...recordsIn(chapters)]);
  }
  return bundleOf(Object.fromEntries(books), versionName, trimmedTextOf(value.translation) || USER_IMPORT);
};

/** { "창1:1": "…" } */
const flatVerseKeys: BibleShape = (value, versionName) => {
  const texts = membersOf(value, 'metadata', 'version', 'translation', 'books').filter(
    ([, text]) => typeof text === 'string',
  );
  const rows: ParsedVerse[] = [];
  for (const [key, text] of texts) {
    const place = parseCompactVerseRef(key);
    if (place) pushImportVerse(rows, { ...place, text: trimmedTextOf(text) });
  }
  return rows.length * 2 >= texts.length ? bundleOfRows(rows, versionName) : null;
};

/** The items of a list from 1, or the members of a record by their numbers. */
function numbered(value: unknown): [number, unknown][] {
  if (Array.isArray(value)) return value.map((item, index) => [index + 1, item]);
  return isPlainObject(value) ? Object.entries(value).map(([key, item]) => [Number.parseInt(key, 10), item]) : [];
}

/** { Genesis: { 1: { 1: "…" } } } or { Genesis: [["…"]] } */
const nestedBooks: BibleShape = (value, versionName) => {
  const rows: ParsedVerse[] = [];
  // The places in a list are no names of books.
  for (const [book, chapters] of Array.isArray(value) ? [] : membersOf(value, 'books', 'metadata', 'translation'))
    for (const [chapter, verses] of numbered(chapters))
      for (const [verse, text] of numbered(verses))
        pushImportVerse(rows, { book, chapter, verse, text: trimmedTextOf(text) });
  return bundleOfRows(rows, versionName);
};

/** [{ chapters: [["…"]] }], Genesis first. */
const orderedBooks: BibleShape = (value, versionName) => {
  if (!Array.isArray(value)) return null;
  const chaptersOf = (chapters: unknown) =>
    numbered(chapters).map(([chapter, verses]) => ({
      chapter,
      verses: numbered(verses).map(([verse, text]) => ({
        verse,
        text: trimmedTextOf(text).replace(/[{}]/g, '').trim(),
      })),
    }));
  const books = KOREAN_BOOKS.map((name, index) => [name, chaptersOf(value[index]?.chapters)] as const);
  return bundleOf(Object.fromEntries(books.filter(([, chapters]) => chapters.length)), versionName);
};

export function bibleBundleFromJson(
  value: unknown,
  versionName: string,
): { bundle: object; verses: ParsedVerse[] } | null {
  if (typeof value !== 'object' || !value) return null;
  for (const shape of [ownBundle, listedBooks, flatVerseKeys, nestedBooks, orderedBooks]) {
    const bundle = shape(value, versionName);
    if (bundle) return { bundle, verses: flattenBibleBundle(bundle) };
  }
  return null;
}

export function dictionaryFromJson(
  value: unknown,
  versionName: string,
): { bundle: object; entries: ParsedDictionaryEntry[] } | null {
  if (!isPlainObject(value)) return null;
  if (isPlainObject(value.entries)) {
    const entries = dictionaryEntriesFromBundle(value);
    const isOwnForm = Object.values(value.entries).every((item) => isPlainObject(item) && 'body' in item);
    const bundle = isOwnForm ? value : { ...value, entries: dictionaryBundleOf(entries, versionName, SOURCE).entries };
    return entries.length ? { bundle, entries } : null;
  }
  const found = Array.isArray(value.entries)
    ? recordsIn(value.entries).map((item) => ({
        headword: trimmedTextOf(item.term ?? item.headword ?? item.title),
        body: entryBody(item),
      }))
    : membersOf(value, 'metadata', 'version').map(([headword, item]) => ({
        headword,
        body: entryBody(item),
      }));
  const entries = found.filter(({ headword, body }) => headword && body);
  return entries.length ? { bundle: dictionaryBundleOf(entries, versionName, SOURCE), entries } : null;
}

const readJson = ({ content, fileName = '', code }: ModuleParseRequest) => ({
  value: parseJsonWithRepair(importContentToText(content)),
  versionName: fileName.replace(/\.json$/i, '') || code,
});

export async function parseJsonBible(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { value, versionName } = readJson(request);
  const bible = bibleBundleFromJson(value, versionName);
  if (!bible) throw new Error('Invalid Bible JSON bundle');
  return { category: 'bible', ...bible };
}

export async function parseJsonDictionary(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { value, versionName } = readJson(request);
  const { category } = request;
  if (isPlainObject(value) && !value.entries && bundleHas(value, 'topics')) {
    const dictionaryEntries = dictionaryEntriesFromBundle(value);
    if (category !== 'dictionary') return { category: 'encyclopedia', bundle: value, dictionaryEntries };
    return { category, bundle: dictionaryBundleOf(dictionaryEntries, versionName, SOURCE), dictionaryEntries };
  }
  const dictionary = dictionaryFromJson(value, versionName);
  if (!dictionary) throw new Error('Invalid dictionary JSON bundle');
  return { category, bundle: dictionary.bundle, dictionaryEntries: dictionary.entries };
}
