/*
 * Compares edits with the text that the Bible has now, and writes them to a CSV or JSON file.
 * `collectEditExport` takes the edits in force, sorts them and reads the original of each; from
 * that come the edited text and the status, and `writeEditExport` turns the finished rows into a
 * file. `readEditStatus` takes the same path for the status alone. Originals are matched to edits
 * by index, so both lists must keep the same length and order.
 */
import { bibleSpacingTexts } from '../../i18n';
import { csvFile, pickTexts, todayInFileName, yieldToPage } from '../../platform';
import { applySpacingPatch, compareLabels, fnv1a64Hex, letterFingerprint, withEarlierBlanks } from '../../scripture';
import type { ChapterSourceRow } from '../../scripture/references';
import { type EditedPlace, type LetterEdit, resolveVerseHeads, type SpacingEdit } from './bibleEditRecord';
import { readChapterForEdits } from './bibleRawVerse';
import { loadAllOverrideRecords } from './bibleTextOverrideStore';

type VerseEdit = SpacingEdit | LetterEdit;

/** By book in the order of the alphabet, then chapter and verse. */
export function sortByPlace<Place extends EditedPlace>(places: Iterable<Place>): Place[] {
  // A copy, so that the caller's list keeps its order.
  const list = [...places];
  // Comparing names by language is slow, and a Bible has 31,102 verses.
  const names = [...new Set(list.map(({ book }) => book))].sort((a, b) => compareLabels(a, b));
  const rank = new Map(names.map((name, index) => [name, index]));
  // The first difference that isn't 0 decides. Within one book, 3:5 against 3:4 gives 0, 0 and
  // then 1, so 3:4 comes first.
  return list.sort(
    (a, b) => (rank.get(a.book) ?? 0) - (rank.get(b.book) ?? 0) || a.chapter - b.chapter || a.verse - b.verse,
  );
}

/** The verse as the edit knows it, if that is how an earlier release read it. */
function originalOf(edit: VerseEdit, { text, tagged = '' }: ChapterSourceRow): string {
  const earlier = withEarlierBlanks(tagged);
  // For spacing this is the fingerprint in the patch, since `baseFingerprint` is made with
  // `letterFingerprint` there and can't be compared with the hash below.
  const known = edit.kind === 'verse' ? edit.patch.fingerprint : edit.baseFingerprint;
  return tagged && fnv1a64Hex(earlier) === known ? earlier : (text ?? '');
}

/** What the Bible has now for each edited verse: null when it lacks the verse, undefined when it can't be read. */
async function readOriginals(edits: readonly VerseEdit[]): Promise<(string | null | undefined)[]> {
  const chapters = new Map<string, Awaited<ReturnType<typeof readChapterForEdits>>>();
  const originals: (string | null | undefined)[] = [];
  for (const edit of edits) {
    const { versionCode, book, chapter, verse } = edit;
    const key = [versionCode, book, chapter].join('|');
    if (!chapters.has(key)) {
      // A failed read is kept as null, so the other edits of that chapter don't try again and the
      // rest of the export goes on.
      chapters.set(key, await readChapterForEdits(versionCode, book, chapter).catch(() => null));
      // Gives the page a turn after each chapter read, so that a long export doesn't freeze it.
      await yieldToPage();
    }
    const rows = chapters.get(key);
    const row = rows?.find((candidate) => Number(candidate.verse) === verse);
    // One entry for each edit, whatever happened, because callers look it up by index.
    originals.push(rows ? (row ? originalOf(edit, row) : null) : undefined);
  }
  return originals;
}

export type EditStatus = 'applied' | 'original-changed' | 'unknown';

function exportStatusOf(edit: VerseEdit, original: string | null | undefined): EditStatus {
  if (original === undefined) return 'unknown';
  // The same pairing as in `refusalOf`, which checked the edit when it was saved. With the
  // functions swapped, sound edits would show as changed.
  const fingerprint = edit.kind === 'verse' ? letterFingerprint : fnv1a64Hex;
  return original !== null && fingerprint(original) === edit.baseFingerprint ? 'applied' : 'original-changed';
}

/** Whether these edits still fit the text that they were made for. */
export async function readEditStatus(edits: readonly VerseEdit[]): Promise<EditStatus[]> {
  const originals = await readOriginals(edits);
  return edits.map((edit, index) => exportStatusOf(edit, originals[index]));
}

interface BibleEditExportRow extends EditedPlace {
  versionTitle: string;
  kind: 'text' | 'spacing';
  /**
   * Null when the patch doesn't fit the present text. A letter edit carries its whole text, so
   * that is given whatever the status.
   */
  editedText: string | null;
  updatedAt: string;
  status: EditStatus;
}

interface ExportOptions {
  /** All Bibles when it is missing. */
  versionCode?: string;
  includeSpacing: boolean;
  titleOf(versionCode: string): string;
}

/** The edits that take effect, with the text that they give. */
export async function collectEditExport(options: ExportOptions): Promise<BibleEditExportRow[]> {
  const { versionCode, includeSpacing, titleOf } = options;
  // Undo markers drop out here, and so do records that a newer one has replaced. The code is
  // compared as it stands, without normalizing.
  const heads = [...resolveVerseHeads(await loadAllOverrideRecords()).values()].filter(
    (head): head is VerseEdit =>
      (head.kind === 'verseText' || (head.kind === 'verse' && includeSpacing)) &&
      (!versionCode || head.versionCode === versionCode),
  );
  // Sorting is stable, so this second pass groups the rows by Bible and keeps the order of places
  // within each.
  const edits = sortByPlace(heads).sort((a, b) => compareLabels(a.versionCode, b.versionCode));
  const originals = await readOriginals(edits);
  return edits.map((edit, index) => {
    const original = originals[index];
    const { versionCode, book, chapter, verse } = edit;
    return {
      versionCode,
      versionTitle: titleOf(versionCode),
      book,
      chapter,
      verse,
      kind: edit.kind === 'verse' ? 'spacing' : 'text',
      editedText: edit.kind === 'verse' ? applySpacingPatch(original ?? '', edit.patch) : edit.text,
      updatedAt: new Date(edit.updatedAt).toISOString(),
      status: exportStatusOf(edit, original),
    };
  });
}

/**
 * Each name also serves as the file extension.
 */
export const EXPORT_FORMATS = ['csv', 'json'] as const;

/** The file for these rows and its name. */
export function writeEditExport(
  rows: readonly BibleEditExportRow[],
  format: (typeof EXPORT_FORMATS)[number],
): { blob: Blob; fileName: string } {
  // The CSV cells must follow the order of the header, which comes from the translated texts, so a
  // new field has to be added in both. JSON takes the rows as they are.
  const text =
    format === 'csv'
      ? csvFile([
          pickTexts(bibleSpacingTexts).export.header,
          ...rows.map((row) => [
            row.versionCode,
            row.versionTitle,
            row.book,
            row.chapter,
            row.verse,
            row.kind,
            row.editedText,
            row.updatedAt,
            row.status,
          ]),
        ])
      : JSON.stringify(
          { format: 'halvenmoor.bible-edits-export.v1', exportedAt: new Date().toISOString(), rows },
          null,
          2,
        );
  const type = format === 'csv' ? 'text/csv;charset=utf-8' : 'application/json;charset=utf-8';
  return { blob: new Blob([text], { type }), fileName: `halvenmoor-bible-edits-${todayInFileName()}.${format}` };
}
