/*
 * Reads and writes voice documents and two word lists through bookDb. A voice document lives in
 * two stages: the ordinary delete only stamps deleted_at, which a restore or another save clears,
 * and the permanent delete removes the row. The word lists have no such stage, so a deletion there
 * is final. Their writers also await bookDb.settle() before they answer, which the voice functions
 * do not.
 */
import { inScope, type TrashScope } from '../records/trashScope';
import { bookDb } from './browserSqliteStore';

export interface VoiceDocument {
  id: number;
  title: string;
  body: string;
  language: string;
  engine: string | null;
  createdAt: number;
  updatedAt: number;
  deletedAt: number | null;
}

/**
 * Gives the columns the names that VoiceDocument expects. An empty language is read as NULL and
 * then as 'ko', so rows without a language still fill the field.
 */
const VOICE_COLUMNS = `id, title, body, coalesce(nullif(language, ''), 'ko') AS language, engine,
  created_at AS createdAt, updated_at AS updatedAt, deleted_at AS deletedAt`;

const defaultVoiceDocumentTitle = (language: 'ko' | 'en', now: number) =>
  language === 'en'
    ? `Voice note ${new Date(now).toLocaleString('en-US')}`
    : `음성 문서 ${new Date(now).toLocaleString('ko-KR')}`;

interface VoiceDocumentInput {
  id?: number;
  title?: string;
  body: string;
  language?: string;
  engine?: string | null;
}

/** Gives the id. A document that lay in the trash comes back. @public */
export async function browserSaveVoiceDocument(input: VoiceDocumentInput): Promise<number> {
  const now = Date.now();
  const body = input.body.trim();
  // A body of blanks alone is refused here, before anything is written.
  if (!body) throw new Error('empty_body');
  // Only the exact 'en' counts as English: 'en-US' or a missing language is stored as 'ko'.
  const language = input.language === 'en' ? 'en' : 'ko';
  // Uses || because a title of blanks trims to an empty string, which must get the default too.
  const title = input.title?.trim() || defaultVoiceDocumentTitle(language, now);
  // RETURNING gives the id after an insert as well as after an update. created_at is left out of
  // the update, so a document saved again keeps its first date and only updated_at moves.
  return bookDb.change(
    (db) =>
      db.get<{ id: number }>(
        `INSERT INTO voice_documents (id, title, body, language, engine, created_at, updated_at)
         VALUES (?, ?, ?, ?, ?, ?, ?)
         ON CONFLICT(id) DO UPDATE SET title = excluded.title, body = excluded.body, language = excluded.language,
           engine = excluded.engine, updated_at = excluded.updated_at, deleted_at = NULL
         RETURNING id`,
        [input.id, title, body, language, input.engine, now, now],
      )?.id ?? 0,
  );
}

/** @public */
export const browserGetVoiceDocument = async (id: number): Promise<VoiceDocument | null> =>
  bookDb.get<VoiceDocument>(`SELECT ${VOICE_COLUMNS} FROM voice_documents WHERE id = ?`, [id]);

/** Documents whose title or body contains the text, last changed first. @public */
export async function browserSearchVoiceDocuments({
  scope = 'active',
  query = '',
}: {
  scope?: TrashScope;
  query?: string;
} = {}): Promise<VoiceDocument[]> {
  // An empty query becomes %%, which matches any text, so the list of a scope needs no query of
  // its own.
  const pattern = `%${query.trim().toLowerCase()}%`;
  return bookDb.all<VoiceDocument>(
    `SELECT ${VOICE_COLUMNS} FROM voice_documents
     WHERE ${inScope(scope)} AND (lower(title) LIKE ?1 OR lower(body) LIKE ?1) ORDER BY updated_at DESC`,
    [pattern],
  );
}

/** @public */
export async function browserDeleteVoiceDocument(id: number): Promise<void> {
  // updated_at stays as it was, so a document keeps its place in the order of the list through
  // deletion and restoring.
  await bookDb.run('UPDATE voice_documents SET deleted_at = ? WHERE id = ?', [Date.now(), id]);
}
/** @public */
export async function browserRestoreVoiceDocument(id: number): Promise<void> {
  await bookDb.run('UPDATE voice_documents SET deleted_at = NULL WHERE id = ?', [id]);
}
/** @public */
export async function browserDeleteVoiceDocumentPermanent(id: number): Promise<void> {
  await bookDb.run('DELETE FROM voice_documents WHERE id = ?', [id]);
}

export interface LearnedWord {
  original: string;
  corrected: string;
  frequency: number;
  last_used: number | null;
}
export interface UserWord {
  word: string;
  category: string | null;
  created_at: number | null;
}
const DONE = { ok: true } as const;

/** Remembers how a misread word is corrected; the latest correction counts. */
export async function browserLearnedDictAddOrIncrement(original: string, corrected: string): Promise<typeof DONE> {
  // In the update, plain frequency is the stored count and excluded holds the new values.
  // Correcting one word first to 'a' and then to 'b' leaves a single row with 'b' and frequency 2.
  await bookDb.run(
    `INSERT INTO learned_dictionary (original, corrected, frequency, last_used) VALUES (?, ?, 1, ?)
     ON CONFLICT(original) DO UPDATE SET corrected = excluded.corrected, frequency = frequency + 1,
       last_used = excluded.last_used`,
    [original, corrected, Date.now()],
  );
  await bookDb.settle();
  return DONE;
}
export async function browserLearnedDictDelete(original: string): Promise<typeof DONE> {
  await bookDb.run('DELETE FROM learned_dictionary WHERE original = ?', [original]);
  await bookDb.settle();
  return DONE;
}
export const browserLearnedDictList = async (): Promise<LearnedWord[]> =>
  bookDb.all<LearnedWord>('SELECT * FROM learned_dictionary ORDER BY frequency DESC, original');

export async function browserUserDictAddWord(word: string, category?: string | null): Promise<typeof DONE> {
  // REPLACE drops the row it collides with and inserts a new one, so category and created_at are
  // those of the latest call and nothing is merged.
  await bookDb.run('INSERT OR REPLACE INTO user_dictionary (word, category, created_at) VALUES (?, ?, ?)', [
    word,
    category,
    Date.now(),
  ]);
  await bookDb.settle();
  return DONE;
}
export async function browserUserDictDeleteWord(word: string): Promise<typeof DONE> {
  await bookDb.run('DELETE FROM user_dictionary WHERE word = ?', [word]);
  await bookDb.settle();
  return DONE;
}
export const browserUserDictListWords = async (): Promise<UserWord[]> =>
  bookDb.all<UserWord>('SELECT * FROM user_dictionary ORDER BY word');
