// What was written in the open note but not saved yet, kept where it outlives a closed window or a crash.
import { unsavedCopies } from '../../platform';
import { type IdeaItem, type IdeaMedium, ideaContent, newIdeaId } from './store/ideaItem';
import { getIdeaItem, saveIdeaItem } from './store/sermonIdeaBankService';

interface UnsavedNote {
  note: IdeaItem;
  /** When the stored note was written that this one began with. */
  storedAt?: string;
  dropped: readonly IdeaMedium[];
}

const copies = unsavedCopies<UnsavedNote>('halvenmoor-unsaved-idea-notes', { store: 'notes', keyPath: 'note.id' });

export const keepUnsavedNote = ({ note, storedAt, dropped }: UnsavedNote): Promise<void> =>
  copies.keep({ note, storedAt, dropped });

export const forgetUnsavedNote = copies.forget;

/** Saves what the last run left unsaved. Where the note says something else by now, ours becomes a note of its own. */
export async function recoverUnsavedNotes(): Promise<void> {
  for (const { note, storedAt, dropped } of await copies.all()) {
    const stored = await getIdeaItem(note.id);
    if (!stored || stored.updatedAt === storedAt) await saveIdeaItem(note, dropped);
    else if (ideaContent(stored) !== ideaContent(note)) await saveIdeaItem({ ...note, id: newIdeaId('idea') });
    await forgetUnsavedNote(note.id);
  }
}
