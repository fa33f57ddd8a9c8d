// What was written in the open note but not saved yet, kept where it outlives a closed window or a crash.
import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';
import { emptyIdeaItem, type IdeaItem, type IdeaMedium } from './store/ideaItem';
import { getIdeaItem, saveIdeaItem } from './store/sermonIdeaBankService';

interface UnsavedNote {
  note: IdeaItem;
  /** When the stored note was written that this one began with. */
  storedAt?: string;
  dropped: readonly IdeaMedium[];
}

interface Schema extends DBSchema {
  notes: { key: string; value: UnsavedNote };
}

const database = recordDb<Schema>({
  name: 'halvenmoor-unsaved-idea-notes',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('notes', { keyPath: 'note.id' }),
});

export async function keepUnsavedNote({ note, storedAt, dropped }: UnsavedNote): Promise<void> {
  const writing = (await database()).transaction('notes', 'readwrite');
  const put = writing.store.put({ note, storedAt, dropped });
  // Left to itself the transaction waits for the page's next turn, which a closing page doesn't have.
  writing.commit();
  await Promise.all([put, writing.done]);
}

export const forgetUnsavedNote = async (id: string): Promise<void> => (await database()).delete('notes', id);

/** Saves what the last run left unsaved. Where the note has changed meanwhile, its words become a note of their own. */
export async function recoverUnsavedNotes(): Promise<void> {
  for (const { note, storedAt, dropped } of await (await database()).getAll('notes')) {
    const stored = await getIdeaItem(note.id);
    const { title, body, tags } = note;
    if (!stored || stored.updatedAt === storedAt) await saveIdeaItem(note, dropped);
    else if (stored.body !== body || stored.title !== title.trim())
      await saveIdeaItem(emptyIdeaItem({ title, body, tags }));
    await forgetUnsavedNote(note.id);
  }
}
