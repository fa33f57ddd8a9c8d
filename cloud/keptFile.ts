import { readFile } from 'node:fs/promises';
import { hasErrorCode } from '../src/platform/codedError';

/** The text of a file; null when there is none. One that can't be read is an error, so that nobody writes over it. */
export async function readKept(path: string): Promise<string | null> {
  try {
    return await readFile(path, 'utf8');
  } catch (error) {
    if (hasErrorCode(error, 'ENOENT')) return null;
    throw error;
  }
}
