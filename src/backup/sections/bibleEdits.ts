import {
  exportBackupRecords,
  importOverridesFromBackup,
  importTextEditsFromBackup,
  importTombsFromBackup,
  mergeRemoteBibleEdits,
  readRawOverrideRecordsStrict,
  replaceAllOverrideRecords,
  replaceAllTextEditRecords,
  replaceAllTombRecords,
  writeRawOverrideRecords,
} from '../../reader';
import { BIBLE_EDIT_LISTS, type RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';
import type { Section } from './section';

const LISTS = {
  'bible-overrides': { check: importOverridesFromBackup, replace: replaceAllOverrideRecords },
  'bible-text-edits': { check: importTextEditsFromBackup, replace: replaceAllTextEditRecords },
  'bible-edit-tombs': { check: importTombsFromBackup, replace: replaceAllTombRecords },
};

/** Undo markers belong to the edits: a backup with edits and without markers clears them. */
function listsOf({ bibleEdits = {} }: RestorePayload) {
  const lists = Object.keys(bibleEdits).length ? { 'bible-edit-tombs': [], ...bibleEdits } : bibleEdits;
  return BIBLE_EDIT_LISTS.filter((name) => name in lists).map((name) => ({ ...LISTS[name], list: lists[name] }));
}

export const bibleEdits: Section<Awaited<ReturnType<typeof readRawOverrideRecordsStrict>> | null> = {
  name: 'verse edits',

  async count(into) {
    const { overrides, textEdits } = await exportBackupRecords();
    into.bibleEdits = [overrides, textEdits];
  },

  async read(into) {
    const { overrides, textEdits, tombs } = await exportBackupRecords().catch((error) => {
      throw refusal('BIBLE_EDITS_UNREADABLE', {}, error);
    });
    into.bibleEdits = { 'bible-overrides': overrides, 'bible-text-edits': textEdits, 'bible-edit-tombs': tombs };
  },

  async check(payload) {
    for (const { check, list } of listsOf(payload)) check(list);
  },

  snapshot: async (payload) => (listsOf(payload).length ? readRawOverrideRecordsStrict() : null),

  async replace(payload, before) {
    for (const { replace, list } of listsOf(payload)) await replace(list);
    if (!payload.keepsLater) return;
    const own = (before ?? []).filter((record) => ['verse', 'verseText'].includes(Object(record).kind));
    // Each by itself, and of any date: one that can't be read keeps no other from staying.
    await mergeRemoteBibleEdits(
      own.map((record) => [record]),
      { now: Infinity },
    );
  },

  putBack: async (records) => records && writeRawOverrideRecords(records),
};
