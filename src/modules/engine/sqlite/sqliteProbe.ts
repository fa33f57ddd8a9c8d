import { pickLocaleText } from '../../../platform';
import type { SqliteDatabase } from '../../../storage';
import { hasEnding, type ImportContent } from '../formats';
import { importContentToBytes } from '../sourceText';
import {
  type BibleVerseLayout,
  countDistinctBooks,
  countRows,
  type DictionaryLayout,
  type ForeignVerseRow,
  findBibleVerseTable,
  findDictionaryTable,
  listSqliteColumns,
  orElse,
  rowToEntry,
  rowToNote,
  type SqliteTableSummary,
  selectEntries,
  selectVerses,
  summarizeSqliteTables,
  withForeignSqlite,
} from './foreignSqlite';

type Category = 'bible' | 'commentary' | 'dictionary';
type Confidence = 'high' | 'medium' | 'low';

export interface SqliteModuleProbe {
  importable: boolean;
  category: Category;
  verseCount?: number;
  bookCount?: number;
  entryCount?: number;
  confidence: Confidence;
  reasonKo: string;
  reasonEn: string;
  tables: SqliteTableSummary[];
}
type Finding = Omit<SqliteModuleProbe, 'tables'>;

export interface SqliteCategorySuggestion {
  tables: SqliteTableSummary[];
  suggestedCategory: Category;
  confidence: Confidence;
  reasons: string[];
}

interface ProbeOptions {
  bethlehemHint?: boolean;
  fileName?: string;
}

const because = (reasonKo: string, reasonEn: string) => ({ reasonKo, reasonEn });
const confidenceOf = (importable: boolean, isSure: boolean): Confidence =>
  importable ? (isSure ? 'high' : 'medium') : 'low';

const isCommentaryLike = (db: SqliteDatabase, { table }: DictionaryLayout) =>
  /comment|cmt|주석|해설/i.test(table) ||
  listSqliteColumns(db, table).some((column) => /comment|verse_ref|reference|book|chapter/i.test(column));

function probeVerses(
  db: SqliteDatabase,
  layout: BibleVerseLayout,
  { fileName = '', bethlehemHint }: ProbeOptions,
): Finding {
  const { table, numbering } = layout;
  const isBethlehem = bethlehemHint ?? hasEnding(fileName, '.bdb', '.cdb', '.sdb');
  const category = hasEnding(fileName, '.cdb') ? 'commentary' : 'bible';
  const verseCount = countRows(db, table);
  const sample = orElse([], () => db.all<ForeignVerseRow>(`${selectVerses(layout)} LIMIT 3`)).map((row) =>
    rowToNote(row, layout),
  );
  const importable = verseCount > 0 && (!sample.length || sample.some(Boolean) || numbering === 'myBible');
  const isSure = (isBethlehem && verseCount >= 1000) || (sample.every(Boolean) && verseCount >= 100);
  const n = verseCount.toLocaleString();
  const reason = () => {
    if (!importable)
      return because(
        'SQLite 성경 표는 있으나 유효한 구절을 찾지 못했습니다.',
        'Bible table present but no valid verses found.',
      );
    if (isBethlehem && category === 'commentary')
      return because(
        `베들레헴 Win SQLite 주석 — 절별 항목 약 ${n}개 (빠른 검사).`,
        `Bethlehem Win SQLite commentary — ~${n} verse entries (quick scan).`,
      );
    if (isBethlehem)
      return because(
        `베들레헴 Win SQLite 역본 — 구절 약 ${n}개 (빠른 검사).`,
        `Bethlehem Win SQLite Bible — ~${n} verses (quick scan).`,
      );
    return because(
      numbering === 'myBible'
        ? `MyBible 형식(책 번호 10~730) — ${table} 표 구절 약 ${n}개. 외경은 제외하고 66권만 가져옵니다.`
        : `${table} 표에서 구절 ${n}개를 확인했습니다 (빠른 검사).`,
      `Found ${n} verses in ${table} (quick scan).`,
    );
  };
  return {
    importable,
    category,
    verseCount,
    bookCount: countDistinctBooks(db, layout),
    confidence: confidenceOf(importable, isSure),
    ...reason(),
  };
}

function probeEntries(db: SqliteDatabase, layout: DictionaryLayout): Finding {
  const entryCount = countRows(db, layout.table);
  const sample = orElse([], () => db.all(`${selectEntries(layout)} LIMIT 3`)).map(rowToEntry);
  const importable = entryCount > 0 && (!sample.length || sample.some(Boolean));
  const n = entryCount.toLocaleString();
  return {
    importable,
    category: isCommentaryLike(db, layout) ? 'commentary' : 'dictionary',
    entryCount,
    confidence: confidenceOf(importable, sample.every(Boolean)),
    ...(importable
      ? because(
          `${layout.table} 표에서 항목 ${n}개 (빠른 검사).`,
          `Found ${n} entries in ${layout.table} (quick scan).`,
        )
      : because(
          'SQLite 사전/주석 표는 있으나 유효한 항목을 찾지 못했습니다.',
          'Dictionary table present but no valid entries found.',
        )),
  };
}

/** A quick look at what a file holds, without reading it all. */
export const probeSqliteBibleModule = (
  content: ImportContent,
  options: ProbeOptions = {},
): Promise<SqliteModuleProbe> =>
  withForeignSqlite(importContentToBytes(content), (db): SqliteModuleProbe => {
    const tables = summarizeSqliteTables(db);
    const verses = findBibleVerseTable(db);
    if (verses) return { ...probeVerses(db, verses, options), tables };
    const entries = findDictionaryTable(db);
    if (entries) return { ...probeEntries(db, entries), tables };
    const reason = because(
      '표준 성경·사전 SQLite 스키마를 찾지 못했습니다.',
      'No standard Bible or dictionary SQLite schema found.',
    );
    return { importable: false, category: 'dictionary', confidence: 'low', ...reason, tables };
  });

export const suggestSqliteModuleCategory = (
  content: ImportContent,
  { fileName = '' }: Pick<ProbeOptions, 'fileName'> = {},
): Promise<SqliteCategorySuggestion> =>
  withForeignSqlite(importContentToBytes(content), (db) => {
    const suggest = (suggestedCategory: Category, confidence: Confidence, ...reasons: [string, string][]) => ({
      tables: summarizeSqliteTables(db),
      suggestedCategory,
      confidence,
      reasons: reasons.map((reason) => pickLocaleText(...reason)),
    });
    const verses = findBibleVerseTable(db);
    if (verses) {
      const { table, book, chapter, verse, text } = verses;
      return hasEnding(fileName, '.cdb')
        ? suggest('commentary', 'high', [
            `${table} 표의 절 단위 본문을 베들레헴 Win 주석으로 판단했습니다.`,
            `Detected verse-level text in ${table} as a Bethlehem Win commentary.`,
          ])
        : suggest('bible', 'high', [
            `${table} 표에서 ${book}, ${chapter}, ${verse}, ${text} 열을 찾아 절 단위 역본으로 판단했습니다.`,
            `Found ${book}, ${chapter}, ${verse}, and ${text} columns in ${table}, so it was detected as a verse-level Bible version.`,
          ]);
    }
    const entries = findDictionaryTable(db);
    if (!entries)
      return suggest('dictionary', 'low', [
        '표준 성경·사전 스키마를 확정하지 못했습니다. 표와 열을 확인한 뒤 종류를 직접 선택해 주세요.',
        'Could not confirm a standard Bible or dictionary schema. Check the tables and columns, then choose the type manually.',
      ]);
    const { table, headword, body } = entries;
    const found: [string, string] = [
      `${table} 표에서 ${headword} 표제어와 ${body} 내용 열을 찾았습니다.`,
      `Found ${headword} headword and ${body} content columns in ${table}.`,
    ];
    return isCommentaryLike(db, entries)
      ? suggest('commentary', 'medium', found, [
          '표 또는 열 이름에 주석·절 참조 성격이 있어 주석으로 제안합니다.',
          'Table or column names suggest commentary or verse references, so commentary is suggested.',
        ])
      : suggest('dictionary', 'high', found, [
          '표제어 중심 구조여서 사전으로 제안합니다.',
          'The headword-based structure suggests a dictionary.',
        ]);
  });
