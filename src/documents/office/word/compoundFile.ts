// The container of HWP 5 and Word 97-2003 files, published as MS-CFB: a small file system with a table of sector chains.
import { decodeBytes, hasMark, joinBytes, uint16, uint32 } from '../bytes';
import { officeError } from '../officeErrors';

const SIGNATURE = '\xD0\xCF\x11\xE0\xA1\xB1\x1A\xE1';
const HEADER_SIZE = 512;
const END = 0xfffffffe;
const MINI_SECTOR_SIZE = 64;
const ENTRY_SIZE = 128;
const TYPE = { storage: 1, stream: 2, root: 5 };

interface CfbDirectoryEntry {
  name: string;
  type: number | undefined;
  siblings: number[];
  child: number;
  start: number;
  size: number;
}

export interface CfbStreams {
  /** In lower case, such as "bodytext/section0"; bare names where the directory's tree is broken. */
  paths: string[];
  has(path: string): boolean;
  /** Reads it now; fewer bytes than it should have when its chain is damaged. */
  read(path: string): Uint8Array | null;
}

export const isCfbBuffer = (bytes: Uint8Array): boolean => hasMark(bytes, SIGNATURE);

/** The sectors of a chain, each once, until `size` bytes are together. */
export function readCfbChain(
  start: number,
  sectors: { next(sector: number): number; read(sector: number): Uint8Array },
  size = Number.POSITIVE_INFINITY,
): Uint8Array {
  const taken = new Map<number, Uint8Array>();
  let length = 0;
  for (let sector = start; sector < END && !taken.has(sector) && length < size; sector = sectors.next(sector)) {
    const piece = sectors.read(sector);
    if (!piece.length) break;
    taken.set(sector, piece);
    length += piece.length;
  }
  return joinBytes([...taken.values()]).subarray(0, size);
}

const entryOf = (table: Uint8Array, index: number) => (index * 4 + 4 <= table.length ? uint32(table, index * 4) : END);
const entriesOf = (table: Uint8Array) => Array.from({ length: table.length >> 2 }, (_, index) => entryOf(table, index));

function largeSectors(bytes: Uint8Array, size: number) {
  const read = (sector: number) => bytes.subarray((sector + 1) * size, (sector + 2) * size);
  const lists = [entriesOf(bytes.subarray(76, HEADER_SIZE))];
  const seen = new Set<number>();
  for (let at = uint32(bytes, 68); at < END && !seen.has(at) && seen.size < uint32(bytes, 72); ) {
    seen.add(at);
    const list = entriesOf(read(at));
    at = (list.length === size / 4 ? list.pop() : undefined) ?? END;
    lists.push(list);
  }
  const tables = lists.flat().filter((sector) => sector < END);
  const perTable = size / 4;
  const next = (sector: number) => entryOf(read(tables[Math.floor(sector / perTable)] ?? END), sector % perTable);
  return { read, next };
}

const readDirectory = (bytes: Uint8Array): CfbDirectoryEntry[] =>
  Array.from({ length: Math.floor(bytes.length / ENTRY_SIZE) }, (_, index) => {
    const entry = bytes.subarray(index * ENTRY_SIZE);
    const nameLength = Math.min(64, Math.max(2, uint16(entry, 64))) - 2;
    return {
      name: decodeBytes(entry.subarray(0, nameLength), 'utf-16le').toLowerCase(),
      type: entry[66],
      siblings: [uint32(entry, 68), uint32(entry, 72)],
      child: uint32(entry, 76),
      start: uint32(entry, 116),
      size: uint32(entry, 120),
    };
  });

const MOST_PATH_LENGTH = 500;

/** By path, so that a document embedded in another is not taken for it. What the tree doesn't reach goes by its name. */
function streamsByPath(directory: readonly CfbDirectoryEntry[], root: CfbDirectoryEntry | undefined) {
  const streams = new Map<string, CfbDirectoryEntry>();
  const unvisited = new Set(directory);
  const waiting = [{ index: root?.child ?? END, folder: '' }];
  for (const { index, folder } of waiting) {
    const entry = directory[index];
    if (!entry || !unvisited.delete(entry)) continue;
    const path = folder + entry.name;
    if (entry.type === TYPE.stream) streams.set(path, entry);
    if (entry.type === TYPE.storage && path.length < MOST_PATH_LENGTH)
      waiting.push({ index: entry.child, folder: `${path}/` });
    waiting.push(...entry.siblings.map((sibling) => ({ index: sibling, folder })));
  }
  const strays = [...unvisited].filter(({ type, name }) => type === TYPE.stream && name);
  return new Map([...strays.map((entry) => [entry.name, entry] as const), ...streams]);
}

/** `label` names the kind of document that was expected. */
export function readCfbStreams(bytes: Uint8Array, label = 'OLE'): CfbStreams {
  const shift = uint16(bytes, 30);
  if (bytes.length < HEADER_SIZE || !isCfbBuffer(bytes) || (shift !== 9 && shift !== 12) || uint16(bytes, 32) !== 6)
    throw officeError('not-compound', { label });
  const large = largeSectors(bytes, 2 ** shift);
  const directory = readDirectory(readCfbChain(uint32(bytes, 48), large));
  const root = directory.find(({ type }) => type === TYPE.root);
  const miniStream = readCfbChain(root?.start ?? END, large, root?.size);
  const miniTable = readCfbChain(uint32(bytes, 60), large, uint32(bytes, 64) * 2 ** shift);
  const mini = {
    read: (sector: number) => miniStream.subarray(sector * MINI_SECTOR_SIZE, (sector + 1) * MINI_SECTOR_SIZE),
    next: (sector: number) => entryOf(miniTable, sector),
  };
  const streams = streamsByPath(directory, root);
  let unread = bytes.length;
  return {
    paths: [...streams.keys()],
    has: (path) => streams.has(path.toLowerCase()),
    read(path) {
      const entry = streams.get(path.toLowerCase());
      if (!entry) return null;
      const isMini = entry.size < uint32(bytes, 56) && miniStream.length > 0;
      const stream = readCfbChain(entry.start, isMini ? mini : large, entry.size);
      // Sound streams share no sector, so all of them together are smaller than their file.
      unread -= stream.length;
      if (unread < 0) throw officeError('damaged');
      return stream;
    },
  };
}

/** An Office file with a password is such a container, whatever its ending. */
export const isEncryptedOfficeFile = (streams: CfbStreams): boolean =>
  streams.has('EncryptionInfo') || streams.has('EncryptedPackage');
