/*
 * Checks how printed lines become paragraphs again, on pages built from plain strings. A text is
 * broken at the width of a column, each line gets its place and width from its letters, and the
 * outcome is compared with the text before it was broken. The widths decide which lines count as
 * full, so a change to them or to the samples can rob a test of its case.
 */
import { expect, test } from 'vitest';
import { printedParagraphs, wordsOverLineEnds } from './printedParagraphs';

const SIZE = 10;
const COLUMN = 400;
const LEFT = 100;

/**
 * Wide letters count double, as in breadthOf, so a column of 400 holds 40 Korean letters or 80
 * Latin ones.
 */
const widthOf = (text: string) => [...text].reduce((sum, letter) => sum + (letter > '\u1100' ? SIZE : SIZE / 2), 0);

interface Look {
  size?: number;
  /** Below the line before, as a share of its height. */
  gap?: number;
  indent?: number;
}

/** Sets lines as they stand in the text; "@" before one sets it apart, and blanks indent it. */
function page(text: string, { size = SIZE, gap = 1.5 }: Look = {}) {
  let y = 800;
  const lines = text.split('\n').map((line) => {
    y -= size * (line.startsWith('@') ? 2 * gap : gap);
    const words = line.replace('@', '').trim();
    // Blanks are counted after "@" is dropped, so both marks work together: "@" and eight blanks
    // give x = 140.
    const x = LEFT + 5 * (line.replace('@', '').length - line.replace('@', '').trimStart().length);
    const box = { text: words, x, y, width: widthOf(words), height: size };
    return { ...box, items: [box] };
  });
  return { lines, pageWidth: COLUMN + 2 * LEFT };
}

/** Breaks a text as a word processor does: at blanks, or between any two letters. */
function wrap(text: string, between: RegExp, width = COLUMN): string {
  const lines = [''];
  for (const piece of text.split(between)) {
    const line = (lines.at(-1) ?? '') + piece;
    if (widthOf(line.trimEnd()) <= width) lines.splice(-1, 1, line);
    else lines.push(piece.trimStart());
  }
  return lines.map((line) => line.trimEnd()).join('\n');
}
const AT_BLANKS = /(?<= )/;
const ANYWHERE = /(?<=[가-힣 ,.])/;

const PROSE =
  '하나님의 나라는 겨자씨 한 알과 같습니다. 땅에 심길 때에는 땅 위의 모든 씨보다 작은 것이지만 심긴 후에는 자라서 모든 풀보다 커지며 큰 가지를 냅니다. 그래서 공중의 새들이 그 그늘에 깃들일 만큼 됩니다.';
const ENGLISH =
  'The kingdom of God is like a grain of mustard seed, which is smaller than all the seeds on earth when it is sown, yet it grows up and becomes larger than all the plants in the garden of the sower.';

test.each([
  ['at blanks', AT_BLANKS],
  ['inside words', ANYWHERE],
])('only prose that was broken %s is joined, and all else keeps its lines', async (_, between) => {
  const lines = [
    '겨자씨의 꿈',
    wrap(PROSE, between),
    '1. 믿음',
    '2. 소망',
    '내 주를 가까이 하려 함은',
    '십자가 짐 같은 고생이나',
    wrap(PROSE, between),
    wrap(ENGLISH, AT_BLANKS),
    'Amazing grace, how sweet the sound',
    'That saved a wretch like me',
  ];
  const expected = lines.map((line) => (line.startsWith('하나님') ? PROSE : line.startsWith('The') ? ENGLISH : line));
  const [text] = await printedParagraphs([page(lines.join('\n'))]);
  expect(text?.split('\n')).toEqual(expected);
});

test('a quotation that is indented on both sides is one paragraph, and the lines of a hymn stay', async () => {
  const indented = (text: string) => text.replace(/^/gm, ' '.repeat(8));
  const quotation = wrap(PROSE, ANYWHERE, COLUMN - 80);
  const hymn = '내 주를 가까이 하려 함은\n십자가 짐 같은 고생이나';
  // PROSE is 990 wide and breaks twice in this column. Six copies give 12 full lines, and
  // settingOf wants more than five before it takes the setting as flush.
  const prose = Array(6).fill(PROSE);
  const printed = [...prose.map((text) => wrap(text, ANYWHERE)), indented(quotation), indented(hymn)].join('\n@');
  expect(await printedParagraphs([page(printed)])).toEqual([[...prose, PROSE, hymn].join('\n\n')]);
});

test('the end of a word is no item of a list', async () => {
  const prose = `${'우리는 오늘도 은혜를 구하며 주님의 뜻을 묻고 또 기다렸습니다. '.repeat(12)}아멘.`;
  const lines = wrap(prose, /(?<=[가-힣 ](?![,.])|[,.])/);
  // Without a line that begins with "다. ", which looks like an item, the test would prove nothing.
  expect(lines).toMatch(/습니\n다\. /);
  expect(await printedParagraphs([page(`${lines}\n가. 믿음\n나. 소망`)])).toEqual([`${prose}\n가. 믿음\n나. 소망`]);
});

test('a sentence goes on below a line that only lacked room for wide letters', async () => {
  // The first line is 335 wide and the widest above it 395, which leaves 60. "commanded" with its
  // blank takes 50 and would have fitted; only the allowance for wide letters, 50 × 1.3 = 65,
  // joins the two.
  const lines = ['They were all amazed, and they asked each other with whose power he', 'commanded the waves.'];
  const text = `${wrap(ENGLISH, AT_BLANKS)}\n@${lines.join('\n')}`;
  expect(await printedParagraphs([page(text)])).toEqual([`${ENGLISH}\n\n${lines.join(' ')}`]);
});

test('a date at the right margin is no beginning of the paragraph below it', async () => {
  const date = '2019년 5월 12일 주일';
  // The date is 100 wide, so 60 blanks put it at x = 400 and it leaves no room. The prose begins
  // at 110, 29 letters further left, which is too far for a first line's indent.
  const atRight = `${' '.repeat((COLUMN - widthOf(date)) / 5)}${date}`;
  const lines = ['겨자씨의 꿈', atRight, wrap(`  ${PROSE}`, AT_BLANKS)];
  expect(await printedParagraphs([page(lines.join('\n'))])).toEqual([`겨자씨의 꿈\n${date}\n${PROSE}`]);
});

test('a hymn alone keeps its lines, however much alike they are in length', async () => {
  // The longest line is 140 wide, less than 0.7 of 400, so the column is measured as if it were
  // 400 wide and each line has room to spare.
  const hymn =
    '내 주를 가까이 하려 함은\n십자가 짐 같은 고생이나\n내 일생 소원은 늘 찬송하면서\n주께 더 나가기 원합니다';
  expect(await printedParagraphs([page(hymn)])).toEqual([hymn]);
});

test('words that were broken at the ends of lines are told, and none where lines end at blanks', async () => {
  const wordsBroken = (between: RegExp) =>
    wordsOverLineEnds([page(`${wrap(PROSE, between)}\n@${wrap(PROSE, between)}`)]);
  const broken = await wordsBroken(ANYWHERE);
  // An empty list would pass the next check without telling anything.
  expect(broken).not.toEqual([]);
  expect(broken.filter((word) => !PROSE.includes(word))).toEqual([]);
  expect(await wordsBroken(AT_BLANKS)).toEqual([]);
});
