import { BlobReader, configure, type FileEntry, ZipReader } from '@zip.js/zip.js';
import { errorMessage, filesInZip, hasErrorCode } from '../../platform';
import { withoutReservedSigns } from './portableModuleFile';
import { portableError } from './portableSeal';

interface ModulePlace {
  fileName: string;
  /** From 1. */
  moduleIndex: number;
  moduleCount: number;
}

export type ArchiveProgress = { type: 'progress' } & (
  | { stage: 'opening'; fileName: string }
  | { stage: 'scanning'; fileName: string; moduleCount: number }
  | ({ stage: 'extracting'; percent: number } & ModulePlace)
);

export type ArchiveReport =
  | ArchiveProgress
  | ({ type: 'module'; buffer: ArrayBuffer } & ModulePlace)
  | { type: 'complete'; moduleCount: number }
  | { type: 'error'; message: string };

const GIB = 2 ** 30;
const MOST = { archive: 8 * GIB, modules: 250, entry: GIB, unpacked: 16 * GIB, directory: 64 * 2 ** 20 };
const [STORED, DEFLATED] = [0, 8];

const damaged = () =>
  portableError(
    'ZIP 파일 구조가 손상되었거나 지원되지 않는 형식입니다.',
    'The ZIP file structure is damaged or the format is not supported.',
  );
const wrongSize = () =>
  portableError(
    'ZIP 안의 자료 크기가 맞지 않습니다. 파일이 손상되었을 수 있습니다.',
    'The size of the material inside the ZIP does not match. The file may be damaged.',
  );

/** Only the directory is read in one piece. */
class LimitedReader extends BlobReader {
  override readUint8Array(index: number, length: number) {
    if (length > MOST.directory)
      throw portableError('ZIP 파일의 목록 정보가 너무 큽니다.', 'The ZIP file directory is too large.');
    return super.readUint8Array(index, length);
  }
}

/** Many programs write UTF-8 without saying so. */
const pathOf = (entry: FileEntry) => new TextDecoder().decode(entry.rawFilename).replaceAll('\\', '/');

export const sanitizeArchiveEntryName = (path: string): string =>
  withoutReservedSigns(path.split(/[/\\]/).at(-1) || 'imported.kvmodule');

/** A Mac puts a file of its own notes beside each one. */
const isModulePath = (path: string) => /\.kvmodule$/i.test(path) && !/(^|\/)(__MACOSX\/|\._[^/]*$)/.test(path);

async function moduleEntries(archive: Blob): Promise<FileEntry[]> {
  const entries: FileEntry[] = [];
  // Names are never used as paths, so none needs refusing.
  const zip = new ZipReader(new LimitedReader(archive), { filenameValidation: 'tolerant' });
  for (const entry of await filesInZip(zip)) {
    if (!isModulePath(pathOf(entry))) continue;
    if (entries.push(entry) > MOST.modules)
      throw portableError(
        'ZIP 안에 자료 파일이 너무 많습니다. 한 번에 250개 이하로 나누어 주세요.',
        'The ZIP holds too many resource files. Split them into groups of 250 or fewer.',
      );
  }
  if (!entries.length)
    throw portableError(
      'ZIP 안에서 자료 파일(.kvmodule)을 찾지 못했습니다. 이 프로그램에서 저장한 자료 파일이 든 ZIP을 골라 주세요.',
      'No resource file (.kvmodule) was found in the ZIP. Choose a ZIP with resource files that this program saved.',
    );
  if (entries.some(({ uncompressedSize }) => uncompressedSize > MOST.entry))
    throw portableError(
      'ZIP 안의 자료 하나가 너무 큽니다(1GB 초과). 자료를 나누어 다시 내보내 주세요.',
      'A single item in the ZIP is too large (over 1 GB). Split it and export again.',
    );
  if (entries.reduce((sum, { uncompressedSize }) => sum + uncompressedSize, 0) > MOST.unpacked)
    throw portableError(
      'ZIP을 풀었을 때 자료가 너무 큽니다. 여러 ZIP 파일로 나누어 가져와 주세요.',
      'The unpacked material is too large. Split it into several ZIP files and import them.',
    );
  return entries;
}

/** Passes on the first and the last percent, and between them one in five or one in a quarter of a second. */
function throttled(report: (percent: number) => void) {
  let last = { percent: -Infinity, at: 0 };
  return (percent: number) => {
    if (percent === last.percent || (percent < 100 && percent - last.percent < 5 && Date.now() - last.at < 250)) return;
    last = { percent, at: Date.now() };
    report(percent);
  };
}

async function extractZipEntry(entry: FileEntry, report: (percent: number) => void): Promise<ArrayBuffer> {
  const method = entry.compressionMethod;
  if (entry.encrypted)
    throw portableError(
      '암호가 걸린 ZIP은 지원하지 않습니다. 암호 없이 내보낸 ZIP을 선택해 주세요.',
      'Password-protected ZIP files are not supported. Choose a ZIP exported without a password.',
    );
  if (method !== STORED && method !== DEFLATED)
    throw portableError(
      `지원하지 않는 ZIP 압축 방식입니다(방식 ${method}).`,
      `Unsupported ZIP compression method (method ${method}).`,
    );
  const bytes = new Uint8Array(entry.uncompressedSize);
  let size = 0;
  const write = (piece: Uint8Array) => {
    if (size + piece.length > bytes.length) throw wrongSize();
    bytes.set(piece, size);
    size += piece.length;
    report(Math.floor((size * 100) / (bytes.length || 1)));
  };
  await entry.getData(new WritableStream({ write })).catch((error) => {
    throw /uncompressed size/i.test(errorMessage(error)) ? wrongSize() : error;
  });
  if (size !== bytes.length) throw wrongSize();
  report(100);
  return bytes.buffer;
}

/** Hands over the module files of an archive one by one; the next is unpacked when `send` has resolved. Never rejects. */
export async function runZipBatch(archive: File, send: (report: ArchiveReport) => unknown): Promise<void> {
  configure({ useWebWorkers: false });
  try {
    if (archive.size > MOST.archive)
      throw portableError(
        'ZIP 파일이 너무 큽니다. 자료를 여러 ZIP 파일로 나누어 가져와 주세요.',
        'The ZIP file is too large. Split the material into several ZIP files and import them.',
      );
    send({ type: 'progress', stage: 'opening', fileName: archive.name });
    const entries = await moduleEntries(archive);
    const moduleCount = entries.length;
    send({ type: 'progress', stage: 'scanning', fileName: archive.name, moduleCount });
    for (const [index, entry] of entries.entries()) {
      const place = { fileName: sanitizeArchiveEntryName(pathOf(entry)), moduleIndex: index + 1, moduleCount };
      const buffer = await extractZipEntry(
        entry,
        throttled((percent) => send({ type: 'progress', stage: 'extracting', percent, ...place })),
      );
      await send({ type: 'module', buffer, ...place });
    }
    send({ type: 'complete', moduleCount });
  } catch (error) {
    send({
      type: 'error',
      message: errorMessage(hasErrorCode(error, 'PORTABLE_MODULE_REFUSED', 'ZIP_TOO_MANY_FILES') ? error : damaged()),
    });
  }
}
