/*
 * Judges what another program's SQLite database holds, how much of it and how surely, without
 * converting it. `foreignContentOf` finds the kind of content, then `sampleOf` puts a few rows
 * through the row converters, and their success decides whether the file is importable and with
 * what confidence. The category can differ from the content's kind, because the file name has a
 * say in it. `suggestSqliteModuleCategory` runs the same probe and reduces the answer to a
 * category and one reason.
 */
import { pickLocaleText } from '../../../platform';
import type { SqliteDatabase } from '../../../storage';
import { hasEnding, type ImportContent } from '../formats';
import { importContentToBytes } from '../sourceText';
import {
  commentToEntry,
  countDistinctBooks,
  type ForeignCommentRow,
  type ForeignContent,
  type ForeignVerseRow,
  foreignContentOf,
  orElse,
  rowToEntry,
  rowToVerse,
  type SqliteTableSummary,
  selectComments,
  selectEntries,
  selectVerses,
  summarizeSqliteTables,
  withForeignSqlite,
} from './foreignSqlite';

type Category = 'bible' | 'commentary' | 'dictionary';
type Confidence = 'high' | 'medium' | 'low';

export interface SqliteModuleProbe {
  /**
   * True as soon as one sampled row can be converted.
   */
  importable: boolean;
  category: Category;
  /**
   * This and `bookCount` follow the content, not the category: a file with verse tables that is
   * classed as a commentary by its name still has them, and no `entryCount`.
   */
  verseCount?: number;
  bookCount?: number;
  entryCount?: number;
  confidence: Confidence;
  /**
   * Both languages are returned, so the caller chooses; `suggestSqliteModuleCategory` picks by
   * locale.
   */
  reasonKo: string;
  reasonEn: string;
  tables: SqliteTableSummary[];
}

export interface SqliteCategorySuggestion {
  tables: SqliteTableSummary[];
  suggestedCategory: Category;
  confidence: Confidence;
  reasons: string[];
}

interface ProbeOptions {
  fileName?: string;
}

/** The first rows as they would be stored; null for one that can't be. */
function sampleOf(db: SqliteDatabase, content: ForeignContent): unknown[] {
  // The limit is appended to the end of the query, so the query passed in must not have one of its
  // own.
  const few = <Row extends object>(sql: string) => orElse<Row[]>([], () => db.all(`${sql} LIMIT 3`));
  if (content.kind === 'bible')
    return few<ForeignVerseRow>(selectVerses(content.layout)).map((row) => rowToVerse(row, content.layout));
  if (content.kind === 'dictionary')
    return few<Record<string, unknown>>(selectEntries(content.layout)).map((row) => rowToEntry(row, content.layout));
  // Up to three rows of each comment table, so several tables give a larger sample.
  return content.layouts.flatMap((layout) =>
    few<ForeignCommentRow>(selectComments(layout)).map((row) => commentToEntry(row, layout)),
  );
}

/** Bethlehem keeps its commentaries in the tables of its Bibles. */
const categoryOf = ({ kind }: ForeignContent, fileName = ''): Category =>
  kind === 'bible' && hasEnding(fileName, '.cdb') ? 'commentary' : kind;

function reasonFor(content: ForeignContent, category: Category): [string, string] {
  const { table, rows } = content;
  const n = rows.toLocaleString();
  // Tested before the category, so this numbering decides the wording even where the file name
  // makes it a commentary.
  if (content.kind === 'bible' && content.layout.numbering === 'myBible')
    return [
      `MyBible 형식(책 번호 10~730) — ${table} 표 구절 약 ${n}개. 외경은 제외하고 66권만 가져옵니다.`,
      `Found ${n} verses in ${table} (quick scan). Only the 66 books are imported.`,
    ];
  if (category === 'bible')
    return [`${table} 표에서 구절 ${n}개를 확인했습니다 (빠른 검사).`, `Found ${n} verses in ${table} (quick scan).`];
  if (category === 'commentary')
    return [`${table} 표에서 주석 ${n}개 (빠른 검사).`, `Found ${n} comments in ${table} (quick scan).`];
  return [`${table} 표에서 항목 ${n}개 (빠른 검사).`, `Found ${n} entries in ${table} (quick scan).`];
}

/** A quick look at what a file holds, without reading it all. */
export const probeSqliteBibleModule = (
  file: ImportContent,
  { fileName }: ProbeOptions = {},
): Promise<SqliteModuleProbe> =>
  withForeignSqlite(importContentToBytes(file), (db): SqliteModuleProbe => {
    // Gathered before the content is judged, so a file that isn't recognised still gets its tables
    // listed.
    const tables = summarizeSqliteTables(db);
    const content = foreignContentOf(db);
    if (!content)
      return {
        importable: false,
        category: 'dictionary',
        confidence: 'low',
        reasonKo: '표준 성경·사전 SQLite 스키마를 찾지 못했습니다.',
        reasonEn: 'No standard Bible or dictionary SQLite schema found.',
        tables,
      };
    const category = categoryOf(content, fileName);
    const sample = sampleOf(db, content);
    // One good row is enough; an empty sample gives false.
    const importable = sample.some(Boolean);
    const [reasonKo, reasonEn] = importable
      ? reasonFor(content, category)
      : [
          `${content.table} 표는 있으나 유효한 내용을 찾지 못했습니다.`,
          `The table ${content.table} is there, but nothing valid was found in it.`,
        ];
    // `every` is true for an empty sample too, but `importable` is checked first, which makes that
    // case "low". One failed row among three gives "medium", and so does a Bible of 40 rows that
    // all convert, since a Bible needs at least 100.
    const isSure = sample.every(Boolean) && (category !== 'bible' || content.rows >= 100);
    return {
      importable,
      category,
      ...(content.kind === 'bible'
        ? { verseCount: content.rows, bookCount: countDistinctBooks(db, content.layout) }
        : { entryCount: content.rows }),
      confidence: importable ? (isSure ? 'high' : 'medium') : 'low',
      reasonKo,
      reasonEn,
      tables,
    };
  });

/** @public */
export async function suggestSqliteModuleCategory(
  file: ImportContent,
  options: ProbeOptions = {},
): Promise<SqliteCategorySuggestion> {
  // The file name in the options matters here as well, because it can turn a Bible into a
  // commentary.
  const { tables, category, confidence, reasonKo, reasonEn } = await probeSqliteBibleModule(file, options);
  return { tables, suggestedCategory: category, confidence, reasons: [pickLocaleText(reasonKo, reasonEn)] };
}
