// @vitest-environment node
import { expect, test } from 'vitest';
import { restoreScriptureRefs } from './referenceText';
import { joinBrokenScriptureLineBreaks, protectWrittenReferences } from './writtenReferences';

test.each([
  ['보라 요한복음\n3:16 - 18 말씀', '보라 요한복음 3:16-18 말씀'],
  ['(요 3:16); 4:1)', '(요 3:16; 4:1)'],
  ['see 1 Cor.\n13:4', 'see 1 Cor 13:4'],
  ['( 요3：16 ~ 18 )', '(요 3:16-18)'],
  ['(합 3:17∼19)', '(합 3:17-19)'],
  ['(눅 15:11\u201124)', '(눅 15:11-24)'],
  // Neither parentheses around more than the reference nor the letters of another word belong to it.
  ['(창세기 1:1, 2:3) 참조 (또 요3:16)', '(창세기 1:1, 2:3) 참조 (또 요 3:16)'],
  ['다시1:1', '다시1:1'],
  ['요한복음 3:16 - 2024년', '요한복음 3:16 - 2024년'],
])('mends %j', (text, mended) => expect(joinBrokenScriptureLineBreaks(text)).toBe(mended));

test('no reference can be cut while its text is split into sentences', () => {
  const text = 'As 1 Cor. 13:4, 7; 14:1 and John 3:16 say (3:16, 4:1). 로마서 8장 28절, (요 3:16).';
  const hidden = protectWrittenReferences(text);
  expect(hidden.text.replace(/\uE000\d+\uE001/g, '#')).toBe('As # and # say #. #, #.');
  expect(restoreScriptureRefs(hidden.text, hidden.refs)).toBe(text);
});
