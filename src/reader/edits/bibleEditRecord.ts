import {
  normalizeVersionCode,
  type SpacingPatch,
  type TextPurpose,
  type VersionEditSettings,
  verseKey,
} from '../../scripture';

export interface VersePlace {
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
export interface SpacingEdit extends VersePlace, Stamp {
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
export interface LetterEdit extends VersePlace, Stamp {
  kind: 'verseText';
  schema: 2;
  localOnly: true;
  text: string;
  /** Of the original with its spaces. */
  baseFingerprint: string;
  origin: 'manual';
}

/** Says that the edit of a verse was removed, so that it goes on the user's other devices, too. */
export interface UndoMarker extends VersePlace, Stamp {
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
export const verseKeyOf = ({ versionCode, book, chapter, verse }: VersePlace): string =>
  verseKey(versionCode, book, chapter, verse);

const RANKS = { version: 0, verse: 0, verseText: 1, verseTomb: 2 };

/** Positive when `a` is newer. Every device must come to the same answer, also for records of one moment. */
export function compareClock(a: BibleEditRecord, b: BibleEditRecord): number {
  const [devA, devB] = [a.dev ?? '', b.dev ?? ''];
  return a.updatedAt - b.updatedAt || Number(devA > devB) - Number(devA < devB) || RANKS[a.kind] - RANKS[b.kind];
}

export function newestOf<Kept extends BibleEditRecord>(records: Iterable<Kept>): Kept | undefined {
  let newest: Kept | undefined;
  for (const record of records) if (!newest || compareClock(record, newest) > 0) newest = record;
  return newest;
}

/** The newest record of each verse, by `verseKey`: only these take effect. */
export function resolveVerseHeads(records: readonly BibleEditRecord[]): Map<string, VerseRecord> {
  const heads = new Map<string, VerseRecord>();
  for (const record of records) {
    if (!isVerseRecord(record)) continue;
    const key = verseKeyOf(record);
    const head = heads.get(key);
    if (!head || compareClock(record, head) > 0) heads.set(key, record);
  }
  return heads;
}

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
