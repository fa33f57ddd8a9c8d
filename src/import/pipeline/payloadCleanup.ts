import { type BibleValidation, validateBibleBundleStructure } from '../../modules';
import { Account, flattenBibleBundle, type ParsedModulePayload, type ParsedVerse } from '../../modules/engine';
import { pickLocaleText } from '../../platform';
import { buildBibleBundleFromRows } from '../../scripture';
import { resolveCanonicalBookName } from '../../scripture/references';

export interface BiblePayloadCleanup {
  output: ParsedModulePayload & { verses: ParsedVerse[] };
  /** Notes for the user. */
  repairs: string[];
  validation: BibleValidation;
  stats: {
    inputVerses: number;
    indexedVerses: number;
    droppedVerses: number;
    bookRenames: number;
    unrecognizedBooks: string[];
  };
}

const SHOWN = { corrections: 12, unknownBooks: 6 };
const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;

/** The list comes before the bundle, which may be the file's own, with all its markup. */
export const collectPayloadVerseRows = ({ verses, bundle }: ParsedModulePayload): ParsedVerse[] =>
  (verses?.length ? verses : flattenBibleBundle(bundle)).filter(({ text }) => text.trim());

export function countConflictingDuplicateVerses(verses: readonly ParsedVerse[]): number {
  const first = new Map<string, string>();
  const words = (text: string) => text.trim().split(/\s+/).join(' ');
  return verses.filter((verse) => {
    const earlier = first.get(placeOf(verse));
    if (earlier === undefined) first.set(placeOf(verse), verse.text);
    return earlier !== undefined && words(earlier) !== words(verse.text);
  }).length;
}

export function keepLongestDuplicateVerse(rows: readonly ParsedVerse[]): ParsedVerse[] {
  const kept = new Map<string, ParsedVerse>();
  for (const row of rows)
    if (row.text.length > (kept.get(placeOf(row))?.text.length ?? -1)) kept.set(placeOf(row), row);
  return [...kept.values()];
}

function notesOn(conflicts: number, corrections: string[], unknown: string[]): string[] {
  const [fixed, more, names] = [
    corrections.length,
    corrections.length - SHOWN.corrections,
    unknown.slice(0, SHOWN.unknownBooks).join(', '),
  ];
  return [
    conflicts > 0 &&
      pickLocaleText(
        `중복 절 ${conflicts}건 병합 (같은 장·절이 두 번 이상 있음)`,
        `Merged ${conflicts} duplicate verses (the same chapter and verse appears more than once)`,
      ),
    fixed > 0 && pickLocaleText(`책 이름 자동 교정 ${fixed}건`, `Auto-corrected ${fixed} book names`),
    ...corrections.sort().slice(0, SHOWN.corrections),
    more > 0 && pickLocaleText(`… 외 ${more}건`, `… and ${more} more`),
    unknown.length > 0 &&
      pickLocaleText(
        `인식 불가 책 ${unknown.length}권 제외: ${names}`,
        `Excluded ${unknown.length} unrecognized books: ${names}`,
      ),
  ].flatMap((note) => note || []);
}

/** The verses of the 66 books under their canonical names, each once, and what that took. */
export function cleanBiblePayload(
  payload: ParsedModulePayload,
  meta: { versionName: string; source: string; copyright: string },
): BiblePayloadCleanup {
  const rows = collectPayloadVerseRows(payload);
  const names = new Map(
    [...new Set(rows.map(({ book }) => book))].map((book) => [book, resolveCanonicalBookName(book)]),
  );
  const known = rows.flatMap((row) => {
    const book = names.get(row.book)?.canonical;
    return book ? { ...row, book } : [];
  });
  const corrections = [...names.values()].flatMap(({ repair }) => repair ?? []);
  const unrecognizedBooks = [...names.values()].flatMap(({ canonical, raw }) => (canonical ? [] : raw));
  const verses = keepLongestDuplicateVerse(known);
  const account = new Account();
  account.add(payload.leftOut);
  for (const { book } of rows) if (!names.get(book)?.canonical) account.leaveOut('unknownBook', book);
  const versionName = meta.versionName.trim() || 'User Import';
  const bundle = buildBibleBundleFromRows(
    verses,
    versionName,
    meta.source.trim() || 'User Import',
    meta.copyright.trim() || versionName,
  );
  return {
    output: { category: 'bible', verses, bundle, leftOut: account.leftOut },
    repairs: notesOn(
      verses.length < known.length ? countConflictingDuplicateVerses(known) : 0,
      corrections,
      unrecognizedBooks,
    ),
    validation: validateBibleBundleStructure(bundle),
    stats: {
      inputVerses: rows.length,
      indexedVerses: verses.length,
      droppedVerses: rows.length - known.length,
      bookRenames: corrections.length,
      unrecognizedBooks,
    },
  };
}
