// Short notes on a sermon, kept among the research records, each perhaps with the dictionary entry that it is about.
import { create } from 'zustand';
import { api } from '../../api';
import { sermonStudyTexts } from '../../i18n';
import {
  announce,
  type Fields,
  isPlainObject,
  jsonReader,
  listOf,
  pickTexts,
  storedValue,
  textOf,
} from '../../platform';
import { parseNestedJsonObject } from '../text/jsonFields';

const NOTE_TYPE = 'sermon_research_note';
const NAMED_CHARS = 60;

export interface ResearchNote {
  id: string;
  text: string;
  /** The linked dictionary entry. */
  source: string;
  createdAt: string;
}

interface Draft {
  text: string;
  sourceId: string;
}

export const EMPTY_NOTE: Draft = { text: '', sourceId: '' };

const storedDrafts = storedValue<Readonly<Record<string, Draft>>>({
  key: 'halvenmoor.sermonResearchNotes.unsaved.v1',
  read: jsonReader((all) =>
    isPlainObject(all)
      ? Object.fromEntries(
          Object.entries(all).map(([id, draft]) => [
            id,
            isPlainObject(draft) ? { text: textOf(draft.text), sourceId: textOf(draft.sourceId) } : EMPTY_NOTE,
          ]),
        )
      : undefined,
  ),
  write: JSON.stringify,
  fallback: {},
  keepsUnreadable: true,
});

/** What was typed and not saved, for each sermon. */
export const useNoteDrafts = create(() => storedDrafts.get());

export function setNoteDraft(sermonId: string, change: Partial<Draft>): void {
  const { [sermonId]: before = EMPTY_NOTE, ...others } = useNoteDrafts.getState();
  const draft = { ...before, ...change };
  const drafts = draft.text || draft.sourceId ? { ...others, [sermonId]: draft } : others;
  useNoteDrafts.setState(drafts, true);
  storedDrafts.set(drafts);
  announce('halvenmoor:work-typed');
}

const recordsOf = async (type: string): Promise<Fields[]> =>
  listOf((await api.getRecords(type)).data).filter(isPlainObject);

const loadEntries = async () =>
  (await recordsOf('dictionary')).map(({ id, query }) => ({ id: textOf(id), query: textOf(query) }));

/** The sermon's notes, the newest first, and the dictionary entries that a note can name. */
export async function loadResearchNotes(sermonId: string) {
  const [records, entries] = await Promise.all([recordsOf(NOTE_TYPE), loadEntries()]);
  const notes = records.flatMap((record): ResearchNote[] => {
    const content = parseNestedJsonObject(record.content);
    if (!record.id || content?.sermonId !== sermonId || typeof content.text !== 'string') return [];
    const createdAt = textOf(record.created_at) || textOf(content.createdAt);
    return [{ id: textOf(record.id), text: content.text, source: textOf(content.sourceQuery), createdAt }];
  });
  return {
    notes: notes.toSorted((a, b) => (a.createdAt < b.createdAt ? 1 : a.createdAt > b.createdAt ? -1 : 0)),
    entries,
  };
}

interface NewNote {
  sermonId: string;
  sermonTitle: string;
  bibleReference: string;
  text: string;
  /** Of the dictionary entry that it is about. */
  sourceId?: string;
}

/** A note counts as saved once the store gives it back as it was. */
export async function saveResearchNote({ sourceId, ...note }: NewNote): Promise<void> {
  const source = sourceId ? (await loadEntries()).find(({ id }) => id === sourceId) : undefined;
  const content = JSON.stringify({
    version: 1,
    sermonId: note.sermonId,
    sermonTitle: note.sermonTitle,
    bibleReference: note.bibleReference,
    sourceRecordId: source?.id ?? '',
    sourceQuery: source?.query ?? '',
    text: note.text,
    createdAt: new Date().toISOString(),
  });
  const name = note.sermonTitle || pickTexts(sermonStudyTexts).researchNotes.unnamed;
  const query = `${name}: ${note.text.trim().slice(0, NAMED_CHARS)}`;
  const id = textOf((await api.saveRecord({ type: NOTE_TYPE, query, content })).data.id);
  if (!id) throw new Error('Saved note ID was not returned.');
  const { data }: { data: unknown } = await api.getRecordDetails(id);
  const stored = isPlainObject(data) && isPlainObject(data.record) ? data.record : data;
  const read = isPlainObject(stored) ? parseNestedJsonObject(stored.content) : null;
  if (JSON.stringify(read) !== content) throw new Error('Saved note did not match the database read-back.');
}

export const deleteResearchNote = (id: string) => api.deleteRecord(id);
export const restoreResearchNote = (id: string) => api.restoreRecord(id);
