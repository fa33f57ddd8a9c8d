import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { open, readFile, rename, rm } from 'node:fs/promises';
import { wait } from '../src/platform/async';
import { CodedError, hasErrorCode } from '../src/platform/codedError';

const LOCKED_MS = 5000;
const TRY_AGAIN_MS = 20;

/**
 * Windows refuses a file that a virus scanner, a backup or a reader has open, which mostly takes a moment. On other
 * systems these refusals last.
 */
export const isLocked = (error: unknown): boolean =>
  process.platform === 'win32' && hasErrorCode(error, 'EPERM', 'EACCES', 'EBUSY');

async function whenUnlocked<T>(path: string, task: () => Promise<T>): Promise<T> {
  for (const giveUp = Date.now() + LOCKED_MS; ; await wait(TRY_AGAIN_MS)) {
    try {
      return await task();
    } catch (error) {
      if (!isLocked(error)) throw error;
      if (Date.now() < giveUp) continue;
      throw new CodedError(
        'EBUSY',
        `다른 프로그램이 이 파일을 붙잡고 있습니다. 그 프로그램을 닫고 다시 해 주세요. / Another program keeps this file locked. Close that program and try again: ${path}`,
        { cause: error },
      );
    }
  }
}

/** Moves a file or folder, also over a file that somebody reads just now. */
export const move = (from: string, to: string): Promise<void> => whenUnlocked(to, () => rename(from, to));

/** Removes a file; one that isn't there is no fault. */
export const remove = (path: string): Promise<void> => whenUnlocked(path, () => rm(path, { force: true }));

/** Replaces a file in one step: after a power cut there is the old content or the new one, never half of it. */
export async function writeWholeFile(path: string, content: string | Buffer, mode = 0o666): Promise<void> {
  const temporary = `${path}.${randomUUID()}.tmp`;
  try {
    const file = await open(temporary, 'wx', mode);
    try {
      await file.writeFile(content);
      await file.sync();
    } finally {
      await file.close();
    }
    await move(temporary, path);
  } catch (error) {
    // What went wrong first is what the user must hear.
    await rm(temporary, { force: true }).catch(() => {});
    throw error;
  }
}

/** Null when there is no such file. One that can't be read is an error, so that nobody writes over it. */
export async function readKeptBytes(path: string): Promise<Buffer | null> {
  try {
    return await whenUnlocked(path, () => readFile(path));
  } catch (error) {
    if (hasErrorCode(error, 'ENOENT')) return null;
    throw error;
  }
}

export const readKept = async (path: string): Promise<string | null> => (await readKeptBytes(path))?.toString() ?? null;

/** Keeps a file that can't be read for whoever can mend it, beside those that were kept before. */
export async function setFileAside(path: string): Promise<void> {
  const nameOf = (number: number) => path.replace(/(\.\w+)?$/, `.unreadable${number > 1 ? ` ${number}` : ''}$1`);
  let number = 1;
  while (existsSync(nameOf(number))) number++;
  await move(path, nameOf(number));
}

/** What a JSON file of ours holds; null when there is none. A damaged one is set aside for whoever can mend it. */
export async function readJsonFile(path: string): Promise<unknown> {
  try {
    const json = await readKept(path);
    return json === null ? null : JSON.parse(json);
  } catch (error) {
    if (!(error instanceof SyntaxError) && !hasErrorCode(error, 'EIO')) throw error;
    await setFileAside(path).catch((failure) => {
      // Who read it at the same moment was quicker.
      if (!hasErrorCode(failure, 'ENOENT')) throw failure;
    });
    return null;
  }
}
