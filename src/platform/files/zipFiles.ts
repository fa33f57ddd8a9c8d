import type { FileEntry, ZipReader } from '@zip.js/zip.js';
import { CodedError } from '../codedError';
import { pickLocaleText } from '../language/appLocale';

/** No book, module or backup comes near it, and each costs the page memory even when it is empty. */
const MOST_FILES = 10_000;

/** The files in a ZIP from outside, without its folders. One that is too full is refused before anything is unpacked. */
export async function filesInZip(zip: Pick<ZipReader<unknown>, 'getEntriesGenerator'>): Promise<FileEntry[]> {
  const files: FileEntry[] = [];
  let count = 0;
  for await (const entry of zip.getEntriesGenerator()) {
    if (++count > MOST_FILES)
      throw new CodedError(
        'ZIP_TOO_MANY_FILES',
        pickLocaleText(
          '압축 파일 안에 파일이 너무 많습니다. 필요한 파일만 다시 압축해 주세요.',
          'There are too many files in this ZIP. Put only the ones that you need into a new one.',
        ),
      );
    if (!entry.directory) files.push(entry);
  }
  return files;
}
