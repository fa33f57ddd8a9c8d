import {
  type BookVerseRow,
  buildDictionaryBundle,
  type DictionaryBundle,
  mergeDuplicateVerseRows,
} from '../../documents/cleanup';
import { isPlainObject, normalizeLookupKey, pickLocaleText, trimmedTextOf } from '../../platform';
import { resolveCanonicalBookName, sharedVerseNote, versesInChapter } from '../../scripture/references';
import type { DictionaryRow } from '../../storage';
import type { LeftOut } from './account';
import { memberCalled } from './columnNames';
import type { ImportContent, ImportFormat } from './formats';
import type { ImportModuleKind } from './kinds';
import { writeRowsInBatches } from './progress';

/** The version of every module that came from a file of the user. */
export const IMPORT_MODULE_VERSION = 'import';

/** Its book is the canonical name where the parser knew it, else what the file gave. */
export interface ParsedVerse extends BookVerseRow {
  /** Where the file has one text for several verses. It is kept under the first; `sharedVerses` gives the others. */
  lastVerse?: number;
}

export interface ParsedDictionaryEntry {
  headword: string;
  body: string;
  scriptureRefs?: string[];
  strongRefs?: string[];
}

/** What every parser gives. */
export interface ParsedModulePayload {
  /** An import kind; documents say "general_book". */
  category: string;
  /** The module as one document, with `books`, `entries` or `topics`. It may be a file's own, unchecked. */
  bundle?: object;
  verses?: ParsedVerse[];
  dictionaryEntries?: ParsedDictionaryEntry[];
  /** What the file holds and the payload doesn't. */
  leftOut?: LeftOut[];
  /** The texts of a Strong's dictionary stay as written: a colour marks the gloss. */
  keepsMarkup?: boolean;
}

export interface ModuleParseRequest {
  code: string;
  category: string;
  content: ImportContent;
  fileName?: string;
  /** Tried first. */
  format?: ImportFormat;
  /** These and no others, in this order. */
  onlyFormats?: readonly ImportFormat[];
  structureHints?: readonly string[];
  /** Only the chosen kind may come out. */
  lockCategory?: boolean;
  /** What the file's name says, for a text without names of books. */
  defaultBook?: string | null;
  defaultChapter?: number | null;
}

type BundlePart = 'books' | 'entries' | 'topics';

/** That member of a bundle; empty when it is no record. */
export function bundlePart(bundle: unknown, part: BundlePart): Record<string, unknown> {
  const value = isPlainObject(bundle) ? bundle[part] : null;
  return isPlainObject(value) ? value : {};
}
export const bundleHas = (bundle: unknown, part: BundlePart): boolean =>
  Object.keys(bundlePart(bundle, part)).length > 0;

/** The records in a list from a file. */
export const recordsIn = (list: unknown): Record<string, unknown>[] =>
  Array.isArray(list) ? list.filter(isPlainObject) : [];

/** Every verse, in the bundle's order and under its names for the books. */
export const flattenBibleBundle = (bundle: unknown): ParsedVerse[] =>
  Object.entries(bundlePart(bundle, 'books')).flatMap(([book, chapters]) =>
    recordsIn(chapters).flatMap(({ chapter, verses }) =>
      recordsIn(verses).map(({ verse, text }) => ({
        book,
        chapter: Number(trimmedTextOf(chapter)),
        verse: Number(trimmedTextOf(verse)),
        text: trimmedTextOf(text),
      })),
    ),
  );

/** The others of the verses that have one text. Each tells a reader who looks it up where its words are. */
export function sharedVerses({ book, chapter, verse: first, lastVerse = first }: ParsedVerse): ParsedVerse[] {
  const last = Math.min(lastVerse, versesInChapter(book, chapter));
  const text = sharedVerseNote(first, last);
  return Array.from({ length: Math.max(0, last - first) }, (_, at) => ({ book, chapter, verse: first + at + 1, text }));
}

const textsIn = (list: unknown) => (Array.isArray(list) ? list.map(trimmedTextOf).filter(Boolean) : undefined);

/** The text of an entry, under any of the names that programs give it, or by itself. */
export function entryBody(item: unknown): string {
  if (isPlainObject(item)) {
    const { definition_blocks: blocks } = item;
    const body = item.body ?? item.definition ?? item.text ?? item.definition_text ?? memberCalled(item, 'meaning');
    return Array.isArray(blocks) ? blocks.map(trimmedTextOf).join('\n\n').trim() : trimmedTextOf(body);
  }
  return typeof item === 'string' ? item.trim() : '';
}

/** The entries of a dictionary bundle, else the topics of a topical one. */
export function dictionaryEntriesFromBundle(bundle: unknown): ParsedDictionaryEntry[] {
  const items = Object.entries(bundlePart(bundle, bundleHas(bundle, 'entries') ? 'entries' : 'topics'));
  return items.flatMap(([key, item]) => {
    const { term, topic, headword: called, title, scriptureRefs, strongRefs } = isPlainObject(item) ? item : {};
    const headword = trimmedTextOf(term ?? topic ?? called ?? title ?? key);
    const body = entryBody(item);
    return headword && body
      ? { headword, body, scriptureRefs: textsIn(scriptureRefs), strongRefs: textsIn(strongRefs) }
      : [];
  });
}

export const dictionaryBundleOf = (
  entries: readonly ParsedDictionaryEntry[],
  versionName: string,
  source: string,
): DictionaryBundle =>
  buildDictionaryBundle(
    entries.map((entry) => ({
      ...entry,
      scriptureRefs: entry.scriptureRefs ?? [],
      strongRefs: entry.strongRefs ?? [],
    })),
    versionName,
    { source },
  );

const listAsJson = (list?: readonly string[]) => (list?.length ? JSON.stringify(list) : null);

export const dictionaryRowOf = ({
  headword,
  body,
  scriptureRefs,
  strongRefs,
}: ParsedDictionaryEntry): DictionaryRow => ({
  headword,
  normalized_headword: normalizeLookupKey(headword),
  body,
  scripture_refs_json: listAsJson(scriptureRefs),
  strong_refs_json: listAsJson(strongRefs),
});

/** Adds a verse that has a place and a text; tells whether it did. */
export function pushImportVerse(rows: ParsedVerse[], { text, ...place }: ParsedVerse): boolean {
  const { book, chapter, verse } = place;
  return Boolean(book && chapter && verse && text.trim() && rows.push({ ...place, text: text.trim() }));
}

/** What a payload really holds; null when that is nothing. */
export function payloadKind({
  category,
  bundle,
  verses,
  dictionaryEntries,
}: ParsedModulePayload): ImportModuleKind | null {
  if (verses?.length || bundleHas(bundle, 'books')) return 'bible';
  if (bundleHas(bundle, 'topics')) return 'encyclopedia';
  if (!dictionaryEntries?.length && !bundleHas(bundle, 'entries')) return null;
  return category === 'commentary' || category === 'encyclopedia' ? category : 'dictionary';
}

export const hasPayloadContent = (payload: ParsedModulePayload): boolean => payloadKind(payload) !== null;

export const categoryMismatchMessage = (): string =>
  pickLocaleText(
    '고른 종류와 파일의 내용이 다릅니다. ‘종류’를 다시 고른 뒤 가져와 주세요.',
    'The file holds another kind of resource than you chose. Choose another “Category” and import again.',
  );

export interface DroppedVerseCounts {
  unrecognizedBook: number;
  emptyText: number;
  invalidReference: number;
}

export interface ValidatedVerses {
  rows: ParsedVerse[];
  droppedVerses: DroppedVerseCounts;
  droppedVerseCount: number;
}

export const isVersePlace = (number: number): boolean => Number.isInteger(number) && number >= 1;

/** The verses that can be stored, clean and each once, and what was left out. */
export async function validateParsedVerses({
  verses = [],
}: Pick<ParsedModulePayload, 'verses'>): Promise<ValidatedVerses> {
  const droppedVerses = { unrecognizedBook: 0, emptyText: 0, invalidReference: 0 };
  const names = new Map(
    [...new Set(verses.map(({ book }) => book))].map((book) => [book, resolveCanonicalBookName(book).canonical]),
  );
  const kept: ParsedVerse[] = [];
  await writeRowsInBatches(verses, (batch) => {
    for (const verse of batch) {
      const book = names.get(verse.book);
      if (!book) droppedVerses.unrecognizedBook++;
      else if (!verse.text.trim()) droppedVerses.emptyText++;
      else if (!isVersePlace(verse.chapter) || !isVersePlace(verse.verse)) droppedVerses.invalidReference++;
      else kept.push({ ...verse, book });
    }
  });
  return { rows: mergeDuplicateVerseRows(kept), droppedVerses, droppedVerseCount: verses.length - kept.length };
}

/** What the rule of a plain form is told of a text. */
export interface PlainRequest {
  /** The kind that the user chose. */
  chosen: string | null;
  /** What the file's name says of its kind. */
  likely: string;
  fileName: string;
  /** What the file's name says of its book. */
  book: string;
}
export type PlainReading = Omit<ParsedModulePayload, 'bundle' | 'keepsMarkup'>;
