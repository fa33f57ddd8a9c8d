import { expect, test } from 'vitest';
import { aiDb } from '../ai/aiDb';
import { DOCUMENT_ROWS } from '../documents/documentLibrarySchema';
import { ensureDeferredSqliteMaintenanceReady } from '../startup';
import { bookDb } from './browserSqliteStore';
import { readOwnTables } from './ownTables';

/** What no backup of these files needs: */
const NOT_CARRIED = [
  // what the program did once, and marks and links that travel with their module
  ...['app_meta', 'sqlite_sequence'],
  // modules, which have files of their own, and what earlier releases kept here in their place
  ...['resources', 'module_install_state', 'resource_bundles', 'bible_bundles', 'bible_meta', 'bible_verses'],
  ...['dictionary_entries', 'tagged_bundles', 'tagged_chapters', 'tagged_meta'],
  ...['strongs_entries', 'strongs_ko', 'strongs_ko_meta', 'strongs_meta'],
  // imports that are under way
  ...['pdf_import_jobs', 'pdf_import_queue'],
  // a word list that comes with the program, a table that nothing fills, and one that has moved to `ai.db`
  ...['search_dictionary', 'search_logs', 'research_items'],
];

test('each table of the main databases is in the backups, or known to need none', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const own = await readOwnTables();
  const carried = { book: { imported_documents: 1, ...DOCUMENT_ROWS, ...own.book }, ai: own.ai };
  for (const [name, database] of [
    ['book', bookDb],
    ['ai', aiDb],
  ] as const) {
    const tables = database.all<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'table'");
    const unknown = tables
      .map((table) => table.name)
      // An index of the words, with its own tables.
      .filter((table) => !/^fts_|_fts(_|$)/.test(table))
      .filter((table) => !Object.hasOwn(carried[name] ?? {}, table) && !NOT_CARRIED.includes(table));
    expect(unknown, `${name}.db: carry them in a section of the backup, or list them here with the reason`).toEqual([]);
  }
});
