import { expect, test } from 'vitest';
import { contentAsText } from '../text';
import { createNewSermonRecord } from './lifeCycle';
import { sermonInAnswer } from './storedAnswer';

const frame = { introduction: '처음 말입니다.', conclusion: '끝 말입니다.' };
const text = '하나님은 오늘도 우리를 부르십니다. '.repeat(5).trim();

test.each([
  ['its text', { ...frame, content: text }],
  ['its text under the name of the sermon', { ...frame, sermon: text }],
  ['all of it under one name', { sermon: { ...frame, content: text } }],
  [
    'points with names of their own',
    { ...frame, body: [{ title: '부르심', sections: [{ title: '뜻', content: text }] }] },
  ],
])('an early draft opens with introduction and conclusion beside %s', (_, answer) => {
  const sermon = sermonInAnswer({ ...createNewSermonRecord(), content: JSON.stringify(answer) });
  const words = contentAsText(sermon?.content).replace(/\s+/g, ' ');
  expect(words).toMatch(new RegExp(`처음 말입니다.*본론.*${text}.*끝 말입니다`));
  expect(words.split('처음 말입니다')).toHaveLength(2);
});
