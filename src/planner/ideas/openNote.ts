// The one note on the writing sheet. Whatever replaces it first ends its captures and saves it.
import { create } from 'zustand';
import { ideaBankTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  notify,
  pickTexts,
  savingRhythm,
  showConfirmDialog,
  taskQueue,
} from '../../platform';
import { noteRefusedWrite, noteStored, TRY_AGAIN_MS } from '../../storage';
import {
  detectIdeaDevice,
  emptyIdeaItem,
  type IdeaItem,
  type IdeaMedium,
  ideaContent,
  isBlankIdea,
  newIdeaId,
  stampNow,
  UNTITLED,
  VOICE_MEMO,
} from './store/ideaItem';
import { loadIdeaMedia, saveIdeaMediaFile, voiceMemoType } from './store/ideaMedia';
import {
  deleteIdeaItems,
  deleteIdeaMedia,
  getIdeaItem,
  onIdeaBankChanged,
  saveIdeaItems,
  trashIdeaItems,
} from './store/sermonIdeaBankService';
import { forgetUnsavedNote, keepUnsavedNote } from './unsavedNote';

const PAUSE_MS = 3000;

interface OpenNote {
  note: IdeaItem;
  isStored: boolean;
  /** When the stored note was written, as far as this sheet knows. */
  storedAt?: string;
  isChanged: boolean;
  /** Removed from the note; their bytes go when it is saved without them. */
  dropped: readonly IdeaMedium[];
  /** Why it isn't stored, until it is. */
  unsaved: string;
  /** What is going on, or how it went. */
  notice: string;
  /** Why what the user asked for wasn't done. It stays until they ask for something else, also while the note is saved. */
  problem: string;
}

const opened = (stored: IdeaItem | null) => ({
  note: stored ?? emptyIdeaItem(),
  isStored: stored !== null,
  storedAt: stored?.updatedAt,
  isChanged: false,
  dropped: [],
  unsaved: '',
});

export const useOpenNote = create<OpenNote>()(() => ({ ...opened(null), notice: '', problem: '' }));
const { getState, setState } = useOpenNote;
const inTurn = taskQueue();

export const tell = (notice: string) => setState({ notice, problem: '' });
export const complain = (problem: string) => setState({ notice: '', problem });

/** An empty sheet may lie there for days: a note is as old as its first word, unless the user has picked a day. */
const begun = ({ note, isStored, isChanged }: OpenNote): IdeaItem =>
  isStored || isChanged || note.createdAt !== note.updatedAt ? note : { ...note, ...stampNow() };

/** Who writes on a note in the trash wants to keep it, so that brings it back. */
export function editNote(change: Partial<IdeaItem> | ((note: IdeaItem) => Partial<IdeaItem>)): void {
  setState((open) => {
    const note = begun(open);
    const changes = typeof change === 'function' ? change(note) : change;
    return { note: { ...note, ...changes, deletedAt: '' }, isChanged: true };
  });
}

const MEDIA_LISTS = ['images', 'audios', 'videos'] as const;

/** The bytes go when the note is saved without them, so the way back has its own. */
export function removeMedium(medium: IdeaMedium): void {
  const { note } = getState();
  const isIt = ({ id }: IdeaMedium) => id === medium.id;
  const list = MEDIA_LISTS.find((name) => note[name].some(isIt));
  if (!list) return;
  const at = note[list].findIndex(isIt);
  const bytes = loadIdeaMedia(medium, 'mime' in medium ? String(medium.mime) : voiceMemoType(medium));
  editNote((now) => ({ [list]: now[list].filter((each) => !isIt(each)) }));
  setState(({ dropped }) => ({ dropped: [...dropped, medium] }));

  const putBack = async () => {
    const blob = await bytes;
    const filePath = blob && (await saveIdeaMediaFile(list === 'audios' ? 'audio' : list, blob, { isMove: true }));
    const again = { ...medium, ...(filePath && { filePath, blobId: '' }) };
    const withIt = (now: IdeaItem) => ({ [list]: [...now[list].slice(0, at), again, ...now[list].slice(at)] });
    if (getState().note.id === note.id) {
      editNote(withIt);
      return storeAndForget();
    }
    const stored = await getIdeaItem(note.id);
    if (stored) await saveIdeaItems([{ ...stored, ...withIt(stored) }]);
  };
  const t = pickTexts(ideaBankTexts);
  notify({ type: 'success', message: t.mediumRemoved, actionText: t.undo, onAction: () => void attempt(putBack) });
}

const captures = new Set<() => unknown>();

/** Until the returned function is called, the note isn't left before `end` has run and settled. */
export function holdNote(end: () => unknown): () => void {
  captures.add(end);
  return () => void captures.delete(end);
}

export const endCaptures = () => Promise.allSettled([...captures].map(async (end) => end()));

const isBlankNew = ({ note, isStored }: OpenNote) => !isStored && isBlankIdea(note);

/** What a sync or a restore has made of the stored note since: it becomes a note of its own beside the open one. */
async function writtenElsewhere({ note, isStored, storedAt }: OpenNote): Promise<IdeaItem[]> {
  const stored = isStored ? await getIdeaItem(note.id) : null;
  const isOthers = stored && stored.updatedAt !== storedAt && ideaContent(stored) !== ideaContent(note);
  return isOthers ? [{ ...stored, id: newIdeaId('idea') }] : [];
}

async function store(): Promise<void> {
  const open = getState();
  const { note, isChanged, dropped } = open;
  if (!isChanged) return;
  if (isBlankNew(open)) {
    await deleteIdeaMedia(dropped);
    return setState((now) => ({
      isChanged: now.note !== note,
      dropped: now.dropped.slice(dropped.length),
      unsaved: '',
    }));
  }
  try {
    const ours = { ...note, device: note.device || (await detectIdeaDevice()) };
    const [saved] = await saveIdeaItems([ours, ...(await writtenElsewhere(open))], dropped);
    noteStored(note.id);
    // What was typed meanwhile stays, and is saved the next time.
    setState((now) => ({
      isChanged: now.note !== note,
      isStored: true,
      storedAt: saved?.updatedAt,
      dropped: now.dropped.slice(dropped.length),
      unsaved: '',
    }));
  } catch (error) {
    noteRefusedWrite(note.id, error);
    const unsaved = fillTextPlaceholders(pickTexts(ideaBankTexts).saveFailed, { reason: errorMessage(error) });
    setState({ unsaved });
    throw new Error(unsaved);
  }
}

async function storeAndForget(): Promise<void> {
  const { id } = getState().note;
  await store();
  if (!getState().isChanged) await forgetUnsavedNote(id).catch((error) => console.warn('[unsaved note]', error));
}

async function settle(): Promise<void> {
  await endCaptures();
  while (getState().isChanged) await storeAndForget();
}

/** Gives whether it worked; why it didn't stands on the screen. */
const attempt = (task: () => Promise<unknown>): Promise<boolean> =>
  inTurn(task).then(
    () => true,
    (error) => {
      const message = errorMessage(error);
      if (message !== getState().unsaved) complain(message);
      return false;
    },
  );

export const saveNote = () =>
  attempt(() => {
    tell('');
    return storeAndForget();
  });

function keepCopy(): void {
  if (getState().isChanged && !isBlankNew(getState()))
    keepUnsavedNote(getState()).catch((error) => console.warn('[unsaved note]', error));
}

/**
 * Saves after a pause in the writing, until the returned function is called. A window can be closed without warning:
 * what isn't saved yet is copied while it is written.
 */
export function saveNoteInPauses(): () => void {
  let isOver = false;
  async function save(): Promise<void> {
    if (!(await attempt(storeAndForget)) && !isOver) rhythm.saveAfter(TRY_AGAIN_MS);
  }
  const rhythm = savingRhythm({ copy: keepCopy, save });
  const stop = useOpenNote.subscribe(({ note, isChanged }, before) => {
    if (note === before.note) return;
    if (!isChanged) return rhythm.stopSave();
    rhythm.copySoon();
    rhythm.saveAfter(PAUSE_MS);
  });
  window.addEventListener('pagehide', keepCopy);
  document.addEventListener('visibilitychange', keepCopy);
  return () => {
    isOver = true;
    stop();
    rhythm.stopCopy();
    rhythm.stopSave();
    window.removeEventListener('pagehide', keepCopy);
    document.removeEventListener('visibilitychange', keepCopy);
  };
}

export const putNoteAway = () => attempt(settle);

export async function saveNoteForExit(): Promise<void> {
  if (!(await putNoteAway())) throw new Error(getState().unsaved || getState().problem);
}

/** Without an id, a new note. */
export const openNote = (id?: string) =>
  attempt(async () => {
    await settle();
    setState({ ...opened(id ? await getIdeaItem(id) : null), notice: '', problem: '' });
  });

/** Shows what became of the stored note, unless the user is at work on it. */
async function catchUp(): Promise<void> {
  const { note, isStored, storedAt } = getState();
  if (!isStored) return;
  const stored = await getIdeaItem(note.id);
  const isSame = stored?.updatedAt === storedAt && stored?.deletedAt === note.deletedAt;
  if (isSame || getState().isChanged || captures.size) return;
  setState(opened(stored?.deletedAt && !note.deletedAt ? null : stored));
}

/** A sync or a restore changes notes too. Follows them until the returned function is called. */
export const followStoredNote = () => onIdeaBankChanged(() => void attempt(catchUp));

/** Changes stored notes. The open one is saved before, and afterwards shows what became of it. */
export const changeNotes = (change: () => Promise<unknown>) =>
  attempt(async () => {
    await settle();
    await change();
    await catchUp();
  });

export function ideaDisplayName(title: string): string {
  const t = pickTexts(ideaBankTexts);
  return !title || title === UNTITLED ? t.untitled : title === VOICE_MEMO ? t.voiceMemo : title;
}

export function askAbout(
  question: 'askTrash' | 'askDelete' | 'askEmptyTrash',
  notes: readonly Pick<IdeaItem, 'title'>[] = [],
): Promise<boolean> {
  const t = pickTexts(ideaBankTexts);
  const n = notes.length;
  return showConfirmDialog({
    title: n === 1 ? ideaDisplayName(notes[0]?.title ?? '') : undefined,
    message: fillTextPlaceholders(t[question], { n }),
    tone: 'danger',
    confirmLabel: t.delete,
  });
}

export async function deleteOpenNote(): Promise<void> {
  const { note } = getState();
  const { id, deletedAt } = note;
  if (deletedAt) {
    if (await askAbout('askDelete', [note])) await changeNotes(() => deleteIdeaItems([id]));
  } else if (await changeNotes(() => trashIdeaItems([id]))) tell(pickTexts(ideaBankTexts).trashed);
}
