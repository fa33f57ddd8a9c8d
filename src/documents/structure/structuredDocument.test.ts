import { expect, test } from 'vitest';
import { buildStructuredDocument } from './structuredDocument';

const blocksOf = async (text: string) => {
  const source = { sourceType: 'pdf', sourcePath: 'a.pdf', title: 'A' };
  return (await buildStructuredDocument({ ...source, pages: [text] })).pages[0]?.blocks ?? [];
};

test.each([
  ['제 3 장 믿음', 'heading', '<h2>제 3 장 믿음</h2>'],
  ['Chapter 12', 'heading', '<h2>Chapter 12</h2>'],
  ['은혜로 산다.', 'paragraph', '<p>은혜로 산다.</p>'],
  ['1) 각주 내용', 'footnote', '<h2>1) 각주 내용</h2>'],
  ['- 믿음 & 소망\n- 사랑', 'list', '<p>- 믿음 &amp; 소망<br>- 사랑</p>'],
  [
    '왕\t해\n다윗\t<40>',
    'table',
    '<table><tr><td>왕</td><td>해</td></tr><tr><td>다윗</td><td>&lt;40&gt;</td></tr></table>',
  ],
])('reads %j as %s', async (text, type, html) => expect(await blocksOf(text)).toMatchObject([{ type, html }]));

test('counts pieces without text, but leaves them out', async () => {
  expect((await blocksOf('A.\n\n \n\nB.')).map(({ id, sourcePath }) => [id, sourcePath])).toEqual([
    ['block-1', 'a.pdf#page=1'],
    ['block-3', 'a.pdf#page=1'],
  ]);
});
