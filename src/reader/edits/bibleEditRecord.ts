import {
  normalizeVersionCode,
  type SpacingPatch,
  type TextPurpose,
  type VersionEditSettings,
  verseKey,
} from '../../scripture';

export interface EditedPlace {
  versionCode: string;
  /** Canonical Korean name. */
  book: string;
  chapter: number;
  verse: number;
}

interface Stamp {
  /** Milliseconds since 1970; never goes back for a verse. */
  updatedAt: number;
  /** The device that wrote it. */
  dev?: string;
}

/** Other spaces in a verse. */
export interface SpacingEdit extends EditedPlace, Stamp {
  kind: 'verse';
  schema: 1;
  patch: SpacingPatch;
  /** Of the original's letters. */
  baseFingerprint: string;
  origin: 'manual' | 'rule';
  /** The run of the spacing rules that it came with. */
  batchId?: string;
}

/** Another text in place of a verse. */
export interface LetterEdit extends EditedPlace, Stamp {
  kind: 'verseText';
  schema: 2;
  localOnly: true;
  text: string;
  /** Of the original with its spaces. */
  baseFingerprint: string;
  origin: 'manual';
}

/** Says that the edit of a verse was removed, so that it goes on the user's other devices, too. */
export interface UndoMarker extends EditedPlace, Stamp {
  kind: 'verseTomb';
  schema: 1;
  dev: string;
}

export interface BibleVersionEditSettings extends VersionEditSettings, Stamp {
  kind: 'version';
  schema: 1;
  versionCode: string;
  useIn: Record<TextPurpose, boolean>;
  /** Kept for the device that set it; nothing here reads it. */
  sourceApply: boolean;
}

export type VerseRecord = SpacingEdit | LetterEdit | UndoMarker;
export type BibleEditRecord = VerseRecord | BibleVersionEditSettings;

export const isVerseRecord = (record: BibleEditRecord): record is VerseRecord => record.kind !== 'version';
export const verseKeyOf = ({ versionCode, book, chapter, verse }: EditedPlace): string =>
  verseKey(versionCode, book, chapter, verse);

/** The verse that a record is about, or the Bible whose settings it holds. */
export const subjectOf = (record: BibleEditRecord): string =>
  isVerseRecord(record) ? verseKeyOf(record) : record.versionCode;

const RANKS = { version: 0, verse: 0, verseText: 1, verseTomb: 2 };

/** Positive when `a` is newer. Every device must come to the same answer, also for records of one moment. */
export function compareClock(a: BibleEditRecord, b: BibleEditRecord): number {
  const [devA, devB] = [a.dev ?? '', b.dev ?? ''];
  return a.updatedAt - b.updatedAt || Number(devA > devB) - Number(devA < devB) || RANKS[a.kind] - RANKS[b.kind];
}

/** The newest record on each verse, by `verseKey`, and on each Bible's settings, by its code. */
export function newestBySubject<Kept extends BibleEditRecord>(records: Iterable<Kept>): Map<string, Kept> {
  const newest = new Map<string, Kept>();
  for (const record of records) {
    const subject = subjectOf(record);
    const known = newest.get(subject);
    if (!known || compareClock(record, known) > 0) newest.set(subject, record);
  }
  return newest;
}

/** The newest record of each verse: only these take effect. */
export const resolveVerseHeads = (records: readonly BibleEditRecord[]): Map<string, VerseRecord> =>
  newestBySubject(records.filter(isVerseRecord));

/** What holds for a Bible that the user never set up. */
export const defaultVersionSettings = (versionCode: string): BibleVersionEditSettings => ({
  kind: 'version',
  schema: 1,
  versionCode: normalizeVersionCode(versionCode),
  enabled: true,
  useIn: { reader: true, sermon: true, ppt: true, tts: true },
  markInOutput: false,
  sourceApply: false,
  updatedAt: 0,
});
