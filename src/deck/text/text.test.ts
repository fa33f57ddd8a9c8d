/*
 * Checks how texts are measured, wrapped, fitted, emphasised and placed. Measuring, wrapping,
 * settling and emphasis are called directly, while the tests of whole texts go through `fitted`,
 * which builds a node with one theme and the shared measurer. Several tests sweep over box sizes,
 * because a bad break shows only at the widths where a line happens to end there.
 */
import { expect, test } from 'vitest';
import { buildTextNode, type TextRequest } from '../layouts/textNode';
import { nodeIdSequence } from '../scene/primitives';
import { evenMeasurer } from '../testing/slides';
import { resolveDeckTheme } from '../themes/deckTheme';
import { emphasisSpans } from './emphasis';
import { placeLines } from './textLines';
import { createTextMeasurer } from './textMeasurer';
import { settleLines, wrapTextLines } from './wrap';

const measurer = evenMeasurer();
/** At 72 pt an em is an inch. */
const font = { measurer, pt: 72, bold: false, face: 'body' } as const;

/**
 * `more` is spread last, so a test can override any default, such as the role. The box begins at
 * 0, so a placed line's `x` is its indent.
 */
function fitted(paragraphs: string[], [w, h]: [number, number], more: Partial<TextRequest> = {}) {
  const ctx = { theme: resolveDeckTheme('classic', 'light'), measurer, fontScale: 'normal', compact: false } as const;
  return buildTextNode(ctx, nodeIdSequence('t'), {
    box: { x: 0, y: 0, w, h },
    paragraphs,
    step: 'body',
    role: 'body',
    color: '000000',
    ...more,
  });
}

test('measures by the table until our font is there, then in it with its corrections, and each text once', () => {
  const asked: string[] = [];
  let ready = false;
  // `push` returns the new length, which is truthy, so each call notes the text and reports 100
  // px, one em at the 100 px used for measuring.
  const context = { font: '', measureText: (text: string) => ({ width: asked.push(text) && 100 }) };
  const late = createTextMeasurer({ context, isInstalled: () => false, isFontReady: () => ready });
  expect(late.width('가나M', 72, false, 'body')).toBeCloseTo(3);
  ready = true;
  // Two Hangul syllables count one em each without the canvas; "M" adds its measured em and a
  // correction of 0.115.
  expect(late.width('가나M', 72, false, 'body')).toBeCloseTo(3.115);
  expect(late.width('다M', 36, false, 'heading')).toBeCloseTo(2.115 / 2);
  // Other size, other role, other syllable: "M" is still remembered from the call before, so the
  // canvas was asked once.
  expect(asked).toEqual(['M']);
  expect(createTextMeasurer({ context: null }).width('가나다', 72, false, 'body')).toBeCloseTo(2.64);
});

// Only the fields named in a row are compared. In the last two rows the break falls inside the
// word, because a break after the mark would leave it alone on its line.
test.each([
  ['하나님의 사랑 안에', 6.5, 'keepAll', { lines: ['하나님의 사랑', '안에'], tooWide: false }],
  ['하나님의사랑으로', 5, 'keepAll', { lines: ['하나님의사랑으로'], tooWide: true }],
  ['하나님의사랑으로', 5, 'particle', { lines: ['하나님', '의사랑으로'], split: true, rough: false }],
  ['가나다라마바', 4, 'particle', { lines: ['가나다라', '마바'], rough: true }],
  ['가\n \n나', 4, 'anywhere', { lines: ['가', '', '나'] }],
  ['• 가나다라마', 3.5, 'anywhere', { lines: ['• 가나', '다라마'] }],
  ['• 은혜나무숲', 3.5, 'particle', { lines: ['• 은혜', '나무숲'] }],
] as const)('wraps %j in %d em (%s)', (text, width, mode, expected) =>
  expect(wrapTextLines(text, width, font, { mode })).toMatchObject(expected),
);

// Widths are in em. In the first row "마바" moves down so that "사" doesn't stand alone; in the
// second the same move would leave "가" alone above, so the lines stay.
test.each([
  [['가나 다라 마바', '사'], 7, {}, ['가나 다라', '마바 사']],
  [['가 나다라마바', '사'], 7, {}, ['가 나다라마바', '사']],
  [['가나 다라 마바 사아', '자차 카타'], 10, { even: true }, ['가나 다라 마바', '사아 자차 카타']],
  // Between phrases.
  [['우리를 그분이 외면하실', '리 없습니다.'], 11, { even: true }, ['우리를 그분이', '외면하실 리 없습니다.']],
  [['우리에게 있는 모든', '것이 은혜입니다.'], 11, {}, ['우리에게 있는', '모든 것이 은혜입니다.']],
  [['we live in the', 'house of God'], 14, {}, ['we live in the house', 'of God']],
  [['우리가 하나님께 갈', '수 있는 길입니다.'], 10, { even: true }, ['우리가 하나님께', '갈 수 있는 길입니다.']],
  [['먼저', '온 사랑'], 8, { even: true }, ['먼저 온', '사랑']],
  [['잠잠하지 않으며 쉬지', '아니할 것인즉'], 13, { even: true }, ['잠잠하지 않으며', '쉬지 아니할 것인즉']],
  // No two small words alone.
  [
    ['How will he know the door is open if the light', 'is off?'],
    24,
    {},
    ['How will he know the door is open if', 'the light is off?'],
  ],
])('settles the lines %j', (lines, width, options, settled) =>
  expect(settleLines(lines, width, font, options)).toEqual(settled),
);

test('shrinks before it breaks a word, and flags what fits at no size without cutting it', () => {
  // At 2.9 inches a smaller size keeps the word whole. At 2 inches no permitted size does, so the
  // word breaks, and that is no overflow.
  expect(fitted(['하나님의사랑으로'], [2.9, 3])).toMatchObject({
    fontSize: 24,
    lines: ['하나님의사랑으로'],
    overflow: false,
  });
  expect(fitted(['하나님의사랑으로'], [2, 3])).toMatchObject({ wordBreak: true, overflow: false });
  const long = '말씀 '.repeat(60).trim();
  const node = fitted([long], [3, 1]);
  expect(node).toMatchObject({ fontSize: 21, overflow: true });
  // Joining the lines with spaces gives back the whole text, so nothing was dropped and the lines
  // broke at spaces only.
  expect(node?.lines.join(' ')).toBe(long);
  // Blank paragraphs make no node.
  expect(fitted([' ', ''], [3, 1])).toBeUndefined();
});

test('shrinks a little before it leaves the last word of a phrase alone', () => {
  for (let width = 2.6; width < 4; width += 0.1)
    expect(fitted(['졸지도 아니하시는 분'], [width, 1.4])?.lines.at(-1)).not.toBe('분');
});

test('the number of a book stays beside its name', () => {
  // The lines are joined with "|", so "(1 Kings" with its space is found only where both stand on
  // one line.
  for (let width = 2; width < 8; width += 0.25)
    expect(fitted(['He spake by Elijah (1 Kings 17:16), and so it was'], [width, 4])?.lines.join('|')).toContain(
      '(1 Kings',
    );
});

test('what the last row shall read does not shrink below readable type for a phrase', () => {
  // Nearly every word leans on its neighbour, so most breaks fall inside a phrase and press the
  // size down.
  const verse = '그가 할 수 있는 것이 없지마는 갈 수 있는 모든 것이 주께 있는 줄 아는 자가 그를 볼 수 있는 것이라';
  for (let height = 2.5; height < 5; height += 0.25)
    for (let width = 3; width < 7; width += 0.25) {
      const sizeWith = (keepsSize: boolean) =>
        fitted([verse], [width, height], { minPt: 19, stretchPt: 44, keepsSize })!.fontSize;
      // With `keepsSize` the size is the largest that fits. A text that fits at 40 pt may thus go
      // down to 32 for a phrase, but one that fits at 28 must stay there.
      expect(sizeWith(false)).toBeGreaterThanOrEqual(Math.min(32, sizeWith(true)));
    }
});

test('a fixed text that is wider than its box overflows, unless it is a number', () => {
  const overflows = (role: 'label' | 'number') =>
    fitted(['아주 긴 꼬리표 글자'], [1, 1], { fixedPt: 16, role })?.overflow;
  expect([overflows('label'), overflows('number')]).toEqual([true, false]);
});

test('Hangul in single letters is set and emphasised like any other', () => {
  const build = (form: string) =>
    fitted(['하나님의 사랑'.normalize(form)], [3, 1], { emphasis: ['사랑'.normalize(form)], emphasisColor: 'FF0000' });
  // The whole nodes are compared, so size and line breaks must agree as well as the text.
  expect(build('NFD')).toEqual(build('NFC'));
  // The text before the phrase and the phrase itself; the empty piece after it is dropped.
  expect(build('NFD')?.spans?.[0]).toHaveLength(2);
});

test('verse numbers hang in a column as wide as the longest', () => {
  const node = fitted(['덧말', '176 잃은 양 같이 내가 유리하오니 주의 종을 찾으소서'], [8, 4], {
    verseNumbers: 'FF0000',
  });
  // The first row is the unnumbered "덧말"; the verse fills the other two, and its further line is
  // flagged too.
  expect(node?.verse).toMatchObject({ digits: 3, rows: [false, true, true] });
  expect(node?.spans?.[1]?.[0]).toMatchObject({ text: '176', sup: true, color: 'FF0000' });
});

test('the items of a list stand beside their marks, and a sentence that begins with "네." stands in line', () => {
  const paragraphs = ['• 목자의 음성을 듣는 양', '12. 푸른 초장에 누이시며', '네. 우리가 그 음성을 압니다'];
  const node = fitted(paragraphs, [3, 9])!;
  const placed = placeLines(node);
  // At least six lines for three paragraphs, so that there are further lines to check.
  expect(placed.length).toBeGreaterThan(paragraphs.length + 2);
  for (const [i, { text, x, paragraph = 0 }] of placed.entries()) {
    const isFurther = paragraph === placed[i - 1]?.paragraph;
    // Only further lines of the first two paragraphs stand in; the third has no mark, so its lines
    // all begin at 0.
    expect(x > 0, text).toBe(isFurther && paragraph < 2);
    expect(x + measurer.width(text, node.fontSize, node.bold, 'body')).toBeLessThan(3);
  }
  // The same text as a heading is no list and gets no indents.
  expect(fitted(paragraphs, [3, 9], { role: 'heading' })?.hang).toBeUndefined();
});

test('of two phrases that begin together the longer is marked', () => {
  // "grace alone" is tried before "grace" as it is longer, and "(x" is left out because no line
  // contains it.
  expect(emphasisSpans(['by grace alone (sola)'], ['grace', 'grace alone', '(x'], 'A')).toEqual([
    [{ text: 'by ' }, { text: 'grace alone', color: 'A', bold: true }, { text: ' (sola)' }],
  ]);
  // "grace" doesn't occur and the blank phrase is trimmed to nothing, so no phrase remains.
  expect(emphasisSpans(['by faith'], ['grace', ' '], 'A')).toBeUndefined();
});
