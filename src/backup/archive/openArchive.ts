// From a file to its checked entries. This runs in the worker.
import { fieldsOf } from '../../platform';
import { type Bytes, type LeftOutOfBackup, MOST_ARCHIVE_BYTES, parsedJson, readLeftOut } from './content';
import { refusal } from './refusal';
import { decryptLocalBackup } from './sealedFile';
import { type BackupContentSummary, summarizeContent } from './summary';
import { checkZipLayout, verifyZipEntries } from './zipChecks';

export interface BackupPeek {
  summary: BackupContentSummary;
  /**
   * Trimmed and cut to 80 characters; null if nothing is left.
   */
  deviceLabel: string | null;
  /**
   * As the manifest has it, or null if it can't be parsed as a date.
   */
  createdAt: string | null;
  leftOut: LeftOutOfBackup;
}

export interface FileOrder {
  file: Blob;
  /** Null for a plain ZIP. */
  key: string | null;
}

/**
 * The ZIP bytes are wiped once take has returned, and after a failure too. The result of take
 * isn't awaited, so take must finish its reading at once and copy what it keeps.
 */
async function withEntries<T>({ file, key }: FileOrder, take: (files: Map<string, Bytes>) => T): Promise<T> {
  // Checked before the file is read into memory.
  if (key === null && file.size > MOST_ARCHIVE_BYTES) throw refusal('ZIP_TOO_LARGE');
  const zip = key === null ? new Uint8Array(await file.arrayBuffer()) : await decryptLocalBackup(file, key);
  try {
    return take(await verifyZipEntries(checkZipLayout(zip)));
  } finally {
    zip.fill(0);
  }
}

/**
 * A Blob copies the bytes it is made from, so the result outlasts the wiping in withEntries.
 */
export const openArchive = (order: FileOrder): Promise<Map<string, Blob>> =>
  withEntries(order, (files) => new Map(Array.from(files, ([path, bytes]) => [path, new Blob([bytes])])));

/** Counts what is there; the manifest's own summary isn't believed. */
export const peekArchive = (order: FileOrder): Promise<BackupPeek> =>
  withEntries(order, (files) => {
    // An absent entry decodes to empty text, which is no JSON, and so reads as undefined instead
    // of failing.
    const read = (path: string) => parsedJson(new TextDecoder().decode(files.get(path)));
    const { device, createdAt, leftOut } = fieldsOf(read('manifest.json'));
    const { label } = fieldsOf(device);
    const settings = Object.entries(fieldsOf(read('localStorage.json'))).map(([key, text]) => [key, String(text)]);
    const summary = summarizeContent({
      sqlite: read('sqlite.json'),
      stores: read('stores.json'),
      bibleEdits: [read('bible-overrides.json'), read('bible-text-edits.json')],
      local: Object.fromEntries(settings),
      books: [...files.keys()].filter((path) => /^books\/\d+\.json$/.test(path)).length,
    });
    return {
      summary,
      deviceLabel: (typeof label === 'string' && label.trim().slice(0, 80)) || null,
      createdAt: typeof createdAt === 'string' && !Number.isNaN(Date.parse(createdAt)) ? createdAt : null,
      leftOut: readLeftOut(leftOut),
    };
  });
