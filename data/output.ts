import { join } from 'node:path';
import type { Bible } from './translations';
import { countVerses } from './verses';
import { writeWholeFile } from './wholeFile';

/** Writes the works into the folder and notes them. */
export function openOutput(folder: string) {
  const files: string[] = [];
  const work = (path: string, content: object, summary: string): void => {
    writeWholeFile(join(folder, path), JSON.stringify(content));
    files.push(path);
    console.log(`${path}: ${summary}`);
  };
  return {
    /** What was written, without the files of single chapters. */
    files: files as readonly string[],
    work,
    bible: (path: string, bible: Bible) =>
      work(path, bible, `${Object.keys(bible.books).length} books, ${countVerses(bible.books)} verses`),
    chapter: (path: string, json: string) => writeWholeFile(join(folder, path), json),
  };
}
export type Output = ReturnType<typeof openOutput>;
