import { ownErrorWords } from '../codedError';

/** A path is only the file's name where the platform hides the folder. */
export type SaveResult = { saved: true; path: string; uri?: string } | { saved: false; canceled: true };

/** Tested by name, since a picker of the parent window throws errors of that window. */
export const hasErrorName = (error: unknown, ...names: string[]): boolean =>
  typeof error === 'object' && error !== null && 'name' in error && names.includes(String(error.name));

/**
 * True when the error only says that the user changed their mind.
 * The file's name doesn't count: a disk error may quote a file named "수련회 취소 안내".
 */
export function isSaveCanceled(error: unknown, fileName = ''): boolean {
  const message = ownErrorWords(error);
  const ownWords = fileName ? message.replaceAll(fileName, '') : message;
  return hasErrorName(error, 'AbortError') || /취소|cancel/i.test(ownWords);
}

/** Runs a save; a user who changes their mind is a result, not an error. */
export async function saveUnlessCanceled(fileName: string, save: () => Promise<SaveResult>): Promise<SaveResult> {
  try {
    return await save();
  } catch (error) {
    if (isSaveCanceled(error, fileName)) return { saved: false, canceled: true };
    throw error;
  }
}
