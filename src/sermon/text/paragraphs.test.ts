import { expect, test } from 'vitest';
import { breakNumberedParagraphs, dedupeParagraphs, paragraphizeText, splitSermonSentences } from './paragraphs';

test.each([
  ['세 가지입니다. 1. 믿음 2. 소망', '세 가지입니다.\n1. 믿음\n2. 소망'],
  ['문단\n\n1. 믿음', '문단\n1. 믿음'],
  ['합니다!2. 소망', '합니다.\n2. 소망'],
  ['Try this: 1. Name the worry. 2. Hand it over.', 'Try this:\n1. Name the worry.\n2. Hand it over.'],
  ['Proverbs 4: 1. Hear, ye children.', null],
  ['It began in AD 33. The church grew.', null],
  ['2024. 5. 12. 주일', null],
  ['See ch. 3. Then pray. 119. 시편은 3.5 배', null],
  ['See vs. 3. Then pray.', null],
])('numbered items of %j', (text, expected) => expect(breakNumberedParagraphs(text)).toBe(expected ?? text));

test('sentences end at their marks, but not at initials or inside a date', () => {
  expect(splitSermonSentences('C. S. 루이스는 "왜?" 물었다. 2024. 5. 12. 주일이었다.')).toEqual([
    'C. S. 루이스는 "왜?" 물었다.',
    '2024. 5. 12. 주일이었다.',
  ]);
  expect(splitSermonSentences('그가 말했습니다. “나는 걸었습니다. 물을 주십시오.” 그리고 앉았습니다.')).toEqual([
    '그가 말했습니다.',
    '“나는 걸었습니다. 물을 주십시오.”',
    '그리고 앉았습니다.',
  ]);
  expect(splitSermonSentences('"Why?" Ruth asked. "Come!" I said.')).toEqual(['"Why?" Ruth asked.', '"Come!" I said.']);
  for (const whole of ['"왜?" 하고 여쭈었더니 웃으셨다.', '"왜?" 아이가 물었다.'])
    expect(splitSermonSentences(whole)).toEqual([whole]);
  expect(splitSermonSentences('"Why not?" a friend asked. "It is late." She left.')).toEqual([
    '"Why not?" a friend asked.',
    '"It is late."',
    'She left.',
  ]);
  expect(
    splitSermonSentences('Dr. King read what St. Paul wrote. Rom. 8:28 says it (cf. Isaiah 46), i.e. God works.'),
  ).toEqual(['Dr. King read what St. Paul wrote.', 'Rom. 8:28 says it (cf. Isaiah 46), i.e. God works.']);
  const cited = 'Read vv. 3-5, vs. 9, ver. 10, ch. 4, chap. 6 and pp. 12-14 of it.';
  expect(splitSermonSentences(`${cited} Then pray.`)).toEqual([cited, 'Then pray.']);
  const named = 'On Mt. Sinai and in 1 Cor. 13, Ps. 23 and Heb. 11 God speaks.';
  expect(splitSermonSentences(`${named} Then pray.`)).toEqual([named, 'Then pray.']);
  const half = '말씀 '.repeat(25).trim();
  expect(splitSermonSentences(`${half} 그러나 ${half}`)).toEqual([half, `그러나 ${half}`]);
  expect(splitSermonSentences('말씀 그러나 말씀')).toHaveLength(1);
  expect(splitSermonSentences(`${half} 그러나 ${half}을 들읍시다.`)).toHaveLength(1);
  expect(splitSermonSentences(`“${half}입니다. 그러나 ${half}을 들읍시다.”`)).toHaveLength(1);
});

test.each([
  ['하나. 둘.\n\n셋. 넷.', undefined, '하나. 둘. 셋.\n\n넷.'],
  ['하나. 둘.', { maxCharsPerParagraph: 0 }, '하나.\n\n둘.'],
  ['하나. 둘. 그가 물었다. "왜?" 다섯.', undefined, '하나. 둘.\n\n그가 물었다. "왜?" 다섯.'],
  ['One. Two. "Yes," he said. "Come." Five.', undefined, 'One. Two.\n\n"Yes," he said. "Come." Five.'],
  ['하나.\nA. 제목\n둘.', undefined, '하나.\n\nA. 제목\n\n둘.'],
  ['하나.\n• 둘.\n• 셋.\n넷.', undefined, '하나.\n\n• 둘.\n\n• 셋.\n\n넷.'],
  ['1 태초에\n2 땅이\n3 빛이', undefined, '1 태초에\n2 땅이\n3 빛이'],
  ['하나. 둘. "셋." (롬 8:28) 넷.', undefined, '하나. 둘. "셋." (롬 8:28)\n\n넷.'],
  ['One. Two. Joy came. (Psalm 30:5) Four.', undefined, 'One. Two. Joy came. (Psalm 30:5)\n\nFour.'],
  [
    'One. Two. "Joy came." [Check: Psalm 30:5 reads differently] Four.',
    undefined,
    'One. Two. "Joy came." [Check: Psalm 30:5 reads differently]\n\nFour.',
  ],
])('paragraphs of %j', (text, rules, expected) => expect(paragraphizeText(text, rules)).toBe(expected));

test('a repeated paragraph goes, one that quotes an earlier one stays', () => {
  const quote = '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 이는 저를 믿는 자마다 멸망치 않고 영생을 얻게';
  const longer = `${quote} 라고 하셨습니다.`;
  expect(dedupeParagraphs(`${quote}\n\n${longer}`)).toBe(`${quote}\n\n${longer}`);
  expect(dedupeParagraphs(`${longer}\n\n${quote}\n\n아 멘\n\n아  멘`)).toBe(`${longer}\n\n아 멘`);
});
