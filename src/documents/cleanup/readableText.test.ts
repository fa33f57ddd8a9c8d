import { expect, test } from 'vitest';
import { breakAtNumberedItems, relocateSectionIndexMarkers } from './listItems';
import {
  collapseParagraphLineBreaks,
  groupSentencesIntoParagraphs,
  splitReadableSentences,
  startsReadableMeaningUnit,
} from './readableParagraphs';
import { formatReadableBody, formatReadableBodyForDisplay, formatReadablePreviewSnippet } from './readableText';

test.each([
  ['One. Two! Three? "Four." Five', ['One.', 'Two!', 'Three?', '"Four."', 'Five']],
  ['2024. 1. 1. 신년예배', ['2024. 1. 1. 신년예배']],
  ['예배다. 가. 찬송 나. 기도 다. 설교', ['예배다.', '가. 찬송 나. 기도 다. 설교']],
  [
    'Rev. C. H. Spurgeon came in 588 B.C. He said: cf. Isa. 40.',
    ['Rev. C. H. Spurgeon came in 588 B.C. He said: cf. Isa. 40.'],
  ],
  ['It is 3.5 km. 2. Next', ['It is 3.5 km.', '2. Next']],
  ['甲。乙！「丙。」丁？a', ['甲。', '乙！', '「丙。」', '丁？', 'a']],
  [' ', []],
])('splits "%s" into sentences', (text, sentences) =>
  expect(splitReadableSentences(text).map((sentence) => sentence.trim())).toEqual(sentences),
);

test('paragraphs hold three sentences, and a new item opens one', () => {
  const plain = ['A. ', 'B. ', 'C. ', 'D. ', 'E. ', 'F. ', 'G. '];
  const lengths = (sentences: string[]) =>
    groupSentencesIntoParagraphs(sentences).map((paragraph) => paragraph.split('. ').length);
  expect(lengths(plain)).toEqual([3, 3, 1]);
  expect(groupSentencesIntoParagraphs(['A ', 'B ', '(1) C ', 'D ', 'E ', 'F'])).toEqual(['A B', '(1) C D E', 'F']);
});

test.each([
  ['① 첫째', true],
  ['[12. text', true],
  ['3:16 For God', true],
  ['II. The text', true],
  ['**Lead** in', true],
  ['See also Moses', true],
  ['A'.repeat(56), true],
  ['A'.repeat(57), false],
  ['And he said', false],
  ['', false],
])('"%s" opens a unit: %s', (sentence, opens) => expect(startsReadableMeaningUnit(sentence)).toBe(opens));

test.each([
  ['서론 (1)첫째 (2) 둘째', '서론\n\n(1)첫째\n\n(2) 둘째'],
  ['계속된다 3. 셋째 뜻 4. 넷째 뜻', '계속된다\n\n3. 셋째 뜻\n\n4. 넷째 뜻'],
  ['text [12. item', 'text\n\n[12. item'],
  ['1. 배경 2. 내용 I. 서론 II. 본론', '1. 배경\n\n2. 내용\n\nI. 서론\n\nII. 본론'],
  ['He died in 588. Then (verse 16) Rameses II. went to see 3:16 there', null],
  ['1:1 태초에 1:2 땅이 2:1 천지와', '1:1 태초에\n\n1:2 땅이\n\n2:1 천지와'],
  ['Amasai (1 Chr. 12:8; Cant. 4:14) was there. 3:16 He', 'Amasai (1 Chr. 12:8; Cant. 4:14) was there.\n\n3:16 He'],
  ['-Marriage of EXO 6:23 -Children of', '-Marriage of EXO 6:23\n\n-Children of'],
  ['KJV: peace(-able, -ably), prosper(-ity, -ous), rest', null],
  ['As J. I. Packer, Dr. I. H. Marshall (and C. I. Scofield) wrote', null],
])('starts a paragraph at each item of "%s"', (text, paragraphs) =>
  expect(relocateSectionIndexMarkers(text)).toBe(paragraphs ?? text),
);

test.each([
  ['목록 1. 하나 2. 둘', '목록\n\n1. 하나\n\n2. 둘'],
  ['이어서 (7) 일곱 (8) 여덟', '이어서\n\n(7) 일곱\n\n(8) 여덟'],
  ['아침 ①기도 ② 감사', '아침\n\n①기도\n\n② 감사'],
  ['1 태초에 2 땅이 40 days', '1 태초에\n\n2 땅이 40 days'],
  ['1 Samuel 2 and 요한복음 3장 3,4 절', null],
])('puts numbered items of "%s" apart', (text, items) => expect(breakAtNumberedItems(text)).toBe(items ?? text));

test('paragraphs are lines with one blank line between them', () => {
  expect(collapseParagraphLineBreaks('a\nb \n\n\n\n c\r\n\r\nd')).toBe('a b\n\nc\n\nd');
});

test('a body reads in short paragraphs with its references whole', () => {
  const body =
    '하나님의 사랑은 무엇인가? 요한복음 3 : 16 - 18에서 말합니다. (1) 세상을 사랑하셨다 (요한일서\n4:9; 롬 5:8). (2) 세례(침례)를 받는다. See 1 Cor. 13:4, 5; John 3:16.';
  expect(formatReadableBodyForDisplay(body)).toBe(
    [
      '하나님의 사랑은 무엇인가? 요한복음 3 : 16 - 18에서 말합니다.',
      '(1) 세상을 사랑하셨다 (요한일서 4:9; 롬 5:8).',
      '(2) 세례를 받는다. See 1 Cor. 13:4, 5; John 3:16.',
    ].join('\n\n'),
  );
});

test('the word for baptism follows the setting, and stored text keeps both', () => {
  const body = '세례(침례)를 받았다.';
  expect(formatReadableBodyForDisplay(body)).toBe('세례를 받았다.');
  localStorage.setItem('olvex_baptism_view', 'credo');
  expect(formatReadableBodyForDisplay(body)).toBe('침례를 받았다.');
  expect(formatReadableBody(body)).toBe(body);
});

test('a preview is one short line', () => {
  expect(formatReadablePreviewSnippet('가나 '.repeat(2000), 5)).toBe('가나 가나...');
  expect(formatReadablePreviewSnippet('(1) a (2) b')).toBe('(1) a (2) b');
});
