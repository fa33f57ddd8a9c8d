/*
 * Runs the block reader over one invented page, a paragraph and a quotation, to see which line
 * ends become blanks and which become breaks. Plain objects stand where the PDF library's document
 * and page would be.
 */
import { expect, test, vi } from 'vitest';
import { readTaggedBlocks } from './taggedBlocks';

/**
 * Vitest moves the mock above the imports, so the object it returns has to be hoisted as well.
 */
const openPdf = vi.hoisted(() => ({ withPdf: vi.fn() }));
vi.mock('./openPdf', () => openPdf);

/** Each line with where it begins and ends. */
const LINES = [
  [0, 400, '은혜로 구원을 받은 사람은 그'],
  [0, 100, '길을 갑니다.'],
  [30, 370, '내가 산을 향하여 눈을 드니'],
  [30, 90, '주 나의 힘'],
  [30, 120, '아멘'],
] as const;

test('a bold word that begins a line stands on a line of its own only where its writer ended the one before', async () => {
  // Each line is marked content with its index as id. Lines lie 20 apart at a height of 11, so
  // each one counts as below the last.
  const items = LINES.flatMap(([x, end, str], at) => [
    { type: 'beginMarkedContentProps', id: `${at}` },
    { str, transform: [11, 0, 0, 11, x, 700 - 20 * at], width: end - x, height: 11 },
    { type: 'endMarkedContent' },
  ]);
  const text = (id: string) => ({ type: 'content', id });
  const bold = (id: string) => ({ role: 'Strong', children: [text(id)] });
  const children = [
    { role: 'P', children: [text('0'), bold('1')] },
    { role: 'BlockQuote', children: [{ role: 'P', children: [text('2'), bold('3'), bold('4')] }] },
  ];
  const page = {
    getStructTree: async () => ({ role: 'Root', children }),
    getTextContent: async () => ({ items, styles: { f1: {} } }),
    getOperatorList: async () => ({}),
    commonObjs: { has: () => true, get: () => ({ name: 'AAAAAA+Pretendard-Regular' }) },
    cleanup() {},
  };
  const document = {
    numPages: 1,
    // Any other producer would make the reader answer null.
    getMetadata: async () => ({ info: { Producer: 'Skia/PDF' } }),
    getPage: async () => page,
  };
  openPdf.withPdf.mockImplementation((_: unknown, read: (opened: unknown) => unknown) => read(document));
  // The quotation is indented by 30. Its first line ends at 370, which leaves 400 - 30 - 370 = 0
  // and so a blank; the second ends at 90, which leaves 280 and so a break.
  expect(await readTaggedBlocks(new Uint8Array())).toEqual([
    '<p>은혜로 구원을 받은 사람은 그 <strong>길을 갑니다.</strong></p>',
    '<blockquote><p>내가 산을 향하여 눈을 드니 <strong>주 나의 힘</strong><br><strong>아멘</strong></p></blockquote>',
  ]);
});
