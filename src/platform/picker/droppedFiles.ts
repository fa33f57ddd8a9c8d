import { toNfc } from '../values';

export interface SkippedImportFile {
  name: string;
  path: string;
  reason: 'hidden' | 'subfolder' | 'empty' | 'extension';
}

/** Begins with the name of the picked folder; a loose file has only its own. In NFC, also from a Mac. */
export const relativePathOf = (file: File): string => toNfc(file.webkitRelativePath || file.name).replaceAll('\\', '/');

const baseNameOf = (name: string) => name.split(/[/\\]/).at(-1) ?? '';

export const fileEndingOf = (name: string): string => /.(\.[^.]+)$/.exec(baseNameOf(name))?.[1]?.toLowerCase() ?? '';

export const isHiddenFileName = (name: string): boolean =>
  /^(\.|~\$|(thumbs\.db|desktop\.ini)$)/i.test(baseNameOf(name));

export function normalizeAcceptList(accept: readonly string[]): string[] {
  const entries = accept.map((entry) => entry.trim().toLowerCase()).filter(Boolean);
  return [...new Set(entries.map((entry) => (/^\*$|^\.|\//.test(entry) ? entry : `.${entry}`)))];
}

export function filterImportFiles(
  files: readonly File[],
  accept: readonly string[],
  { includeSubfolders = true } = {},
): { accepted: File[]; skipped: SkippedImportFile[] } {
  const extensions = normalizeAcceptList(accept);
  const reasonOf = (file: File): SkippedImportFile['reason'] | null => {
    if (isHiddenFileName(file.name)) return 'hidden';
    if (!includeSubfolders && relativePathOf(file).split('/').length > 2) return 'subfolder';
    if (file.size === 0) return 'empty';
    return extensions.includes('*') || extensions.includes(fileEndingOf(file.name)) ? null : 'extension';
  };
  const accepted: File[] = [];
  const skipped: SkippedImportFile[] = [];
  for (const file of files) {
    const reason = reasonOf(file);
    if (reason) skipped.push({ name: toNfc(file.name), path: relativePathOf(file), reason });
    else accepted.push(file);
  }
  const { compare } = new Intl.Collator('ko', { numeric: true });
  return { accepted: accepted.sort((a, b) => compare(relativePathOf(a), relativePathOf(b))), skipped };
}

/** The folder that the files came in; null for loose ones. */
export function rootLabelOf([first]: readonly File[]): string | null {
  const [root, below] = first ? relativePathOf(first).split('/').filter(Boolean) : [];
  return root && below ? root : null;
}

async function childrenOf(folder: FileSystemDirectoryEntry): Promise<FileSystemEntry[]> {
  const reader = folder.createReader();
  const children: FileSystemEntry[] = [];
  // A folder hands out about a hundred at a time.
  for (;;) {
    const batch = await new Promise<FileSystemEntry[]>((resolve, reject) => reader.readEntries(resolve, reject));
    if (!batch.length) return children;
    children.push(...batch);
  }
}

const isFile = (entry: FileSystemEntry): entry is FileSystemFileEntry => entry.isFile;
const isFolder = (entry: FileSystemEntry): entry is FileSystemDirectoryEntry => entry.isDirectory;

async function walk(entries: readonly FileSystemEntry[], prefix: string): Promise<File[]> {
  const found = entries.map(async (entry) => {
    const path = prefix + entry.name;
    if (isFolder(entry)) return walk(await childrenOf(entry), `${path}/`);
    if (!isFile(entry)) return [];
    const file = await new Promise<File>((resolve, reject) => entry.file(resolve, reject));
    if (prefix) Reflect.defineProperty(file, 'webkitRelativePath', { value: path });
    return [file];
  });
  return (await Promise.all(found)).flat();
}

/** Every file of a drop, folders walked. Call it inside the drop event: afterwards the drop is empty. */
export async function collectDroppedFiles(drop: DataTransfer): Promise<File[]> {
  const entries = [...(drop.items ?? [])].flatMap((item) => item.webkitGetAsEntry?.() ?? []);
  return entries.length ? walk(entries, '') : [...drop.files];
}
