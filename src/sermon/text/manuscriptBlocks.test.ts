import { expect, test } from 'vitest';
import type { Fields } from '../../platform';
import { buildPassageBlockHtml } from '../../reader';
import { manuscriptBlocks } from './manuscriptBlocks';

const SECTIONS = {
  본문: 'passage',
  제목: 'title',
  시작기도: 'opening',
  설교전문: 'sermon',
  마침기도: 'closing',
  찬송가: 'hymns',
};

const told = (sermon: Fields) =>
  manuscriptBlocks(sermon).map(({ section, kind, text }) => `${SECTIONS[section]} ${kind}: ${text}`);

const paragraphs = (...lines: string[]) => lines.map((line) => `<p>${line}</p>`).join('');
const JOHN = { bible_reference: '요한복음 3:1-5' };

test.each([
  [
    'a tag inside a sentence',
    {},
    ['오늘 [본문]에서 바울은 위로를 말합니다.', 'The [Hymn] is old.', '[찬송가] 305장'],
    [
      'sermon paragraph: 오늘 [본문]에서 바울은 위로를 말합니다.',
      'sermon paragraph: The [Hymn] is old.',
      'sermon paragraph: [찬송가] 305장',
    ],
  ],
  [
    'hymns above the sermon',
    {},
    ['[찬송가]', '나 같은 죄인 살리신', '305장', '추천이유: 은혜', '오늘 우리는 모였습니다.', '둘째 문단'],
    [
      'hymns section: [찬송가]',
      'hymns hymn: 나 같은 죄인 살리신',
      'hymns hymn: 305장',
      'hymns hymn: 추천이유: 은혜',
      'sermon paragraph: 오늘 우리는 모였습니다.',
      'sermon paragraph: 둘째 문단',
    ],
  ],
  [
    "a song's title below its number",
    {},
    ['[찬송가]', '305장', '나 같은 죄인 살리신', '은혜의 주일', '설교입니다.'],
    [
      'hymns section: [찬송가]',
      'hymns hymn: 305장',
      'hymns hymn: 나 같은 죄인 살리신',
      'sermon paragraph: 은혜의 주일',
      'sermon paragraph: 설교입니다.',
    ],
  ],
  [
    "the sermon's title above its passage, below the number of a song",
    {},
    ['[찬송가]', '305장', '은혜의 주일', '요한복음 3:1-5', '설교입니다.'],
    [
      'hymns section: [찬송가]',
      'hymns hymn: 305장',
      'sermon paragraph: 은혜의 주일',
      'sermon paragraph: 요한복음 3:1-5',
      'sermon paragraph: 설교입니다.',
    ],
  ],
  [
    'the words of a hymn after the closing prayer',
    {},
    ['설교입니다.', '[마침기도]', '아멘', '[찬송가]', '569장 선한 목자', '1. 항상 인도하시고', '우리 먹여 주소서'],
    [
      'sermon paragraph: 설교입니다.',
      'closing section: [마침기도]',
      'closing paragraph: 아멘',
      'hymns section: [찬송가]',
      'hymns hymn: 569장 선한 목자',
      'hymns item: 1. 항상 인도하시고',
      'hymns paragraph: 우리 먹여 주소서',
    ],
  ],
  [
    'what is said below a hymn after the closing prayer',
    {},
    ['[마침기도]', '아멘', '[찬송가]', '569장 선한 목자', '덧붙이는 말', '오늘 우리는 모였습니다.'],
    [
      'closing section: [마침기도]',
      'closing paragraph: 아멘',
      'hymns section: [찬송가]',
      'hymns hymn: 569장 선한 목자',
      'sermon paragraph: 덧붙이는 말',
      'sermon paragraph: 오늘 우리는 모였습니다.',
    ],
  ],
  [
    'a passage and a title within the sermon',
    JOHN,
    ['설교입니다.', '[본문]', '요한복음 3:1-5', '[제목]', '거듭남'],
    [
      'sermon paragraph: 설교입니다.',
      'sermon heading: [본문]',
      'sermon paragraph: 요한복음 3:1-5',
      'sermon heading: [제목]',
      'sermon paragraph: 거듭남',
    ],
  ],
  [
    'what stands above the first tag',
    JOHN,
    ['2026년 1월 4일 주일예배', '[찬송가] 305장', '[본문]', '요한복음 3:1-5', '[제목]', '거듭남', '설교입니다.'],
    [
      'sermon paragraph: 2026년 1월 4일 주일예배',
      'sermon paragraph: [찬송가] 305장',
      'passage section: [본문]',
      'passage reference: 요한복음 3:1-5',
      'title section: [제목]',
      'title title: 거듭남',
      'sermon paragraph: 설교입니다.',
    ],
  ],
  [
    'a sentence that begins with a number',
    JOHN,
    ['[본문]', '요한복음 3:1-5', '[제목]', '거듭남', '2 주 전에 저는 아팠습니다.', '3 weeks ago I fell.'],
    [
      'passage section: [본문]',
      'passage reference: 요한복음 3:1-5',
      'title section: [제목]',
      'title title: 거듭남',
      'sermon paragraph: 2 주 전에 저는 아팠습니다.',
      'sermon paragraph: 3 weeks ago I fell.',
    ],
  ],
  [
    'numbers that are counts',
    JOHN,
    ['10년 전에 왔습니다.', '20대 청년이 있습니다.', '8 명이 왔고', '9 명이 갔습니다.', '1차 전도', '2차 전도'],
    [
      'sermon paragraph: 10년 전에 왔습니다.',
      'sermon paragraph: 20대 청년이 있습니다.',
      'sermon paragraph: 8 명이 왔고',
      'sermon paragraph: 9 명이 갔습니다.',
      'sermon paragraph: 1차 전도',
      'sermon paragraph: 2차 전도',
    ],
  ],
  [
    'verses that count on within the passage',
    JOHN,
    ['1 그런데 바리새인 중에', '2 그가 밤에', '설교입니다.'],
    ['passage verse: 1 그런데 바리새인 중에', 'passage verse: 2 그가 밤에', 'sermon paragraph: 설교입니다.'],
  ],
  [
    'a verse of the stored passage',
    { bible_text: '16 하나님이 세상을' },
    ['16하나님이  세상을', '설교입니다.'],
    ['passage verse: 16하나님이  세상을', 'sermon paragraph: 설교입니다.'],
  ],
  [
    'each of two passages that begin alike',
    { bible_reference: '창세기 1:1-2; 요한복음 1:1-3' },
    ['[본문]', '창세기 1:1-2', '1 태초에', '2 땅이', '요한복음 1:1-3', '1 말씀이', '2 그가', '3 만물이', '설교입니다.'],
    [
      'passage section: [본문]',
      'passage reference: 창세기 1:1-2',
      'passage verse: 1 태초에',
      'passage verse: 2 땅이',
      'passage paragraph: 요한복음 1:1-3',
      'passage verse: 1 말씀이',
      'passage verse: 2 그가',
      'passage verse: 3 만물이',
      'sermon paragraph: 설교입니다.',
    ],
  ],
  [
    'a sermon with a stored verse that is empty',
    { bible_verses: [{ ref: '', text: '' }] },
    ['은혜의 주일', '설교입니다.'],
    ['sermon paragraph: 은혜의 주일', 'sermon paragraph: 설교입니다.'],
  ],
  [
    'a prayer that no tag ends',
    {},
    ['[시작기도]', '주여.', '오소서. 아멘', '설교입니다.', '[마침기도]', '끝', '[예화]', '등대'],
    [
      'opening section: [시작기도]',
      'opening paragraph: 주여.',
      'opening paragraph: 오소서. 아멘',
      'sermon paragraph: 설교입니다.',
      'closing section: [마침기도]',
      'closing paragraph: 끝',
      'closing illustration: [예화]',
      'closing paragraph: 등대',
    ],
  ],
  [
    'an outline',
    {},
    ['서론', '결론적으로 말하면', '적용 부분입니다', 'I. 믿음', 'A. Hook (관심)', '1. 하나', 'C. S. 루이스는'],
    [
      'sermon heading: 서론',
      'sermon paragraph: 결론적으로 말하면',
      'sermon paragraph: 적용 부분입니다',
      'sermon heading: I. 믿음',
      'sermon heading: A. Hook (관심)',
      'sermon item: 1. 하나',
      'sermon paragraph: C. S. 루이스는',
    ],
  ],
])('%s is read alike in text and in HTML', (_, sermon, lines, expected) => {
  expect(told({ ...sermon, content: lines.join('\n') })).toEqual(expected);
  expect(told({ ...sermon, content: paragraphs(...lines) })).toEqual(expected);
});

test('markup tells a block without its words, and each block has its place in the manuscript', () => {
  const passage = buildPassageBlockHtml('요한복음 3:16', '16 세상을', '본문');
  const content = `${passage}<p>글 <b>굵게</b><br>&lt;천로역정&gt; &amp;lt;</p><h3>소제목</h3><ul><li>하나</li></ul><p class="sermon-hymn-row"><span class="sermon-hymn-row__title">은혜</span><span class="sermon-hymn-row__reason">좋아서</span></p>맨 글<p><img src="data:,"></p>`;
  expect(told({ content })).toEqual([
    'passage heading: 본문 요한복음 3:16 (개역한글)',
    'passage verse: 16 세상을',
    'sermon paragraph: 글 굵게\n<천로역정> &lt;',
    'sermon heading: 소제목',
    'sermon item: 하나',
    'hymns hymn: 은혜\n좋아서',
    'sermon paragraph: 맨 글',
  ]);
  const [, , paragraph, , , , bare] = manuscriptBlocks({ content });
  expect(content.slice(paragraph?.start, paragraph?.end)).toMatch(/^<p>글.*<\/p>$/);
  expect(content.slice(bare?.start, bare?.end)).toBe('맨 글');
});

test("the lines of the editor's lists are items, but for verses and songs that stand in one", () => {
  const list = (...lines: string[]) => `<ul>${lines.map((line) => `<li><p>${line}</p></li>`).join('')}</ul>`;
  const content = `<p>[본문]</p>${list('1 태초에', '2 땅이')}<p>[설교전문]</p>${list('믿음</p><p>그 까닭', '소망')}`;
  expect(told({ content, bible_reference: '창세기 1:1-2' })).toEqual([
    'passage section: [본문]',
    'passage verse: 1 태초에',
    'passage verse: 2 땅이',
    'sermon section: [설교전문]',
    'sermon item: 믿음',
    'sermon paragraph: 그 까닭',
    'sermon item: 소망',
  ]);
});
