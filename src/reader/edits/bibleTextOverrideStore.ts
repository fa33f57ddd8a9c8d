import { verseEditStoreTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import {
  applySpacingPatch,
  fnv1a64Hex,
  letterFingerprint,
  normalizeVersionCode,
  sameLettersIgnoringWhitespace,
  type VersionEditSettings,
} from '../../scripture';
import {
  type BibleEditRecord,
  type BibleVersionEditSettings,
  defaultVersionSettings,
  type EditedPlace,
  type LetterEdit,
  resolveVerseHeads,
  type SpacingEdit,
  type UndoMarker,
  type VerseRecord,
  verseKeyOf,
} from './bibleEditRecord';
import { validateOverrideRecord } from './checkEditRecord';
import { getBibleEditDevice } from './editDevice';
import { announceOverrideChange, getUneditedBibles } from './editNews';
import { changeRecords, hasRecords, readRecords, recordsUnder, settingsOf } from './editRecords';

/** The edits of a Bible that take effect, by `verseKey`. */
export interface BibleEdits {
  settings: BibleVersionEditSettings | null;
  verses: Map<string, SpacingEdit>;
  texts: Map<string, LetterEdit>;
}

export const loadAllOverrideRecords = (): Promise<BibleEditRecord[]> => readRecords(recordsUnder());

/** All edits of a Bible, or only those of one chapter, which takes no longer however many there are. */
export async function loadOverrides(
  versionCode: string,
  chapter?: { book: string; chapter: number },
): Promise<BibleEdits> {
  const code = normalizeVersionCode(versionCode);
  const edits: BibleEdits = { settings: null, verses: new Map(), texts: new Map() };
  const unedited = getUneditedBibles();
  if (unedited.has(code)) return edits;
  const records = await (chapter
    ? readRecords(settingsOf(code), recordsUnder(code, chapter.book, chapter.chapter))
    : readRecords(recordsUnder(code)));
  if (!records.length && !(await hasRecords(recordsUnder(code)))) unedited.add(code);
  for (const record of records) if (record.kind === 'version') edits.settings = record;
  for (const [key, head] of resolveVerseHeads(records)) {
    if (head.kind === 'verse') edits.verses.set(key, head);
    if (head.kind === 'verseText') edits.texts.set(key, head);
  }
  return edits;
}

/** Later than what it replaces, also when that came from a device whose clock is ahead. */
const nextEditClock = (replaced: BibleEditRecord | undefined): number =>
  Math.max(Date.now(), (replaced?.updatedAt ?? -1) + 1);

const undoMarker = (head: VerseRecord, dev: string): UndoMarker => {
  const { versionCode, book, chapter, verse } = head;
  return { kind: 'verseTomb', schema: 1, versionCode, book, chapter, verse, updatedAt: nextEditClock(head), dev };
};

export type EditRefusal = 'invalid' | 'fingerprint' | 'not-space-change' | 'not-text-change';

function refusalOf(place: EditedPlace, original: string, edit: SpacingEdit | LetterEdit): EditRefusal | null {
  if (!validateOverrideRecord(edit) || verseKeyOf(edit) !== verseKeyOf(place)) return 'invalid';
  if (edit.kind === 'verse') {
    if (letterFingerprint(original) !== edit.baseFingerprint) return 'fingerprint';
    return applySpacingPatch(original, edit.patch) === null ? 'not-space-change' : null;
  }
  if (fnv1a64Hex(original) !== edit.baseFingerprint) return 'fingerprint';
  return sameLettersIgnoringWhitespace(original, edit.text) ? 'not-text-change' : null;
}

/** Stores the edit of a verse in place of any other; null gives the verse its original text back. */
export async function saveVerseEdit(
  place: EditedPlace,
  original: string,
  next: SpacingEdit | LetterEdit | null,
): Promise<{ ok: true } | { ok: false; reason: EditRefusal }> {
  const reason = next && refusalOf(place, original, next);
  if (reason) return { ok: false, reason };
  const { dev } = await getBibleEditDevice();
  const code = normalizeVersionCode(place.versionCode);
  const { add } = await changeRecords([recordsUnder(code, place.book, place.chapter, place.verse)], (records) => {
    const head = resolveVerseHeads(records).get(verseKeyOf(place));
    if (next) return { remove: records, add: [{ ...next, updatedAt: nextEditClock(head), dev }] };
    if (!head || head.kind === 'verseTomb') return { remove: records.filter((record) => record !== head), add: [] };
    return { remove: records, add: [undoMarker(head, dev)] };
  });
  // A screen may still show an edit that is gone.
  if (!add.length) announceOverrideChange([code]);
  return { ok: true };
}

/**
 * Stores what the spacing rules found. Verses that the user has edited by hand keep their edit, also when that was done
 * after the rules had looked at them. With `originals`, the texts by `verseKey`, a patch must fit its verse.
 */
export async function saveVerseOverrides(
  given: readonly SpacingEdit[],
  originals?: ReadonlyMap<string, string>,
): Promise<{ saved: number; rejected: number; rejectedKeys: string[] }> {
  const isSound = (edit: SpacingEdit) => {
    if (validateOverrideRecord(edit)?.kind !== 'verse') return false;
    const original = originals?.get(verseKeyOf(edit));
    return !originals || (original !== undefined && !refusalOf(edit, original, edit));
  };
  const edits = given.filter(isSound);
  const { dev } = await getBibleEditDevice();
  const codes = [...new Set(edits.map(({ versionCode }) => versionCode))];
  const { add } = await changeRecords(
    codes.map((code) => recordsUnder(code)),
    (records) => {
      const heads = resolveVerseHeads(records);
      const accepted = new Map<string, SpacingEdit>();
      for (const edit of edits) {
        const key = verseKeyOf(edit);
        const head = heads.get(key);
        const isByHand = head?.kind === 'verseText' || (head?.kind === 'verse' && head.origin === 'manual');
        const wasUndoneSince = head?.kind === 'verseTomb' && head.updatedAt > edit.updatedAt;
        if (!isByHand && !wasUndoneSince) accepted.set(key, { ...edit, updatedAt: nextEditClock(head), dev });
      }
      return {
        remove: records.filter(
          (record) => (record.kind === 'verse' || record.kind === 'verseTomb') && accepted.has(verseKeyOf(record)),
        ),
        add: [...accepted.values()],
      };
    },
  );
  const saved = new Set(add.map((record) => record.kind === 'verse' && verseKeyOf(record)));
  const rejectedKeys = given.map(verseKeyOf).filter((key) => !saved.has(key));
  return { saved: add.length, rejected: rejectedKeys.length, rejectedKeys };
}

/** Removes the edits of one kind from a Bible, and leaves word of it for other devices. Gives how many there were. */
async function removeEdits(versionCode: string, isRemoved: (record: BibleEditRecord) => boolean): Promise<number> {
  const { dev } = await getBibleEditDevice();
  const { remove } = await changeRecords([recordsUnder(normalizeVersionCode(versionCode))], (records) => {
    const undone = [...resolveVerseHeads(records).values()].filter(isRemoved);
    return { remove: records.filter(isRemoved), add: undone.map((head) => undoMarker(head, dev)) };
  });
  return remove.length;
}

/** Removes the corrected spacing of a Bible, or of one run of the rules. */
export const deleteVerseOverrides = (versionCode: string, batchId?: string): Promise<number> =>
  removeEdits(versionCode, (record) => record.kind === 'verse' && (!batchId || record.batchId === batchId));

export const deleteVerseTextEdits = (versionCode: string): Promise<number> =>
  removeEdits(versionCode, (record) => record.kind === 'verseText');

/** Settings that aren't named stay as they are stored: a screen may not have read them yet. */
export async function changeVersionSettings(versionCode: string, changed: Partial<VersionEditSettings>): Promise<void> {
  const { dev } = await getBibleEditDevice();
  await changeRecords([settingsOf(normalizeVersionCode(versionCode))], (stored) => {
    const before = stored.find((record) => record.kind === 'version') ?? defaultVersionSettings(versionCode);
    const next = { ...before, ...changed, useIn: { ...before.useIn, ...changed.useIn } };
    const checked = validateOverrideRecord({ ...next, updatedAt: nextEditClock(stored[0]), dev });
    if (!checked) throw new Error(pickTexts(verseEditStoreTexts).badSettings);
    return { remove: stored, add: [checked] };
  });
}
