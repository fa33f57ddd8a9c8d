import { expect, onTestFinished, test, vi } from 'vitest';
import { api } from '../../api';
import { onAppEvent } from '../../platform';
import { onThisDevice } from '../../platform/testing';
import {
  deleteResearchNote,
  loadResearchNotes,
  restoreResearchNote,
  saveResearchNote,
  setNoteDraft,
} from './researchNotes';

onThisDevice();

const note = { sermonId: 's1', sermonTitle: '길', bibleReference: '누가복음 24:13-35', text: ' 함께 걸으심 ' };

test('a note belongs to its sermon, names its entry, and counts only when the store kept it', async () => {
  const { id: sourceId } = (await api.saveRecord({ type: 'dictionary', query: '동행', content: '{}' })).data;
  await saveResearchNote({ ...note, sourceId });
  await saveResearchNote({ ...note, sermonId: 's2' });
  const { notes } = await loadResearchNotes('s1');
  expect(notes).toMatchObject([{ text: ' 함께 걸으심 ', source: '동행' }]);
  expect((await api.getRecords('sermon_research_note')).data).toHaveLength(2);
  await deleteResearchNote(notes[0]!.id);
  expect((await loadResearchNotes('s1')).notes).toEqual([]);
  await restoreResearchNote(notes[0]!.id);
  expect((await loadResearchNotes('s1')).notes).toEqual(notes);
  vi.spyOn(api, 'getRecordDetails').mockResolvedValue({ data: { record: { content: '{}' } } } as never);
  await expect(saveResearchNote(note)).rejects.toThrow('did not match');
});

test('a note that is only typed counts as work that waits for a backup', () => {
  const heard = vi.fn();
  onTestFinished(onAppEvent('halvenmoor:work-typed', heard));
  setNoteDraft('s1', { text: '함께' });
  expect(heard).toHaveBeenCalled();
});
