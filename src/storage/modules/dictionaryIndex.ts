import { fieldsOf, yieldToPage } from '../../platform';
import {
  type DocumentFields,
  firstField,
  itemsOf,
  parseDocument,
  termOf,
  textField,
  verseLabel,
} from '../documents/moduleDocument';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { type DictionaryRow, insertEntries } from './moduleEntries';

const ENTRIES_AT_ONCE = 200;
const INDEX_ROWS_AT_ONCE = 250;
/** How far taking the entries out of the document gets the progress. */
const DOCUMENT_SHARE = 55;

type Progress = (percent: number) => void;

/** Fills the full-text index of a dictionary, and its entries when only the document has them. False without entries. */
export async function indexDictionary(db: SqliteDatabase, onProgress: Progress): Promise<boolean> {
  const entries = count(db, 'dictionary_entries') || (await takeEntriesFromDocument(db, onProgress));
  if (!entries) return false;
  if (count(db, 'fts_dictionary') < entries) await fillIndex(db, entries, onProgress);
  db.run(
    'UPDATE module_install_state SET fts_indexed = 1, indexed_at = coalesce(indexed_at, ?) WHERE fts_indexed <> 1',
    [Date.now()],
  );
  return true;
}

const count = (db: SqliteDatabase, table: 'dictionary_entries' | 'fts_dictionary') =>
  db.get<{ rows: number }>(`SELECT count(*) AS rows FROM ${table}`)?.rows ?? 0;

async function takeEntriesFromDocument(db: SqliteDatabase, onProgress: Progress): Promise<number> {
  onProgress(2);
  const stored = db.get<{ bundle_json: string }>('SELECT bundle_json FROM bundle_payload');
  const document = parseDocument(stored?.bundle_json);
  const rows = entriesOf(document);
  const all = rows.length ? rows : commentaryEntriesOf(document);
  for (let done = 0; done < all.length; ) {
    const group = all.slice(done, done + ENTRIES_AT_ONCE);
    await insertEntries(db, group);
    done += group.length;
    onProgress(Math.floor((done / all.length) * DOCUMENT_SHARE));
    await yieldToPage();
  }
  return all.length;
}

const listAsJson = (value: unknown) => (Array.isArray(value) ? JSON.stringify(value) : null);

const entriesOf = (document: DocumentFields): DictionaryRow[] =>
  itemsOf(document.entries)
    .map(([key, item]) => ({
      headword: termOf(key, item),
      body: textField(item, 'body', 'text', 'content', 'commentary', 'note', 'description'),
      scripture_refs_json: listAsJson(firstField(item, ['scriptureRefs', 'references', 'scriptures'])),
      strong_refs_json: listAsJson(item.strongRefs),
    }))
    .filter(({ body }) => body);

/** One chapter of a commentary: an entry for each verse, and one for the chapter. */
function commentaryEntriesOf(document: DocumentFields): DictionaryRow[] {
  const book = textField(document, 'book', 'bookUsfm', 'bookCode');
  const chapter = Number(document.chapter);
  if (!document.verses || !book || !chapter) return [];
  const entry = (label: string, text: unknown): DictionaryRow => ({
    headword: label,
    body: String(text ?? '').trim(),
    scripture_refs_json: JSON.stringify([label]),
  });
  const verses = Object.entries(fieldsOf(document.verses)).filter(([verse]) => Number(verse));
  const notes = textField(document, 'chapterNotes') || textField(document, 'introduction');
  return [
    ...verses.map(([verse, text]) => entry(verseLabel(book, chapter, Number(verse)), text)),
    entry(`${book} ${chapter}`, notes),
  ].filter(({ body }) => body);
}

async function fillIndex(db: SqliteDatabase, entries: number, onProgress: Progress): Promise<void> {
  onProgress(Math.floor((count(db, 'fts_dictionary') / entries) * 100));
  db.run('DELETE FROM fts_dictionary');
  let last = 0;
  for (let done = 0; ; ) {
    const group = db.all<{ id: number; headword: string; body: string }>(
      'SELECT id, headword, body FROM dictionary_entries WHERE id > ? ORDER BY id LIMIT ?',
      [last, INDEX_ROWS_AT_ONCE],
    );
    if (!group.length) return;
    db.transaction(() => {
      for (const { headword, body } of group)
        db.run('INSERT INTO fts_dictionary (headword, body) VALUES (?, ?)', [headword, body]);
    });
    last = group.at(-1)?.id ?? last;
    done += group.length;
    onProgress(Math.min(99, Math.floor((done / entries) * 100)));
    await yieldToPage();
  }
}
