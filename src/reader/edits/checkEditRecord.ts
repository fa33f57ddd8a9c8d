/*
 * Rebuilds values of unknown shape as edit records, or gives null when one breaks a rule. The
 * stamp is checked first, then the kind decides: the settings of a Bible have a branch of their
 * own, while the verse kinds share the check of the place. Each result is built anew from checked
 * fields, so unknown extra fields fall away. Nothing is stored here, and the caller decides what
 * null leads to: a merge refuses the whole list, a restore throws.
 */
import { isPlainObject } from '../../platform';
import { normalizeVersionCode, type SpacingPatch, type TextPurpose, validateVerseTextEdit } from '../../scripture';
import type { BibleEditRecord, EditedPlace } from './bibleEditRecord';

/** Four books were once written differently here; their edits must still meet the verses. */
const EARLIER_BOOK_NAMES: ReadonlyMap<string, string> = new Map([
  ['예레미야 애가', '예레미야애가'],
  ['요한1서', '요한일서'],
  ['요한2서', '요한이서'],
  ['요한3서', '요한삼서'],
]);

const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';
/**
 * No bar, because parts of a place are joined with it into keys, as in `readOriginals`; a bar
 * inside a name could make two places share one key.
 */
const isKeyText = (value: unknown): value is string => isText(value) && value.length <= 64 && !value.includes('|');
const isCount = (value: unknown): value is number => Number.isInteger(value) && Number(value) >= 1;
/**
 * Infinity must fail: as a time it would win against every later edit.
 */
const isTime = (value: unknown): value is number => Number.isFinite(value) && Number(value) >= 0;
/** Fingerprints and device ids. */
const isHex16 = (value: unknown): value is string => typeof value === 'string' && /^[0-9a-f]{16}$/.test(value);

/**
 * An empty gap fails too, as do line breaks and runs of five or more.
 */
export const isStorableGap = (ws: unknown): ws is string => typeof ws === 'string' && /^[ \t\u00A0]{1,4}$/.test(ws);

function checkPatch(value: unknown): SpacingPatch | null {
  if (!isPlainObject(value)) return null;
  const { fingerprint, length, edits } = value;
  if (!isHex16(fingerprint) || !Number.isInteger(length) || !Array.isArray(edits)) return null;
  const letters = Number(length);
  // A text of 3 letters has 4 places for a gap, 0 to 3, so more than 4 edits can't be right.
  if (letters < 0 || edits.length > letters + 1) return null;
  const checked: SpacingPatch['edits'] = [];
  for (const edit of edits) {
    const { at, ws } = isPlainObject(edit) ? edit : {};
    // Positions must rise strictly, which also rules out duplicates. With 5 letters, 0, 2, 5
    // passes; 0, 2, 2 fails at the third edit, and 6 lies past the end.
    const isNext = Number.isInteger(at) && Number(at) > (checked.at(-1)?.at ?? -1) && Number(at) <= letters;
    if (!isNext || !isStorableGap(ws)) return null;
    checked.push({ at: Number(at), ws });
  }
  return { fingerprint, length: letters, edits: checked };
}

function checkPlace({ versionCode, book, chapter, verse }: Record<string, unknown>): EditedPlace | null {
  if (!isKeyText(versionCode) || !isKeyText(book) || !isCount(chapter) || !isCount(verse)) return null;
  return {
    versionCode: normalizeVersionCode(versionCode),
    book: EARLIER_BOOK_NAMES.get(book) ?? book,
    chapter,
    verse,
  };
}

/**
 * All four purposes must be there as booleans; a missing one isn't taken as false.
 */
function checkUseIn(value: unknown): Record<TextPurpose, boolean> | null {
  if (!isPlainObject(value)) return null;
  const { reader, sermon, ppt, tts } = value;
  const isSet = (flag: unknown) => typeof flag === 'boolean';
  return isSet(reader) && isSet(sermon) && isSet(ppt) && isSet(tts)
    ? { reader: reader === true, sermon: sermon === true, ppt: ppt === true, tts: tts === true }
    : null;
}

/** The record with exactly the fields of its kind; null for anything that breaks a rule of it. */
export function validateOverrideRecord(value: unknown): BibleEditRecord | null {
  if (!isPlainObject(value)) return null;
  // A missing schema counts as 1. Undo markers are held against `value.schema` itself, so they
  // must spell it out.
  const { kind, schema = 1, updatedAt, dev, baseFingerprint, origin } = value;
  if (!isTime(updatedAt) || !(dev === undefined || isHex16(dev))) return null;
  const stamp = { updatedAt, ...(dev !== undefined && { dev }) };

  if (kind === 'version') {
    const { versionCode, enabled, markInOutput, sourceApply, markUserModified } = value;
    const useIn = checkUseIn(value.useIn);
    // This flag may be missing. It then stays out of the result, so that nobody takes a default
    // for the user's choice.
    const flags = [enabled, markInOutput, sourceApply, markUserModified ?? true];
    if (schema !== 1 || !isKeyText(versionCode) || !useIn || !flags.every((flag) => typeof flag === 'boolean'))
      return null;
    return {
      kind,
      schema,
      versionCode: normalizeVersionCode(versionCode),
      enabled: enabled === true,
      useIn,
      markInOutput: markInOutput === true,
      sourceApply: sourceApply === true,
      ...(typeof markUserModified === 'boolean' && { markUserModified }),
      ...stamp,
    };
  }

  const place = checkPlace(value);
  if (!place) return null;
  if (kind === 'verseTomb')
    return value.schema === 1 && isHex16(dev) ? { kind, schema: 1, ...place, updatedAt, dev } : null;
  if (!isHex16(baseFingerprint)) return null;
  if (kind === 'verse') {
    const patch = checkPatch(value.patch);
    const { batchId } = value;
    // Only the form of the patch is checked. Whether it fits the verse takes the original text,
    // which `refusalOf` in the store has.
    if (schema !== 1 || !patch || (origin !== 'manual' && origin !== 'rule')) return null;
    if (batchId !== undefined && !isText(batchId)) return null;
    return { kind, schema, ...place, patch, baseFingerprint, origin, ...(batchId && { batchId }), ...stamp };
  }
  const { text, localOnly } = value;
  // An unknown kind also ends here and is refused.
  const isLetterEdit = kind === 'verseText' && schema === 2 && localOnly === true && origin === 'manual';
  if (!isLetterEdit || typeof text !== 'string' || !validateVerseTextEdit(text).ok) return null;
  return { kind, schema, localOnly, ...place, text, baseFingerprint, origin, ...stamp };
}
