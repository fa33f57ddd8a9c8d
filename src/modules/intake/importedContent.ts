/*
 * Turns what a parser found into the content that gets stored. The category is settled first; then
 * verses or dictionary entries are cleaned and merged, read from the bundle if the parser gave no
 * usable rows, and a new bundle is built from them when the given one doesn't fit. The merges note
 * what they drop or join on an Account, whose list travels with the result. A locked category
 * without content ends in an error, an unlocked one in content without rows.
 */
import { cleanImportedBodyText, cleanVerseText, joinVerseRows } from '../../documents/cleanup';
import { CodedError, pickLocaleText } from '../../platform';
import { buildBibleBundleFromRows, hasStrongsTags, stripVerseMarkup } from '../../scripture';
import { isNewTestamentBook, normalizeBookValue } from '../../scripture/references';
import { Account, assertOneTranslation } from '../engine/account';
import { isImportModuleKind } from '../engine/kinds';
import {
  bundleHas,
  dictionaryBundleOf,
  dictionaryEntriesFromBundle,
  flattenBibleBundle,
  hasPayloadContent,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
  type ParsedVerse,
  sharedVerses,
} from '../engine/payload';

const USER_IMPORT = 'User Import';

/** @public */
export const hasImportableContent = (parsed: ParsedModulePayload): boolean => hasPayloadContent(parsed);

/**
 * Gives "1:1 창세기". The book must be normalized before, or "Gen" and "창" would count as two verses.
 */
const keyOf = ({ book, chapter, verse }: Omit<ParsedVerse, 'text'>) => `${chapter}:${verse} ${book}`;

/** Each verse once and clean, in the order in which they first come. The account names those that share a text or had several. */
export function mergeImportedVerseRows(rows: readonly ParsedVerse[], account = new Account()): ParsedVerse[] {
  const merged = new Map<string, ParsedVerse>();
  // Every text of a verse, kept apart because the joined result depends on the whole list. A, A, B
  // gives "A", again "A", then "A A B"; appending to the merged text would lose the second A.
  const texts = new Map<string, string[]>();
  const shared: ParsedVerse[] = [];
  for (const row of rows) {
    const [book, chapter, verse] = [normalizeBookValue(row.book), Number(row.chapter), Number(row.verse)];
    // A number without a letter is Greek or Hebrew by its book.
    const text = cleanVerseText(
      hasStrongsTags(row.text) ? stripVerseMarkup(row.text, isNewTestamentBook(book) ? 'nt' : 'ot') : row.text,
    );
    // A chapter or verse of 0, or one that isn't a number (NaN), is refused here as well. The
    // reason is noPlace when there is text to lose, else noText.
    if (!book || !chapter || !verse || !text) {
      account.leaveOut(text ? 'noPlace' : 'noText', `${row.book} ${row.chapter}:${row.verse} ${text}`);
      continue;
    }
    if (row.lastVerse) account.leaveOut('severalVerses', `${book} ${chapter}:${verse}-${row.lastVerse}`);
    const key = keyOf({ book, chapter, verse });
    const first = merged.get(key)?.text ?? '';
    const all = [...(texts.get(key) ?? []), text];
    texts.set(key, all);
    const whole = joinVerseRows(all);
    // An exact repeat leaves the joined text as it was and isn't noted; only a text that changes
    // it is.
    if (first && whole !== first) account.leaveOut('joined', `${book} ${chapter}:${verse} ${text}`);
    // Setting a key again keeps its first position in the Map, which is what holds the order of
    // the source.
    merged.set(key, { book, chapter, verse, text: whole });
    if (row.lastVerse) shared.push(...sharedVerses({ book, chapter, verse, lastVerse: row.lastVerse, text }));
  }
  // This waits until all rows are in, so that a verse with a row of its own keeps it, even if that
  // row comes after the range. Only gaps are filled, and the filled verses stand at the end.
  for (const verse of shared) {
    const key = keyOf(verse);
    if (!merged.has(key)) merged.set(key, verse);
  }
  return [...merged.values()];
}

/** Headwords that differ only in letter case become one entry, with an empty line between their bodies. */
export function mergeImportedDictionaryEntries(
  entries: readonly ParsedDictionaryEntry[],
  keepsMarkup = false,
  account = new Account(),
): ParsedDictionaryEntry[] {
  // The first entry gives the headword's spelling and the other fields; the Set drops equal
  // bodies. Bodies are compared after cleaning, so "<b>one</b>" and "one" are the same unless
  // markup is kept.
  const merged = new Map<string, { first: ParsedDictionaryEntry; bodies: Set<string> }>();
  for (const entry of entries) {
    const [headword, body] = [entry.headword.trim(), keepsMarkup ? entry.body : cleanImportedBodyText(entry.body)];
    if (!headword || !body) {
      account.leaveOut('noText', headword || body);
      continue;
    }
    const found = merged.get(headword.toLowerCase()) ?? { first: { ...entry, headword }, bodies: new Set() };
    found.bodies.add(body);
    merged.set(headword.toLowerCase(), found);
  }
  return [...merged.values()].map(({ first, bodies }) => ({ ...first, body: [...bodies].join('\n\n') }));
}

/**
 * Rows count before the bundle, and verses before all else, whatever category the parser named.
 * For topics the key alone is enough, even if it holds nothing.
 */
export function inferImportedCategory({ category, bundle, verses, dictionaryEntries }: ParsedModulePayload): string {
  if (verses?.length) return 'bible';
  if (dictionaryEntries?.length) return category;
  if (bundleHas(bundle, 'books')) return 'bible';
  if (bundleHas(bundle, 'entries')) return category === 'commentary' ? category : 'dictionary';
  return bundle && 'topics' in bundle ? 'dictionary' : category;
}

export function emptyImportContentMessage(category: string): string {
  if (category === 'bible')
    return pickLocaleText(
      '성경으로 변환할 구절을 찾을 수 없습니다. USFM, OSIS, "창세기 1:1 …" TXT, JSON books/chapters 등 성경 형식인지 확인해 주세요.',
      'No verses to convert to a Bible were found. Check that the file is a Bible format, such as USFM, OSIS, "Genesis 1:1 …" TXT, or JSON books/chapters.',
    );
  if (category === 'commentary')
    return pickLocaleText(
      '주석으로 변환할 항목을 찾을 수 없습니다. "용어: 설명" TXT 또는 주석 JSON/SQLite 형식인지 확인해 주세요.',
      'No entries to convert to a commentary were found. Check that the file is a "Term: definition" TXT or a commentary JSON/SQLite file.',
    );
  if (category === 'encyclopedia')
    return pickLocaleText(
      '백과/주제 자료로 변환할 항목을 찾을 수 없습니다. topics/주제 JSON 형식인지 확인해 주세요.',
      'No entries to convert to an encyclopedia or topical resource were found. Check that the file is a topics JSON file.',
    );
  return pickLocaleText(
    '사전으로 변환할 항목을 찾을 수 없습니다. "용어: 설명" TXT 또는 사전 JSON/SQLite 형식인지 확인해 주세요.',
    'No entries to convert to a dictionary were found. Check that the file is a "Term: definition" TXT or a dictionary JSON/SQLite file.',
  );
}

/** Throws when the content has nothing of its category. */
export function assertCategoryContent({ category, bundle, verses, dictionaryEntries }: ParsedModulePayload): void {
  // Topics count for each kind but a Bible. A category that isImportModuleKind doesn't know passes
  // without an error.
  const hasContent =
    category === 'bible'
      ? verses?.length || bundleHas(bundle, 'books')
      : dictionaryEntries?.length || bundleHas(bundle, 'entries') || bundleHas(bundle, 'topics');
  if (!hasContent && isImportModuleKind(category))
    throw new CodedError('NO_IMPORT_CONTENT', emptyImportContentMessage(category));
}

/**
 * What was requested matters only when the content looks like an encyclopedia: that stays one only
 * on request, and otherwise becomes a commentary or a dictionary. Verses stay a Bible even when a
 * dictionary was requested.
 */
function unlockedCategory(parsed: ParsedModulePayload, requested: string): string {
  const inferred = inferImportedCategory(parsed);
  if (inferred !== 'encyclopedia' || requested === 'encyclopedia') return inferred;
  return requested === 'commentary' ? requested : 'dictionary';
}

/** What a parser gave, as it is stored: one category, no doubles, clean texts and a bundle that fits. */
export function normalizeImportedModuleContent(
  parsed: ParsedModulePayload,
  requested: string,
  title: string,
  { lockCategory = false } = {},
): ParsedModulePayload {
  // The lock holds only for a known kind; with any other request the category is inferred as
  // usual.
  const isLocked = lockCategory && isImportModuleKind(requested);
  const category = isLocked ? requested : unlockedCategory(parsed, requested);
  const { bundle, leftOut } = parsed;
  const account = new Account();
  // The parser's own losses go in first, so the final list has them together with those of the
  // merges.
  account.add(leftOut);
  // This is what comes back if no verse or entry survives: the given bundle, and only the parser's
  // losses.
  let content: ParsedModulePayload = { category, bundle, leftOut };
  if (category === 'bible') {
    const given = mergeImportedVerseRows(parsed.verses ?? [], account);
    const verses = given.length ? given : mergeImportedVerseRows(flattenBibleBundle(bundle), account);
    assertOneTranslation(account, verses.length);
    // A bundle that has books is passed on as it came; the cleaning and merging above shape only
    // the list of verses.
    if (verses.length)
      content = {
        category,
        leftOut: account.leftOut,
        verses,
        bundle: bundleHas(bundle, 'books') ? bundle : buildBibleBundleFromRows(verses, title, USER_IMPORT),
      };
  } else {
    const given = mergeImportedDictionaryEntries(parsed.dictionaryEntries ?? [], parsed.keepsMarkup, account);
    const entries = given.length ? given : mergeImportedDictionaryEntries(dictionaryEntriesFromBundle(bundle));
    // An encyclopedia is searched by its topics.
    const fits = bundleHas(bundle, 'entries') || (category === 'encyclopedia' && bundleHas(bundle, 'topics'));
    if (entries.length)
      content = {
        category,
        leftOut: account.leftOut,
        keepsMarkup: parsed.keepsMarkup,
        dictionaryEntries: entries,
        bundle: fits ? bundle : dictionaryBundleOf(entries, title, USER_IMPORT),
      };
  }
  // The check is made on the result, not the input, so rows that were all dropped in cleaning
  // don't count as content.
  if (isLocked) assertCategoryContent(content);
  return content;
}
