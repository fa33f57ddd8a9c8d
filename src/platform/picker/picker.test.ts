import { expect, test } from 'vitest';
import { filterImportFiles, relativePathOf } from './droppedFiles';
import { IDLE_PICKER, pickerReducer } from './pickerState';

const file = (path: string, text = 'x') =>
  Object.defineProperty(new File([text], path.split('/').at(-1) ?? ''), 'webkitRelativePath', { value: path });

test('files are taken in counting order, and the others are skipped with their first reason', () => {
  const files = ['R/10.txt', 'R/2.TXT', 'R/sub/a.txt', 'R/Genesis', 'R/~$a.txt'].map((path) => file(path));
  const { accepted, skipped } = filterImportFiles(
    [...files, file('R/Thumbs.db', ''), file('R/a.txt', '')],
    [' TXT ', 'text/plain'],
    { includeSubfolders: false },
  );
  expect(accepted.map(relativePathOf)).toEqual(['R/2.TXT', 'R/10.txt']);
  expect(skipped.map(({ reason }) => reason)).toEqual(['subfolder', 'extension', 'hidden', 'hidden', 'empty']);
});

test('only its end interrupts an import', () => {
  const importing = pickerReducer(IDLE_PICKER, { type: 'importStart' });
  expect(pickerReducer(importing, { type: 'clear' })).toBe(importing);
  expect(pickerReducer(importing, { type: 'importError', message: 'full' })).toMatchObject({
    phase: 'error',
    message: 'full',
  });
});
