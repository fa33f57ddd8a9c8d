/*
 * Answers Strong's numbers from dictionaries that the user has added, and prepares such
 * dictionaries for use. A lookup goes from the active link of its kind to the module's entry;
 * English falls back to entries kept in the app's metadata. Apart from lookups, a .dct file can be
 * sampled to tell Korean from English, and the kind is then kept as a tag in the resource's notes.
 */
import {
  readActiveStrongsDictionaryLink,
  STRONGS_DICTIONARY_TAG_PREFIX,
  type StrongsDictionaryKind,
} from '../../modules';
import { containsHangul, isPlainObject, parseJsonLoose, pickLocaleText, runOnce } from '../../platform';
import {
  moduleDbGetDictionaryEntry,
  openSqlite,
  sqliteGetAppMeta,
  sqliteGetResourceByCode,
  sqliteUpsertResource,
} from '../../storage';
import { extractModuleGloss, stripEntryHtml } from './entryText';
import { resolveEntryLanguage } from './originalWord';
import { parseStrongNumber, shortStrongNumber } from './strongsNumber';

/** A module's entry on a Strong's number, with as many zeros as it writes. */
export function readStrongsEntry(code: string, strong: string) {
  const short = shortStrongNumber(strong);
  // For G26 this gives G26, G26, G026, G0026 and G00026: padStart never shortens, so the repeat
  // does no more than ask for the same headword twice.
  const spellings = [1, 2, 3, 4, 5].map((digits) => short[0] + short.slice(1).padStart(digits, '0'));
  return moduleDbGetDictionaryEntry(code, spellings);
}

/** The entry of the Strong's dictionary that the user has linked; null without one, also on any failure. */
export async function lookupLinkedStrongsModule(strong: string, kind: StrongsDictionaryKind) {
  try {
    const link = await readActiveStrongsDictionaryLink(kind);
    const hit = link && (await readStrongsEntry(link.code, strong));
    // Without a link or an entry, the empty value of hit is passed on as it is.
    return hit && { headword: hit.headword, body: hit.snippet };
  } catch {
    return null;
  }
}

/** The fields are those of a Korean entry, and hold English. */
export interface EnglishStrongsEntry {
  glossKo?: string;
  definitionKo?: string;
  lang?: string | null;
}

/**
 * A failed read, malformed JSON or a missing entries object all end as an empty record, so callers
 * simply find no entry.
 */
const storedEnglishEntries = runOnce(async () => {
  const stored = parseJsonLoose(await sqliteGetAppMeta('strongs_dct_en:v1').catch(() => null));
  return (isPlainObject(stored) && isPlainObject(stored.entries) ? stored.entries : {}) as Record<
    string,
    EnglishStrongsEntry
  >;
});

export async function lookupEnglishStrongsEntry(text: string): Promise<EnglishStrongsEntry | null> {
  const strong = parseStrongNumber(text);
  if (!strong) return null;
  const body = (await lookupLinkedStrongsModule(strong, 'english'))?.body;
  // An entry with an empty body counts as no entry, and the stored ones are asked under the parsed
  // number.
  if (!body) return (await storedEnglishEntries())[strong] ?? null;
  return { glossKo: extractModuleGloss(body), definitionKo: stripEntryHtml(body), lang: resolveEntryLanguage(strong) };
}

/** Null for anything but a Strong's dictionary in the .dct format. @public */
export async function detectStrongsDctKind(file: File, bytes?: Uint8Array): Promise<StrongsDictionaryKind | null> {
  if (!/\.dct$/i.test(file.name)) return null;
  try {
    // A caller that has already read the file can pass its bytes and spare a second read.
    const db = await openSqlite(bytes ?? new Uint8Array(await file.arrayBuffer()), { untrusted: true });
    try {
      // Three texts are enough to judge the language. A database without this table or these
      // columns throws here, and the outer catch turns that into null.
      const rows = db.all<{ text: unknown }>(
        'SELECT scode, dtext AS text FROM Lexicon WHERE dtext IS NOT NULL LIMIT 3',
      );
      // The file name is part of the sample, so "strongs_korean.dct" counts as Korean even if no
      // row has Hangul.
      const sample = [file.name, ...rows.map(({ text }) => text)].join(' ');
      return /hebgrkko|korean/i.test(sample) || containsHangul(sample) ? 'korean' : 'english';
    } finally {
      // Runs before the outer catch, so the database is closed also when the query fails.
      db.close();
    }
  } catch {
    return null;
  }
}

/** @public */
export async function tagStrongsDictionaryResource(code: string, kind: StrongsDictionaryKind): Promise<void> {
  const resource = await sqliteGetResourceByCode(code);
  if (!resource)
    throw new Error(
      pickLocaleText(
        '스트롱 사전 모듈 등록 정보를 찾을 수 없습니다.',
        "Could not find the Strong's dictionary module registration.",
      ),
    );
  // Notes are a list separated by semicolons. Dropping an earlier kind before adding the new one
  // keeps a single tag, and the user's other notes survive.
  const others = (resource.notes ?? '')
    .split(';')
    .map((note) => note.trim())
    .filter((note) => note && !note.startsWith(STRONGS_DICTIONARY_TAG_PREFIX));
  await sqliteUpsertResource({ ...resource, notes: [...others, STRONGS_DICTIONARY_TAG_PREFIX + kind].join('; ') });
}
