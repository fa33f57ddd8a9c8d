import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { BLOCK_BYTES } from './imageFiles';

/**
 * Runs the task and gives the way back to the file as it was, byte for byte. Unlike a transaction this also takes back
 * what was committed. A task that fails is taken back at once.
 */
export function undoableChange<T>(db: SqliteDatabase, task: () => T) {
  const { file } = db;
  const { size } = file;
  const changedBefore = new Set(file.changed);
  const former = new Map<number, Uint8Array>();

  function undo(): void {
    if (!former.size) return;
    for (const [block, bytes] of former) {
      if (bytes.length) file.data.set(bytes, block * BLOCK_BYTES);
      file.changedInCopy?.add(block);
    }
    file.size = size;
    // The engine sees by the file's header that what it remembers is out of date.
    db.get('SELECT 1 FROM sqlite_master');
  }
  /** For a change that no store has seen. */
  function discard(): void {
    undo();
    for (const block of former.keys()) if (!changedBefore.has(block)) file.changed.delete(block);
  }
  function end(): void {
    if (db.inTransaction) db.script('ROLLBACK');
    file.beforeChange = undefined;
  }

  file.beforeChange = (block) => {
    if (!former.has(block))
      former.set(block, file.data.slice(block * BLOCK_BYTES, Math.min((block + 1) * BLOCK_BYTES, size)));
  };
  try {
    const result = task();
    end();
    return { result, isChanged: former.size > 0, undo, discard };
  } catch (error) {
    end();
    discard();
    throw error;
  }
}
