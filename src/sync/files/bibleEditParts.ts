/*
 * Turns Bible edit records into the texts of part files and reads such files back. On sending, the
 * records are put in canonical order and hashed, then cut into parts that all carry the same hash.
 * On receiving, the file names are grouped into generations first, and a part's text is then
 * checked against its own name. The order and the JSON text must come out alike on every device,
 * because the hash is computed again from the received entries.
 */
import { fileExchangeTexts } from '../../i18n';
import { isPlainObject, pickTexts } from '../../platform';
import type { BibleEditRecord } from '../../reader';
import { type ChangeFile, type ChangeFileKind, sha256Text } from './changeFolder';

/**
 * Must stay in step with bibleEditFileName, which pads the generation to ten digits and the part
 * to two.
 */
const BIBLE_EDIT_FILE_RE = /^halvenmoor-bibleedits-([0-9a-f]{16})-(\d{10})-(\d{2})\.hvbe$/;
const BIBLE_EDIT_FORMAT = 'halvenmoor.bible-edits.v1';
/**
 * Counts the plain text before sealing: 3,670,016 bytes.
 */
export const BIBLE_EDIT_PART_MAX_BYTES = 3.5 * 1024 * 1024;
const BIBLE_EDIT_MAX_PARTS = 16;
/** Kept free in each part for what stands around its entries. */
const HEADER_BYTES = 1024;

export const BIBLE_EDIT_FILES: ChangeFileKind = {
  prefix: 'halvenmoor-bibleedits-',
  pattern: BIBLE_EDIT_FILE_RE,
  most: 250,
};

interface PartName {
  /** The device that wrote it. */
  dev: string;
  gen: number;
  part: number;
}

export interface BibleEditPart extends PartName {
  parts: number;
  /**
   * Covers the entries of the whole generation, not just those of this part, so it is the same in
   * all its parts.
   */
  stateHash: string;
  createdAt: string;
  /**
   * Checked to be an array, but what stands in it is not looked at here.
   */
  entries: unknown[];
}

export class BibleEditTooLargeError extends Error {
  override name = 'BibleEditTooLargeError';
  constructor() {
    super(pickTexts(fileExchangeTexts).edits.tooLarge);
  }
}

export const bibleEditFileName = ({ dev, gen, part }: PartName): string =>
  `halvenmoor-bibleedits-${dev}-${String(gen).padStart(10, '0')}-${String(part).padStart(2, '0')}.hvbe`;

export function parseBibleEditName(name: string): PartName | null {
  // A name that doesn't match leaves dev at '', which leads to null. Ten digits are well within
  // what Number holds exactly.
  const [, dev = '', gen, part] = BIBLE_EDIT_FILE_RE.exec(name) ?? [];
  return dev ? { dev, gen: Number(gen), part: Number(part) } : null;
}

/**
 * Compares code units rather than by locale, since a language setting must not change the order.
 */
const compare = (a: string, b: string) => (a < b ? -1 : Number(a > b));

/** The same text on every device, whatever the order in which the fields were written. */
export function canonicalJson(value: unknown): string {
  // In an array undefined becomes null, while below an undefined member is left out, as
  // JSON.stringify does: {b: 1, a: undefined} gives {"b":1}.
  if (Array.isArray(value)) return `[${value.map((member) => canonicalJson(member ?? null)).join(',')}]`;
  if (!isPlainObject(value)) return JSON.stringify(value);
  const members = Object.entries(value).filter(([, member]) => member !== undefined);
  members.sort(([a], [b]) => compare(a, b));
  return `{${members.map(([key, member]) => `${JSON.stringify(key)}:${canonicalJson(member)}`).join(',')}}`;
}

/**
 * Null keeps a record out of the entries. The numbers aren't padded, so verse 10 sorts before
 * verse 2; that does no harm, as the order has to be the same everywhere, not natural.
 */
function sortKey(record: BibleEditRecord): string | null {
  if (record.kind === 'version') return `s|${record.versionCode}`;
  if (!['verse', 'verseText', 'verseTomb'].includes(record.kind)) return null;
  return `v|${record.versionCode}|${record.book}|${record.chapter}|${record.verse}`;
}

export const hashOfEntries = (entries: readonly string[]): Promise<string> => sha256Text(`[${entries.join(',')}]`);

export async function canonicalizeBibleEditRecords(records: readonly BibleEditRecord[]) {
  const keyed = records.flatMap((record) => {
    const key = sortKey(record);
    return key === null ? [] : [{ key, entry: canonicalJson(record) }];
  });
  // The three verse kinds share one key for the same verse, so the entry text decides between
  // them. Without it the hash would depend on the input order.
  keyed.sort((a, b) => compare(a.key, b.key) || compare(a.entry, b.entry));
  const entries = keyed.map(({ entry }) => entry);
  return { entries, stateHash: await hashOfEntries(entries) };
}

/** One generation: everything that this device has edited, in as many texts as it takes. */
export function buildBibleEditParts(
  { entries, stateHash }: Awaited<ReturnType<typeof canonicalizeBibleEditRecords>>,
  { dev, gen, createdAt }: { dev: string; gen: number; createdAt: string },
): string[] {
  const encoder = new TextEncoder();
  const most = BIBLE_EDIT_PART_MAX_BYTES - HEADER_BYTES;
  // Starts with one empty slice, so a device without any edits still sends one part with no
  // entries.
  const slices: string[][] = [[]];
  let size = 0;
  for (const entry of entries) {
    // The extra byte is for the comma. With 3,670,016 − 1,024 = 3,668,992 bytes free, an entry of
    // exactly that length counts as one more and is refused.
    const bytes = encoder.encode(entry).length + 1;
    if (bytes > most) throw new BibleEditTooLargeError();
    if (size > 0 && size + bytes > most) {
      slices.push([]);
      size = 0;
    }
    slices.at(-1)?.push(entry);
    size += bytes;
  }
  const parts = slices.length;
  if (parts > BIBLE_EDIT_MAX_PARTS) throw new BibleEditTooLargeError();
  return slices.map((slice, part) => {
    const head = JSON.stringify({ format: BIBLE_EDIT_FORMAT, dev, gen, part, parts, stateHash, createdAt });
    // Drops the closing brace of the head and appends the entries as they are, so the very texts
    // that were hashed are sent.
    return `${head.slice(0, -1)},"entries":[${slice.join(',')}]}`;
  });
}

/** Throws for anything but the part that its name tells. Nobody reads why: the device counts as unreadable. */
export function parseBibleEditPart(text: string, fileName: string): BibleEditPart {
  const name = parseBibleEditName(fileName);
  const value: unknown = JSON.parse(text);
  const given = isPlainObject(value) ? value : {};
  const { parts, stateHash, createdAt, entries } = given;
  // The head must repeat device, generation and part from the file name, so a renamed file fails.
  // Part numbers start at 0: part 1 needs a total of at least 2.
  const isSound =
    name &&
    given.format === BIBLE_EDIT_FORMAT &&
    given.dev === name.dev &&
    given.gen === name.gen &&
    given.part === name.part &&
    Number.isInteger(parts) &&
    Number(parts) > name.part &&
    Number(parts) <= BIBLE_EDIT_MAX_PARTS &&
    /^[\da-f]{64}$/.test(String(stateHash)) &&
    typeof createdAt === 'string' &&
    Array.isArray(entries);
  if (!isSound) throw new Error(`Not a part of Bible edits: ${fileName}`);
  return { ...name, parts: Number(parts), stateHash: String(stateHash), createdAt, entries };
}

export interface Generation {
  gen: number;
  /** In the order of their parts. */
  files: ChangeFile[];
}

/** What each other device has written and may be whole, its newest first. */
export function listBibleEditGenerations(files: readonly ChangeFile[], ownDev: string): Map<string, Generation[]> {
  const byDevice = new Map<string, Map<number, Map<number, ChangeFile>>>();
  for (const file of files) {
    const name = parseBibleEditName(file.name);
    if (!name || name.dev === ownDev) continue;
    const generations = byDevice.get(name.dev) ?? new Map<number, Map<number, ChangeFile>>();
    const parts = generations.get(name.gen) ?? new Map<number, ChangeFile>();
    // A drive may hold two files of one name; the first one listed is taken.
    if (!parts.has(name.part)) parts.set(name.part, file);
    byDevice.set(name.dev, generations.set(name.gen, parts));
  }
  // Keeps a generation whose parts run from 0 without a gap: 0 and 1 pass, 0 and 2 don't. A
  // missing last part can't be seen from the names; it shows once the parts are read and tell
  // their total.
  const whole = (generations: Map<number, Map<number, ChangeFile>>) =>
    [...generations]
      .map(([gen, parts]) => ({
        gen,
        files: [...parts.keys()].sort((a, b) => a - b).map((part) => ({ part, file: parts.get(part) })),
      }))
      .filter(({ files: listed }) => listed.every(({ part }, index) => part === index))
      .map(({ gen, files: listed }) => ({ gen, files: listed.flatMap(({ file }) => file ?? []) }))
      .sort((a, b) => b.gen - a.gen);
  return new Map(
    [...byDevice]
      .map(([dev, generations]) => [dev, whole(generations)] as const)
      .filter(([, found]) => found.length > 0),
  );
}
