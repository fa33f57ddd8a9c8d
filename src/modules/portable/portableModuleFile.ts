import { hasErrorCode, inWorker, startWorker } from '../../platform';
import { type CodecJob, type PortableModuleContent, type PortableModulePayload, runCodec } from './portablePayload';
import { portableError } from './portableSeal';

export const PORTABLE_MODULE_EXTENSION = '.kvmodule';
export const PORTABLE_MODULE_MIME = 'application/vnd.korvane.module+encrypted';
/** Below this, starting a worker takes longer than the work. */
const PORTABLE_WORKER_THRESHOLD_BYTES = 524_288;
export const PORTABLE_WORKER_TIMEOUT_MS = 120_000;

export const isPortableModuleName = (fileName: string): boolean =>
  fileName.toLowerCase().endsWith(PORTABLE_MODULE_EXTENSION);

// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what file systems refuse
export const withoutReservedSigns = (name: string): string => name.replace(/[<>:"/\\|?*\u0000-\u001f]/g, '_');

export const portableModuleFileName = (code: string): string =>
  withoutReservedSigns(code || 'module')
    .replace(/\s+/g, '-')
    .slice(0, 80) + PORTABLE_MODULE_EXTENSION;

const codec = {
  start: () => startWorker('modules/portable/modulePortableDecode'),
  onPage: runCodec,
};

const run = (job: CodecJob, size: number, transfer: Transferable[] = []) =>
  size < PORTABLE_WORKER_THRESHOLD_BYTES
    ? runCodec(job)
    : inWorker(codec, job, { transfer, signal: AbortSignal.timeout(PORTABLE_WORKER_TIMEOUT_MS) });

const isTimeout = (error: unknown) => error instanceof DOMException && error.name === 'TimeoutError';

export function explainReadingFailure(error: unknown): never {
  if (isTimeout(error))
    throw portableError(
      '자료 파일을 제때 다 읽지 못했습니다. 다시 시도해 주세요.',
      'Reading the resource file took too long. Try again.',
    );
  if (hasErrorCode(error, 'WORKER_FAILED'))
    throw portableError(
      '자료 파일을 읽기 시작하지 못했습니다. 프로그램을 다시 시작해 주세요.',
      'Could not begin to read the resource file. Start the program again.',
    );
  throw error;
}

/** Opens and checks a module file. Give a large one as the file itself: bytes are copied to the worker. */
export async function decodePortableModuleFile(file: Blob | Uint8Array<ArrayBuffer>): Promise<PortableModulePayload> {
  const payload = await run({ file }, file instanceof Uint8Array ? file.length : file.size).catch(
    explainReadingFailure,
  );
  if (payload instanceof Uint8Array)
    throw portableError('자료 파일의 내용을 읽을 수 없습니다.', 'The content of the resource file could not be read.');
  return payload;
}

/** The bytes of a module's file. Those of the database are handed over. */
export async function encodePortableModuleInWorker(content: PortableModuleContent): Promise<Uint8Array<ArrayBuffer>> {
  const { buffer, length } = content.moduleDbBytes;
  const file = await run(content, length, buffer instanceof ArrayBuffer ? [buffer] : []).catch((error) => {
    if (isTimeout(error))
      throw portableError(
        '자료 파일을 제때 다 만들지 못했습니다. 다시 시도해 주세요.',
        'Making the resource file took too long. Try again.',
      );
    if (hasErrorCode(error, 'WORKER_FAILED'))
      throw portableError(
        '자료 파일을 만들기 시작하지 못했습니다. 프로그램을 다시 시작해 주세요.',
        'Could not begin to make the resource file. Start the program again.',
      );
    throw error;
  });
  if (file instanceof Uint8Array) return file;
  throw portableError('자료 파일을 만들지 못했습니다.', 'Could not make the resource file.');
}
