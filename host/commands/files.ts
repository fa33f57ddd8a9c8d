import { mkdir, open, rm } from 'node:fs/promises';
import { dirname, join, parse, resolve } from 'node:path';
import { writeWholeFile } from '../../nodeKit/wholeFile';
import type { HostSettings } from '../hostSettings';
import { newSecret } from '../window/launchCodes';
import { safeFileName } from './safeFileName';

/** Lets the browser download this address with its own save dialog; gives the saved path, or null. */
export type SaveDialog = (path: string) => Promise<string | null>;

interface OfferedFile {
  fileName: string;
  bytes: Buffer;
}

interface Options {
  settings: HostSettings;
  /** Where files go when there is no window with a save dialog. */
  downloads: string;
  freeBytes(folder: string): Promise<number>;
  saveDialog(): SaveDialog | null;
}

/** A file also takes room for its name, and whole blocks. */
const ROOM_BESIDE_FILE = 64 * 1024;

const MARKER = {
  fileName: 'Halvenmoor modules.txt',
  bytes: Buffer.from(
    'Halvenmoor는 이 폴더에 자료 파일을 저장합니다.\nHalvenmoor saves its resource files in this folder.\n',
  ),
};

/** Writes under this name, or under "name (2).ext" and so on; never over a file that is there. */
export async function writeFreeName(folder: string, fileName: string, bytes: Buffer): Promise<string> {
  const { name, ext } = parse(safeFileName(fileName));
  for (let number = 1; ; number++) {
    const path = join(folder, number === 1 ? `${name}${ext}` : `${name} (${number})${ext}`);
    try {
      await (await open(path, 'wx')).close();
    } catch (error) {
      if (error instanceof Error && 'code' in error && error.code === 'EEXIST') continue;
      throw error;
    }
    try {
      await writeWholeFile(path, bytes);
      return path;
    } catch (error) {
      await rm(path, { force: true });
      throw error;
    }
  }
}

/** Files that leave the app: exports and portable modules. */
export class ExportFiles {
  readonly #offered = new Map<string, OfferedFile>();

  constructor(private readonly options: Options) {}

  /** Each file can be fetched once, by the download that its save dialog belongs to. */
  takeOffered(id: string): OfferedFile | null {
    const file = this.#offered.get(id) ?? null;
    this.#offered.delete(id);
    return file;
  }

  /** The full path of the saved file; null when the user cancelled. */
  async save(fileName: string, bytes: Buffer): Promise<string | null> {
    const dialog = this.options.saveDialog();
    if (dialog) return this.#saveWithDialog(dialog, { fileName: safeFileName(fileName), bytes });
    await mkdir(this.options.downloads, { recursive: true });
    return writeFreeName(this.options.downloads, fileName, bytes);
  }

  /** A page can't learn the path of a folder, but the save dialog tells where a file went. */
  async pickModuleFolder(): Promise<string | null> {
    const dialog = this.options.saveDialog();
    const marker = dialog && (await this.#saveWithDialog(dialog, MARKER));
    if (dialog && !marker) return null;
    const folder = marker ? dirname(marker) : this.options.downloads;
    if (marker) await rm(marker, { force: true });
    else await mkdir(folder, { recursive: true });
    const { moduleFolders } = await this.options.settings.read();
    await this.options.settings.change({ moduleFolders: [...new Set([...moduleFolders, folder])] });
    return folder;
  }

  async writeModule(folder: string, fileName: string, bytes: Buffer): Promise<string> {
    const { moduleFolders } = await this.options.settings.read();
    const chosen = moduleFolders.find((path) => path === resolve(folder));
    if (!chosen) throw new Error('This folder was not chosen for modules');
    if (!fileName.endsWith('.kvmodule')) throw new Error('Not a portable module');
    return writeFreeName(chosen, fileName, bytes);
  }

  async #saveWithDialog(dialog: SaveDialog, file: OfferedFile): Promise<string | null> {
    const id = newSecret();
    this.#offered.set(id, file);
    try {
      const path = await dialog(`/__kv/file/${id}`);
      // The browser says the same of a dialog that the user closed and of a file that found no room.
      if (!path && !(await this.#hasRoomFor(file.bytes))) throw new Error('ENOSPC: no space left on device');
      return path;
    } finally {
      this.#offered.delete(id);
    }
  }

  async #hasRoomFor(bytes: Buffer): Promise<boolean> {
    const { freeBytes, downloads } = this.options;
    const free = await freeBytes(downloads).catch(() => Number.POSITIVE_INFINITY);
    return free >= bytes.length + ROOM_BESIDE_FILE;
  }
}
