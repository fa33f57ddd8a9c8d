// From what the page has gathered to the file. This runs in the worker.
import { readDbPayload } from '../../storage';
import { stringifyWithBytes } from './backupJson';
import {
  ARCHIVE_KIND,
  BIBLE_EDIT_LISTS,
  type Gathered,
  type LeftOutOfBackup,
  MOST_ARCHIVE_BYTES,
  MOST_ARCHIVE_ENTRIES,
  type Row,
  rowsOf,
} from './content';
import { computeContentMac } from './contentMac';
import { shortDeck } from './deckTexts';
import { buildDesktopCopy } from './desktopCopy';
import { refusal } from './refusal';
import { encryptLocalBackup } from './sealedFile';
import { type BackupContentSummary, summarizeContent, total } from './summary';
import { mostZipBytes, writeZip, type ZipFiles } from './writeZip';

export interface ArchiveOrder {
  gathered: Gathered;
  /** Null for a plain ZIP. */
  key: string | null;
  deviceLabel: string;
  /**
   * Has an effect only together with a key.
   */
  withMac?: boolean;
  /**
   * Limit for the size that mostZipBytes gives, before any sealing; MOST_ARCHIVE_BYTES when
   * absent.
   */
  mostBytes?: number;
}

export interface BuiltArchive {
  data: Blob;
  summary: BackupContentSummary;
  leftOut: LeftOutOfBackup;
  /** Empty unless it was asked for. */
  contentMac: string;
  /**
   * False with a key, and also when the copy failed or would have broken a limit.
   */
  hasDesktopCopy: boolean;
}

/**
 * The working state of one build, with the databases already read into rows. leaveOutSome replaces
 * its members in place, so whatever was derived from it before must be made again.
 */
type Content = Omit<Gathered, 'databases'> & { sqlite: Record<string, Row> };

/** Slides as they are, and as they were before the AI changed them. */
const DECKS = /^halvenmoor\.pptStudio\.slides\.v3[.:]/;

const utf8 = (text: string) => new TextEncoder().encode(text);
const json = (value: unknown) => utf8(JSON.stringify(value));
const ideaMedia = ({ sqlite }: Content) => rowsOf(sqlite['idea-bank']?.blobs);
/** As Base64. */
const ideaMediaBytes = (content: Content) =>
  total(
    ideaMedia(content).map(({ data }) => (data instanceof Uint8Array ? (data.length * 4) / 3 : String(data).length)),
  );

/**
 * Puts brackets and commas between records that are JSON already, so they needn't be parsed or
 * joined into one string here. A list "a" with the records x and y and a null list "b" give
 * {"a":[x,y],"b":null}.
 */
function storesJson({ stores }: Content): Blob {
  const members = Object.entries(stores).map(([label, records], at) => [
    at ? ',' : '',
    `"${label}":`,
    ...(records ? ['[', ...records.flatMap((record, index) => (index ? [',', record] : [record])), ']'] : ['null']),
  ]);
  return new Blob(['{', ...members.flat(), '}']);
}

function summaryOf({ sqlite, stores, bibleEdits, local, books }: Content): BackupContentSummary {
  // Arrays of empty slots with the right length stand in for the records, so no Blob has to be
  // read for the summary.
  const lengths = Object.entries(stores).map(([label, list]) => [label, new Array(list?.length ?? 0)]);
  const edits = [bibleEdits['bible-overrides'], bibleEdits['bible-text-edits']];
  return summarizeContent({
    sqlite,
    stores: Object.fromEntries(lengths),
    bibleEdits: edits,
    local,
    books: books.length,
  });
}

/**
 * The version is 2 as soon as there is a dictionary picture, else 1. Without modules or without a
 * label, their members are absent rather than empty.
 */
function manifestOf(content: Content, label: string): Uint8Array {
  const { dictionaryImages, modules, leftOut } = content;
  const importedModules = { count: modules.length, bytes: total(modules.map(({ file }) => file.size)) };
  return json({
    kind: ARCHIVE_KIND,
    version: dictionaryImages.length ? 2 : 1,
    createdAt: new Date().toISOString(),
    ...(modules.length && { importedModules }),
    summary: summaryOf(content),
    ...(label && { device: { label } }),
    leftOut,
  });
}

/** Everything but the second copy. */
function entriesOf(content: Content, deviceLabel: string): ZipFiles {
  const { modules, books } = content;
  const files = new Map<string, Blob | Uint8Array>();
  files.set('manifest.json', manifestOf(content, deviceLabel)).set('stores.json', storesJson(content));
  for (const { path, file } of content.dictionaryImages) files.set(path, file);
  files.set('sqlite.json', utf8(stringifyWithBytes(content.sqlite)));
  files.set('localStorage.json', json(content.local)).set('secrets.json', json({}));
  for (const list of BIBLE_EDIT_LISTS) files.set(`${list}.json`, json(content.bibleEdits[list]));
  files.set('extras.json', json(content.extras));
  const entries = modules.map(({ entry }) => entry);
  if (modules.length)
    files.set('modules/index.json', json({ kind: 'halvenmoor-imported-modules', version: 1, modules: entries }));
  for (const { entry, file } of modules) files.set(entry.path, file);
  if (books.length) files.set('books/index.json', json({ version: 1, books: books.map(({ id }) => id) }));
  // Book files are named by position, and books/index.json lists the ids in the same order. The
  // third id belongs to books/2.json and, if there is an original, to books/2.pdf.
  for (const [at, { rows, original }] of books.entries()) {
    files.set(`books/${at}.json`, rows);
    if (original) files.set(`books/${at}.pdf`, original);
  }
  return files;
}

/** The oldest go, until so many bytes are gone. */
function withoutOldest(pictures: Blob[], excess: number): Blob[] | null {
  let kept = pictures.length;
  // The newest come first, so pictures are taken from the end. With sizes 5, 4 and 3 and an excess
  // of 6, the 3 goes, then the 4, and one picture stays.
  for (let gone = 0; kept > 0 && gone < excess; ) gone += pictures[--kept]?.size ?? 0;
  // Null rather than an empty list, which marks the whole list as left out.
  return kept ? pictures.slice(0, kept) : null;
}

/**
 * Leaves out the PDF originals, or else of the largest kind of pictures and media: generated pictures one by one, the
 * others whole. False when none of them is left.
 */
function leaveOutSome(content: Content, excess: number): boolean {
  const { books, stores, sqlite, dictionaryImages, pictureTimes } = content;
  const pictures = stores['generated-images'] ?? [];
  // The excess is zero or less when only the number of entries is too high. Without the minimum of
  // 1 no picture would go then, and the pictures would count as a kind with nothing to leave out.
  const keptPictures = withoutOldest(pictures, Math.max(1, excess));
  // Each kind tells what would go now and how content looks without it. The originals claim the
  // greatest size, so they go first whatever they weigh. The others compare by their bytes: 30 MB
  // of idea media go before 20 MB of generated pictures.
  const kinds = [
    {
      kind: 'pdfOriginals',
      count: books.filter(({ original }) => original).length,
      bytes: Number.MAX_SAFE_INTEGER,
      without: { books: books.map((book) => ({ ...book, original: null })) },
    },
    {
      kind: 'generatedImages',
      count: pictures.length - (keptPictures?.length ?? 0),
      bytes: total(pictures.map(({ size }) => size)),
      without: { stores: { ...stores, 'generated-images': keptPictures } },
    },
    {
      kind: 'ideaMedia',
      count: ideaMedia(content).length,
      bytes: ideaMediaBytes(content),
      without: { sqlite: { ...sqlite, 'idea-bank': { ...sqlite['idea-bank'], blobs: [] } } },
    },
    {
      kind: 'dictionaryImages',
      count: dictionaryImages.length,
      bytes: total(dictionaryImages.map(({ file }) => file.size)),
      without: { dictionaryImages: [] },
    },
  ];
  const [first] = kinds.filter(({ count }) => count > 0).sort((a, b) => b.bytes - a.bytes);
  if (first) {
    const { leftOut } = content;
    const arePictures = first.kind === 'generatedImages';
    // Pictures can go in several rounds, so their number adds up: 3 from before and 2 now make 5.
    const before = arePictures ? (leftOut.generatedImages ?? 0) : 0;
    // pictureTimes covers all pictures of the device, newest first, so the number of kept ones is
    // the index of the newest that is missing. With 4 kept that is pictureTimes[4].
    const until = arePictures && { generatedUntil: pictureTimes[keptPictures?.length ?? 0] };
    Object.assign(content, first.without, { leftOut: { ...leftOut, [first.kind]: before + first.count, ...until } });
  }
  return first !== undefined;
}

/** The pictures count by their names, which are made from their content. */
function macPartsOf(content: Content, files: ZipFiles): ZipFiles {
  // An absent entry counts as no bytes, so the MAC has the same named parts with or without
  // modules.
  const part = (path: string) => files.get(path) ?? new Uint8Array();
  // The manifest isn't among the parts: its createdAt would change the MAC of equal content.
  const named = ['stores', 'sqlite', 'localStorage', 'extras', ...BIBLE_EDIT_LISTS];
  return new Map([
    ...named.map((name) => [name, part(`${name}.json`)] as const),
    ['images', json(content.dictionaryImages.map(({ reference }) => reference).sort())],
    ['modules', part('modules/index.json')],
  ]);
}

/**
 * The copy is an extra. A failure is logged and gives an empty map, and the backup goes on without
 * it. The stores are read back from their JSON because content holds them as Blobs.
 */
async function desktopCopyOf(content: Content): Promise<ZipFiles> {
  try {
    const stores = JSON.parse(await storesJson(content).text());
    return await buildDesktopCopy(content.sqlite.sermons ?? {}, stores, content.local);
  } catch (error) {
    console.warn('[Backup] Desktop-compatible DB export skipped:', error);
    return new Map();
  }
}

export async function buildBackupArchive(order: ArchiveOrder): Promise<BuiltArchive> {
  const { gathered, key, deviceLabel, mostBytes = MOST_ARCHIVE_BYTES } = order;
  const { databases, ...rest } = gathered;
  // Decks are shortened before anything is measured, so the size checks and the MAC see the text
  // that is written.
  const local = Object.entries(rest.local).map(([key, text]) => [key, DECKS.test(key) ? shortDeck(text) : text]);
  const content: Content = { ...rest, local: Object.fromEntries(local), sqlite: {} };
  // One database that can't be read ends the whole build, and the refusal names its label.
  for (const [label, bytes] of Object.entries(databases))
    content.sqlite[label] = await readDbPayload(bytes).catch((error) => {
      throw refusal('BACKUP_UNREADABLE', { label }, error);
    });

  const fits = (files: ZipFiles) => mostZipBytes(files) <= mostBytes && files.size <= MOST_ARCHIVE_ENTRIES;
  // Media that can't fit is never written out: its text could be longer than a text may be.
  while (ideaMediaBytes(content) > mostBytes) leaveOutSome(content, ideaMediaBytes(content) - mostBytes);
  let files = entriesOf(content, deviceLabel);
  // Each round leaves something out and makes the entries anew, since the manifest tells the
  // summary and what is left out. It ends when both limits are kept or nothing is left to drop.
  while (!fits(files)) {
    if (!leaveOutSome(content, mostZipBytes(files) - mostBytes))
      throw refusal(files.size > MOST_ARCHIVE_ENTRIES ? 'BACKUP_TOO_MANY' : 'BACKUP_TOO_LARGE');
    files = entriesOf(content, deviceLabel);
  }

  // Made from the final entries, after all that had to go is gone.
  const contentMac = key && order.withMac ? await computeContentMac(key, macPartsOf(content, files)) : '';
  // Only a plain ZIP gets the second copy. If the copy breaks a limit it is dropped as a whole,
  // and nothing of the backup proper gives way to it.
  const withCopy = key ? files : new Map([...files, ...(await desktopCopyOf(content))]);
  const hasDesktopCopy = withCopy.size > files.size && fits(withCopy);
  const zip = await writeZip(hasDesktopCopy ? withCopy : files);
  const data = key ? await encryptLocalBackup(zip, key) : new Blob([zip], { type: 'application/zip' });
  return { data, summary: summaryOf(content), leftOut: content.leftOut, contentMac, hasDesktopCopy };
}
