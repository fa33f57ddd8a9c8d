import { type Cancelable, yieldToPage } from '../../platform';
import { type EditedPlace, type SpacingEdit, verseKeyOf } from './bibleEditRecord';
import { readChapterForEdits } from './bibleRawVerse';
import { type BibleEdits, loadOverrides } from './bibleTextOverrideStore';
import { correctKoreanSpacing, type SpacingRule } from './koreanSpacing';
import { decideVerseEditAction, spacingEdit } from './verseEditAction';

/** A verse that the rules would change. */
export interface SpacingPreviewItem {
  key: string;
  before: string;
  after: string;
  rules: readonly SpacingRule[];
  edit: SpacingEdit;
}

export interface SpacingScan {
  items: SpacingPreviewItem[];
  scanned: number;
  /** Left alone: corrected by hand, with other letters, or not to be stored as spacing. */
  skippedExisting: number;
  skippedTextEdit: number;
  skippedInvariant: number;
}

/** Null when the rules leave the verse as it is; "invalid" when the result can't be stored. */
function previewVerseSpacing(
  place: EditedPlace,
  before: string,
  rules: readonly SpacingRule[],
): SpacingPreviewItem | 'invalid' | null {
  const corrected = correctKoreanSpacing(before, rules);
  if (!corrected.rules.length) return null;
  const action = decideVerseEditAction(before, corrected.text, 'spacing');
  if (action.kind !== 'save-spacing') return 'invalid';
  const edit = spacingEdit(place, before, action.patch, 'rule');
  return { key: verseKeyOf(place), before, after: corrected.text, rules: corrected.rules, edit };
}

function scanVerse(
  scan: SpacingScan,
  edits: BibleEdits,
  place: EditedPlace,
  text: string,
  rules: readonly SpacingRule[],
) {
  const key = verseKeyOf(place);
  scan.scanned += 1;
  if (edits.texts.has(key)) {
    scan.skippedTextEdit += 1;
  } else if (edits.verses.get(key)?.origin === 'manual') {
    scan.skippedExisting += 1;
  } else {
    const item = previewVerseSpacing(place, text, rules);
    if (item === 'invalid') scan.skippedInvariant += 1;
    else if (item) scan.items.push(item);
  }
}

/** No book has more; a source that answers for every chapter must not keep the scan going. */
const MOST_CHAPTERS = 160;

interface ScanOptions extends Cancelable {
  versionCode: string;
  books: readonly string[];
  rules: readonly SpacingRule[];
  onBook(book: string, done: number): void;
}

/** Tries the rules on whole books, a chapter at a time so that the page stays alive. Stores nothing. */
export async function scanSpacing({ versionCode, books, rules, onBook, signal }: ScanOptions): Promise<SpacingScan> {
  const edits = await loadOverrides(versionCode);
  const scan: SpacingScan = { items: [], scanned: 0, skippedExisting: 0, skippedTextEdit: 0, skippedInvariant: 0 };
  for (const [done, book] of books.entries()) {
    onBook(book, done);
    for (let chapter = 1; chapter <= MOST_CHAPTERS; chapter++) {
      signal?.throwIfAborted();
      const rows = (await readChapterForEdits(versionCode, book, chapter)) ?? [];
      if (!rows.length) break;
      for (const { verse, text } of rows)
        scanVerse(scan, edits, { versionCode, book, chapter, verse: Number(verse) }, text ?? '', rules);
      await yieldToPage();
    }
  }
  return scan;
}

const BATCH = 500;

/** The same verses under fewer rules. */
export async function refilterSpacingPreview(
  items: readonly SpacingPreviewItem[],
  rules: readonly SpacingRule[],
  { signal }: Cancelable = {},
): Promise<SpacingPreviewItem[]> {
  const kept: SpacingPreviewItem[] = [];
  for (const [index, item] of items.entries()) {
    if (index % BATCH === BATCH - 1) await yieldToPage();
    signal?.throwIfAborted();
    const left = item.rules.every((rule) => rules.includes(rule))
      ? item
      : previewVerseSpacing(item.edit, item.before, rules);
    if (left && left !== 'invalid') kept.push(left);
  }
  return kept;
}

/** The edits of one run of the rules; its id lets the user take them back as a whole. */
export function buildRuleBatchRecords(items: readonly SpacingPreviewItem[]): SpacingEdit[] {
  const random = Math.floor(Math.random() * 2147483647);
  const batchId = `bts-${Date.now().toString(36)}-${random.toString(36).padStart(5, '0')}`;
  const updatedAt = Date.now();
  return items.map(({ edit }) => ({ ...edit, batchId, updatedAt }));
}
