// @vitest-environment node
import { expect, test } from 'vitest';
import { parseImportFile } from '..';
import { columnsOf } from './wrappedLines';

const KOREAN = '그들이 길을 떠나 큰 성읍에 이르러 거기 머물렀더라';
const ENGLISH = 'And they went on their way until they came to a great city, and stayed there.';

test.each<[string, string, string, (text: string) => number]>([
  ['Korean', '룻기', KOREAN, (text) => text.length],
  ['Korean, as wide as it is shown', '룻기', KOREAN, columnsOf],
  ['English', 'Ruth', ENGLISH, columnsOf],
])('two columns side by side are refused with that reason, one is read: %s', async (_, book, text, lengthOf) => {
  const verses = Array.from({ length: 18 }, (_, at) => `${at + 1} ${text.slice(0, text.length - (at % 5))}`);
  const lines = verses
    .join('\n')
    .replace(/(.{1,30})(?: |$)/gm, '$1\n')
    .split('\n')
    .filter(Boolean);
  const room = Math.max(...lines.map(lengthOf)) + 4;
  const half = Math.ceil(lines.length / 2);
  const beside = lines
    .slice(0, half)
    .map((left, at) => `${left}${' '.repeat(room - lengthOf(left))}${lines[half + at] ?? ''}`);
  const read = (columns: string[]) =>
    parseImportFile({
      code: 'x',
      category: 'bible',
      fileName: 'x.txt',
      onlyFormats: ['txt'],
      content: [`${book} 1`, '', ...columns].join('\n'),
    });
  await expect(read(beside)).rejects.toMatchObject({ code: 'TWO_COLUMNS' });
  expect((await read(lines)).output.verses).toHaveLength(18);
});
