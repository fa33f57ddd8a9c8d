import type { Engine } from '../sqlite/engine';

/** Changes are noted in blocks of this size, so that a small one can be stored without the whole file. */
export const BLOCK_BYTES = 16384;

/** The file of an open database: the first `size` bytes of `data`. */
export interface ImageFile {
  data: Uint8Array;
  size: number;
  /** The bytes still belong to whoever gave them, and are copied before the first change. */
  borrowed: boolean;
  /** Blocks that changed since the set was last emptied. */
  readonly changed: Set<number>;
  /** Set while a copy is being made piece by piece: blocks that changed since it began. */
  changedInCopy?: Set<number>;
  /** Hears of each block before it is written. */
  beforeChange?(block: number): void;
}

export const IMAGE_VFS = 'image';

function makeRoom(file: ImageFile, end: number): boolean {
  const room = file.data.length;
  if (end <= room && !file.borrowed) return true;
  const growth = end > room ? Math.min(Math.max(room, 2 ** 20), 2 ** 24) : 0;
  try {
    const data = new Uint8Array(Math.max(end, room + growth));
    data.set(file.data.subarray(0, file.size));
    file.data = data;
    file.borrowed = false;
    return true;
  } catch {
    return false;
  }
}

const OK = 0;
const FULL = 13;
const CANTOPEN = 14;
const NOTFOUND = 12;
const SHORT_READ = 522;

/**
 * Teaches the engine to work on byte arrays of the page: opening copies nothing, and closing gives the memory back,
 * which the engine's own memory never does. Gives the files by name; put one there before opening its database.
 */
export function installImageFiles({ capi, wasm, vfs }: Engine): Map<string, ImageFile> {
  const files = new Map<string, ImageFile>();
  const open = new Map<number, ImageFile>();
  const fileOf = (pointer: number) => open.get(pointer) as ImageFile;
  const named = (name: number) => files.get(wasm.cstrToJs(name) ?? '');

  const io = new capi.sqlite3_io_methods();
  const own = new capi.sqlite3_vfs();
  const system = new capi.sqlite3_vfs(capi.sqlite3_vfs_find(null));
  io.$iVersion = 1;
  own.$iVersion = 2;
  own.$mxPathname = 512;
  own.$szOsFile = capi.sqlite3_file.structInfo.sizeof;
  for (const member of ['$xRandomness', '$xSleep', '$xCurrentTime', '$xCurrentTimeInt64'] as const)
    own[member] = system[member];

  vfs.installVfs({
    io: {
      struct: io,
      // Each needs a function of its own: one shared by two methods crashes the engine.
      methods: {
        xRead(pointer: number, to: number, bytes: number, offset: bigint) {
          const { data, size } = fileOf(pointer);
          const at = Number(offset);
          const got = Math.max(0, Math.min(bytes, size - at));
          const heap = wasm.heap8u();
          heap.set(data.subarray(at, at + got), to);
          heap.fill(0, to + got, to + bytes);
          return got < bytes ? SHORT_READ : OK;
        },
        xWrite(pointer: number, from: number, bytes: number, offset: bigint) {
          const file = fileOf(pointer);
          const at = Number(offset);
          const end = at + bytes;
          if (!makeRoom(file, end)) return FULL;
          for (let block = Math.floor(at / BLOCK_BYTES); block * BLOCK_BYTES < end; block++) {
            file.beforeChange?.(block);
            file.changed.add(block);
            file.changedInCopy?.add(block);
          }
          file.data.set(wasm.heap8u().subarray(from, from + bytes), at);
          file.size = Math.max(file.size, end);
          return OK;
        },
        xTruncate(pointer: number, size: bigint) {
          const file = fileOf(pointer);
          file.size = Math.min(file.size, Number(size));
          return OK;
        },
        xFileSize(pointer: number, out: number) {
          wasm.poke64(out, BigInt(fileOf(pointer).size));
          return OK;
        },
        xClose(pointer: number) {
          open.delete(pointer);
          return OK;
        },
        xCheckReservedLock(_pointer: number, out: number) {
          wasm.poke32(out, 0);
          return OK;
        },
        xFileControl: () => NOTFOUND,
        xSync: () => OK,
        xLock: () => OK,
        xUnlock: () => OK,
        xSectorSize: () => 4096,
        xDeviceCharacteristics: () => 0,
      },
    },
    vfs: {
      struct: own,
      name: IMAGE_VFS,
      methods: {
        xOpen(_vfs: number, name: number, pointer: number, flags: number, out: number) {
          const file = named(name);
          const opened = new capi.sqlite3_file(pointer);
          opened.$pMethods = file ? io.pointer : 0;
          opened.dispose();
          wasm.poke32(out, flags);
          if (!file) return CANTOPEN;
          open.set(pointer, file);
          return OK;
        },
        xAccess(_vfs: number, name: number, _flags: number, out: number) {
          wasm.poke32(out, named(name) ? 1 : 0);
          return OK;
        },
        xDelete: () => OK,
        xFullPathname: (_vfs: number, name: number, bytes: number, out: number) =>
          wasm.cstrncpy(out, name, bytes) < bytes ? OK : CANTOPEN,
      },
    },
  });
  return files;
}
