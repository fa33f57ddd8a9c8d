import { expect, test } from 'vitest';
import { manuscriptFromSermonJson } from './aiRepair';

const story = '등대지기는 폭풍이 치는 밤에도 홀로 불을 켰습니다.';
const other = '어머니는 아침마다 문을 열어 두었습니다.';
const long = '하나님은 오늘도 우리를 부르십니다. '.repeat(12).trim();

test.each([
  [
    'sections with names of their own',
    { body: [{ point: '믿음', sub_points: [{ title: '뜻', content: '뜻풀이' }, '한마디'] }] },
    ['본론', '믿음', '뜻', '뜻풀이', '한마디'],
  ],
  [
    'points that are divided otherwise, under another name',
    { main_points: [{ number: 1, title: '믿음', explanation: '풀이', application: ['적용', '실천'] }] },
    ['본론', '믿음', '풀이', '적용', '실천'],
  ],
  [
    'an illustration for each point',
    {
      body: [
        { point: '믿음', main_content: '짧은 말', illustration: story },
        { point: '소망', main_content: long, illustration: other },
        { point: '사랑', sub_points: [{ title: '뜻', minor_points: '한 줄' }], illustration: `[예화] ${story}` },
      ],
    },
    ['본론', '믿음', '짧은 말', '[예화]', story, '소망', long, '[예화]', other, '사랑', '뜻', '한 줄'],
  ],
  [
    'sections that say more than the text of their point',
    {
      body: [{ point: '믿음', main_content: long, sub_points: [{ title: '뜻', section_content: `${long} ${story}` }] }],
    },
    ['본론', '믿음', '뜻', `${long} ${story}`],
  ],
  [
    'a text between introduction and conclusion',
    { introduction: ['처음', '둘째'], sermon: long, conclusion: '끝말' },
    ['서론 (Introduction)', '처음', '둘째', '본론', long, '결론 (Conclusion · Christiform)', '끝말'],
  ],
  [
    'a text with headings of its own',
    {
      introduction: '요약',
      body: [{ point: '믿음' }],
      content: `서론\n\n${story}\n\n결론\n\n${other}`,
      conclusion: '요약',
    },
    ['서론', story, '결론', other],
  ],
  ['a body that is one text', { introduction: '처음', body: '말씀' }, ['서론 (Introduction)', '처음', '본론', '말씀']],
])('the manuscript of an answer has %s', (_, answer, paragraphs) =>
  expect(manuscriptFromSermonJson(answer).split('\n\n')).toEqual(paragraphs),
);
