import { expect, test } from 'vitest';
import { dictationWriter, mergeTranscript, normalizeSpeechTranscript } from './transcripts';

test.each([
  [['hello', 'orange juice'], 'hello orange juice'],
  [['학교에 가', '가을이 좋다'], '학교에 가 가을이 좋다'],
  [['the piano', 'no'], 'the piano no'],
  // The recogniser begins again and repeats itself, with other blanks, marks and capitals.
  [['태초에 하나님이', '태초에 하나님이 천지를', '천지를 창조하시니라'], '태초에 하나님이 천지를 창조하시니라'],
  [['태초에 하나님', '태초에 하나님이 천지를'], '태초에 하나님 이 천지를'],
  [['In the beginning', 'in the beginning, God created', 'the heavens'], 'In the beginning God created the heavens'],
  [['하나님 이 세상을', '하나님이 세상을 사랑하사'], '하나님 이 세상을 사랑하사'],
  [['the Lord is good', 'the Lord is good'], 'the Lord is good'],
  // Two languages, one of them without blanks.
  [['오늘은 John 3장', 'John 3장 16절을', 'for God so loved'], '오늘은 John 3장 16절을 for God so loved'],
  [['神は愛', '愛です'], '神は愛 愛です'],
  [['初めに神は', '神は天と地を'], '初めに神は 天と地を'],
])('joins %j without losing or doubling a word', (pieces, text) =>
  expect(pieces.reduce(mergeTranscript, '')).toBe(text),
);

test.each([
  ['주님은 나의 목자시니 주님은 나의 목자시니 내게', '주님은 나의 목자시니 내게'],
  ['one two three one two three one two three', 'one two three'],
  [' holy, holy,  holy is the Lord ', 'holy, holy, holy is the Lord'],
])('cleans %j', (text, clean) => expect(normalizeSpeechTranscript(text)).toBe(clean));

test('dictation changes only its own words', () => {
  const write = dictationWriter();
  expect(write('처음  ', '은혜')).toBe('처음\n은혜');
  expect(write('새 처음\n은혜 (메모)', '은혜로다')).toBe('새 처음\n은혜로다 (메모)');
  expect(write('고친 글', '은혜로다아멘')).toBe('고친 글\n아멘');
  const begun = dictationWriter();
  expect(begun(`${begun('', '은혜')}\n은혜로운 날`, '은혜가 넘칩니다')).toBe('은혜가 넘칩니다\n은혜로운 날');
});
