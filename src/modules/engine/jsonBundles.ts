import { isPlainObject, pickLocaleText, trimmedTextOf } from '../../platform';
import { buildBibleBundleFromRows } from '../../scripture';
import { resolveCanonicalBookName } from '../../scripture/references';
import { Account, isMostlyRead, type LeftOut } from './account';
import { parseJsonWithRepair } from './jsonRepair';
import { versesInJson } from './jsonVerses';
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
  recordsIn,
} from './payload';
import { importContentToText } from './sourceText';

const SOURCE = 'JSON Import';
const USER_IMPORT = 'User Import';

const membersOf = (value: object, ...leftOut: string[]): [string, unknown][] =>
  Object.entries(value).filter(([key]) => !leftOut.includes(key));

/** A document of our own form keeps what else it says of itself. */
function ownBundle(value: object): { bundle: object; verses: ParsedVerse[]; leftOut: LeftOut[] } | null {
  const verses = bundleHas(value, 'books') ? flattenBibleBundle(value).filter(({ text }) => text) : [];
  return verses.length ? { bundle: value, verses, leftOut: [] } : null;
}

export function bibleBundleFromJson(
  value: unknown,
  versionName: string,
): { bundle: object; verses: ParsedVerse[]; leftOut: LeftOut[] } | null {
  if (typeof value !== 'object' || !value) return null;
  const own = ownBundle(value);
  if (own) return own;
  const { verses, account } = versesInJson(value);
  const credit = isPlainObject(value) ? trimmedTextOf(value.copyright ?? value.translation) : '';
  // The members of any other document would pass for books that we don't know.
  const books = [...new Set(verses.map(({ book }) => book))];
  return books.some((book) => resolveCanonicalBookName(book).canonical)
    ? {
        bundle: buildBibleBundleFromRows(verses, versionName, SOURCE, credit || USER_IMPORT),
        verses,
        leftOut: account.leftOut,
      }
    : null;
}

interface JsonDictionary {
  bundle: object;
  entries: ParsedDictionaryEntry[];
  leftOut: LeftOut[];
}

const termOf = (item: Record<string, unknown>) =>
  trimmedTextOf(item.term ?? item.headword ?? item.title ?? item.word ?? item.name ?? item.topic);

/** Where a comment stands. A Bible names its verses so too, which is why only the user can call such a list a commentary. */
function passageOf({ reference, book, chapter, verse }: Record<string, unknown>): string {
  const isNamed = typeof book === 'string' && chapter;
  return trimmedTextOf(reference) || (isNamed ? `${book.trim()} ${chapter}${verse ? `:${verse}` : ''}` : '');
}

/** The list of a document that holds its entries: most of its items must be one. */
function listedEntries(value: object, headwordOf: typeof termOf): unknown[] | null {
  const lists = Array.isArray(value) ? [value] : Object.values(value).filter(Array.isArray);
  const [longest = []] = lists.sort((a, b) => b.length - a.length);
  const entries = recordsIn(longest).filter((item) => headwordOf(item) && entryBody(item));
  return isMostlyRead(entries.length, longest.length - entries.length) ? longest : null;
}

/** A record whose members are entries, and not settings or some other document, which only the user can tell of a short one. */
function memberEntries(value: object, isChosen: boolean): [string, unknown][] | null {
  if (Array.isArray(value)) return null;
  const members = membersOf(value, 'metadata', 'meta', 'version', 'versionName');
  const texts = members.filter(([, item]) => typeof item === 'string').length;
  const records = members.filter(([, item]) => isPlainObject(item) && entryBody(item)).length;
  return records * 10 >= members.length * 9 || (texts === members.length && (isChosen || texts >= LEAST_PLAIN_ENTRIES))
    ? members
    : null;
}
const LEAST_PLAIN_ENTRIES = 10;

/** `chosen`: the kind that the user says it is. */
export function dictionaryFromJson(value: unknown, versionName: string, chosen = ''): JsonDictionary | null {
  if (typeof value !== 'object' || !value) return null;
  if (isPlainObject(value) && isPlainObject(value.entries)) {
    const entries = dictionaryEntriesFromBundle(value);
    const isOwnForm = Object.values(value.entries).every((item) => isPlainObject(item) && 'body' in item);
    const bundle = isOwnForm ? value : { ...value, entries: dictionaryBundleOf(entries, versionName, SOURCE).entries };
    return entries.length ? { bundle, entries, leftOut: [] } : null;
  }
  const headwordOf: typeof termOf = (item) => termOf(item) || (chosen === 'commentary' ? passageOf(item) : '');
  const listed = listedEntries(value, headwordOf);
  const found = listed
    ? listed.map((item) => ({ headword: isPlainObject(item) ? headwordOf(item) : '', body: entryBody(item) }))
    : (memberEntries(value, Boolean(chosen)) ?? []).map(([headword, item]) => ({ headword, body: entryBody(item) }));
  const account = new Account();
  const entries = found.filter(({ headword, body }) => {
    if (!headword || !body) account.leaveOut('noText', headword || body);
    return headword && body;
  });
  return entries.length
    ? { bundle: dictionaryBundleOf(entries, versionName, SOURCE), entries, leftOut: account.leftOut }
    : null;
}

const readJson = ({ content, fileName = '', code }: ModuleParseRequest) => ({
  value: parseJsonWithRepair(importContentToText(content)),
  versionName: fileName.replace(/\.json$/i, '') || code,
});

const notKnown = () =>
  new Error(
    pickLocaleText(
      '이 JSON 파일의 구조를 알 수 없습니다. 성경은 book, chapter, verse, text가 있는 목록으로, 사전은 term과 definition이 있는 목록으로 저장해 주세요.',
      'The structure of this JSON file is unknown. Save a Bible as a list with book, chapter, verse and text, and a dictionary as a list with term and definition.',
    ),
  );

export async function parseJsonBible(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { value, versionName } = readJson(request);
  const bible = bibleBundleFromJson(value, versionName);
  if (!bible) throw notKnown();
  return { category: 'bible', ...bible };
}

export async function parseJsonDictionary(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { value, versionName } = readJson(request);
  const { category, lockCategory } = request;
  if (isPlainObject(value) && !value.entries && bundleHas(value, 'topics')) {
    const dictionaryEntries = dictionaryEntriesFromBundle(value);
    if (category !== 'dictionary') return { category: 'encyclopedia', bundle: value, dictionaryEntries };
    return { category, bundle: dictionaryBundleOf(dictionaryEntries, versionName, SOURCE), dictionaryEntries };
  }
  const dictionary = dictionaryFromJson(value, versionName, lockCategory ? category : '');
  if (!dictionary) throw notKnown();
  return {
    category,
    bundle: dictionary.bundle,
    dictionaryEntries: dictionary.entries,
    leftOut: dictionary.leftOut,
  };
}
