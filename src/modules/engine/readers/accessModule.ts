import { pickLocaleText, trimmedTextOf } from '../../../platform';
import { dictionaryBundleOf, type ModuleParseRequest, type ParsedModulePayload } from '../payload';
import { importContentToBytes } from '../sourceText';
import {
  dictionaryLayoutOf,
  noteToEntry,
  rowToEntry,
  rowToNote,
  rowToVerse,
  verseLayoutOf,
} from '../sqlite/foreignSqlite';
import { biblePayload, noVerses, versionNameOf } from './biblePayload';

/** The library was written for Node, and looks for these two while it loads. */
async function loadAccessReader() {
  if (!globalThis.process)
    Object.assign(globalThis, { process: (await import('process')).default, global: globalThis });
  globalThis.Buffer ??= (await import('buffer')).Buffer;
  return (await import('mdb-reader')).default;
}

async function openTables(bytes: Uint8Array) {
  const AccessReader = await loadAccessReader();
  try {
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

/** Reads the bytes that it is given; nothing in a file is ever taken for a path. */
export async function parseAccessModule(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { category } = request;
  for (const table of await openTables(importContentToBytes(request.content))) {
    const layout = verseLayoutOf(table.name, table.getColumnNames());
    const terms = layout ? null : dictionaryLayoutOf(table.name, table.getColumnNames());
    const rows = layout
      ? table.getData().map((row) => ({
          book: row[layout.book],
          chapter: row[layout.chapter],
          verse: row[layout.verse],
          text: trimmedTextOf(row[layout.text]),
        }))
      : [];
    if (layout && category === 'bible') {
      const verses = rows.flatMap((row) => rowToVerse(row, layout) ?? []);
      if (verses.length) return biblePayload(verses, versionNameOf(request), 'MDB Import', 'User Import (MDB)');
    } else if (category !== 'bible') {
      const entries = terms
        ? table.getData().flatMap((row) => rowToEntry({ headword: row[terms.headword], body: row[terms.body] }) ?? [])
        : rows.flatMap((row) => (layout && category === 'commentary' && rowToNote(row, layout)) || []).map(noteToEntry);
      if (entries.length)
        return {
          category,
          bundle: dictionaryBundleOf(entries, versionNameOf(request), 'MDB Import'),
          dictionaryEntries: entries,
        };
    }
  }
  throw noVerses(
    'Access 파일에서 구절이나 항목이 든 표를 찾지 못했습니다.',
    'No table of verses or entries was found in the Access file.',
  );
}
