import { pickLocaleText } from '../../../../platform';
import { Account } from '../../account';
import { dictionaryBundleOf, type ModuleParseRequest, type ParsedModulePayload } from '../../payload';
import { importContentToBytes } from '../../sourceText';
import {
  type BibleVerseLayout,
  type CommentLayout,
  commentLayoutOf,
  commentToEntry,
  dictionaryLayoutOf,
  rowToEntry,
  rowToVerse,
  verseLayoutOf,
} from '../../sqlite/foreignSqlite';
import { biblePayload, noVerses, versionNameOf } from '../biblePayload';

/** The library was written for Node, and looks for these two while it loads. */
async function loadAccessReader() {
  if (!globalThis.process)
    Object.assign(globalThis, { process: (await import('process')).default, global: globalThis });
  globalThis.Buffer ??= (await import('buffer')).Buffer;
  return (await import('mdb-reader')).default;
}

async function openTables(bytes: Uint8Array) {
  const AccessReader = await loadAccessReader();
  const pageSize = bytes[0x14] ? 4096 : 2048;
  try {
    if (bytes.length % pageSize) throw new Error('the file is cut off');
    const file = new AccessReader(Buffer.from(bytes));
    if (!file.getPassword()) return file.getTableNames().map((name) => file.getTable(name));
  } catch (cause) {
    throw new Error(pickLocaleText('MDB 읽기 실패', 'Failed to read MDB'), { cause });
  }
  throw new Error(
    pickLocaleText(
      '암호가 걸린 Access 파일은 가져올 수 없습니다. JSON/USFM/SQLite로 변환 후 가져와 주세요.',
      'An Access file with a password cannot be imported. Convert the file to JSON, USFM, or SQLite and import it again.',
    ),
  );
}

type AccessTable = Awaited<ReturnType<typeof openTables>>[number];

const rowsUnder = <Name extends string>(table: AccessTable, columns: Record<Name, string | null>) =>
  table
    .getData()
    .map(
      (row) =>
        Object.fromEntries(
          Object.entries<string | null>(columns).map(([name, column]) => [name, column && row[column]]),
        ) as Record<Name, unknown>,
    );

/** Reads the bytes that it is given; nothing in a file is ever taken for a path. */
export async function parseAccessModule(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { category } = request;
  const tables = (await openTables(importContentToBytes(request.content))).sort((a, b) => b.rowCount - a.rowCount);
  for (const table of tables) {
    const account = new Account();
    const [name, columns] = [table.name, table.getColumnNames()];
    const verses = verseLayoutOf(name, columns);
    if (category === 'bible') {
      const rows = verses ? rowsUnder(table, verseColumns(verses)) : [];
      const read = rows.flatMap((row) => (verses && rowToVerse(row, verses, account)) || []);
      if (read.length)
        return {
          ...biblePayload(read, versionNameOf(request), 'MDB Import', 'User Import (MDB)'),
          leftOut: account.leftOut,
        };
      continue;
    }
    const terms = verses ? null : dictionaryLayoutOf(name, columns);
    const comments = category === 'commentary' ? commentLayoutOf(name, columns) : null;
    const entries = comments
      ? rowsUnder(table, commentColumns(comments)).flatMap((row) => commentToEntry(row, comments, account) ?? [])
      : terms
        ? rowsUnder(table, { headword: terms.headword, body: terms.body }).flatMap(
            (row) => rowToEntry(row, terms, account) ?? [],
          )
        : [];
    if (entries.length)
      return {
        category,
        bundle: dictionaryBundleOf(entries, versionNameOf(request), 'MDB Import'),
        dictionaryEntries: entries,
        leftOut: account.leftOut,
      };
  }
  throw noVerses(
    'Access 파일에서 구절이나 항목이 든 표를 찾지 못했습니다.',
    'No table of verses or entries was found in the Access file.',
  );
}

const verseColumns = ({ book, chapter, verse, text }: BibleVerseLayout) => ({ book, chapter, verse, text });
const commentColumns = ({ book, chapter, verse, endChapter, endVerse, text }: CommentLayout) => ({
  book,
  chapter,
  verse,
  endChapter,
  endVerse,
  text,
});
