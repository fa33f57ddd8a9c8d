import { expect, test } from 'vitest';
import { normalizeBibleStudyResult } from './studyResult';

const study = {
  range: '요한복음 3:16',
  summary: '하나님의 사랑',
  intentions: { author: ['표적', { title: '밤', ref: '요 3:2', content: '찾아옴', intention: '두려움' }], god: '구원' },
  illustrations: [{ title: '등대', content: '빛', visual_image: 'x.png' }],
  word_studies: [{ lemma: 'ἀγαπάω', usage: '내어 주는 사랑' }, ' 독생자 ', 7, {}],
};
const wrap = (times: number, value: unknown): unknown => (times ? { data: wrap(times - 1, value) } : value);

test('reads a study with its intentions, cards and words', () => {
  expect(normalizeBibleStudyResult(study)).toMatchObject({
    range: '요한복음 3:16',
    summary: '하나님의 사랑',
    intentions: { author: '표적\n\n<b>밤 (요 3:2)</b><br/>찾아옴 두려움', god: '구원', application: '' },
    illustrations: study.illustrations,
    wordStudies: [
      { original: 'ἀγαπάω', meaning: '내어 주는 사랑', context: '내어 주는 사랑' },
      { word: '', meaning: '독생자' },
    ],
  });
});

test('a list in the intention of an event keeps its lines', () => {
  const historical_context = [{ content: '밤입니다.', intention: '• 두려움\n• 목마름' }];
  expect(normalizeBibleStudyResult({ historical_context }).intentions.author).toBe('밤입니다.\n• 두려움\n• 목마름');
});

test.each(['밤입니다.\n• 두려움\n• 목마름', '밤입니다.\n1. 두려움'])(
  'what follows the list %j is no part of it',
  (content) => {
    const historical_context = [{ content, intention: '빛이 옵니다.' }];
    expect(normalizeBibleStudyResult({ historical_context }).intentions.author).toBe(`${content}\n빛이 옵니다.`);
  },
);

test.each([
  ['JSON text in a saved record', { content: JSON.stringify(study) }],
  ['a code fence', `Here it is:\n\`\`\`json\n${JSON.stringify(study)}\n\`\`\``],
  ['four envelopes', wrap(4, study)],
])('finds the study in %s', (_, answer) =>
  expect(normalizeBibleStudyResult(answer)).toEqual(normalizeBibleStudyResult(study)),
);

test.each([[wrap(5, study)], [[study]], ['no study'], [3], [null]])('gives an empty study for %j', (answer) =>
  expect(normalizeBibleStudyResult(answer, '요 3:16')).toMatchObject({
    range: '요 3:16',
    summary: '',
    illustrations: [],
    wordStudies: [],
  }),
);

test('makes cards of themes and key verses, and of the application when there is nothing else', () => {
  const themes = { theological_themes: [{ explanation: '은혜' }], core_verses: [{ ref: '16절', analysis: '절정' }] };
  const cardsOf = (answer: object) => normalizeBibleStudyResult(answer).illustrations;
  expect(cardsOf({ ...themes, pastoral_application: '믿으라' })).toEqual([
    { title: '신학적 주제', content: '은혜' },
    { title: '핵심 구절 해설', content: '<b>16절</b>: 절정' },
  ]);
  expect(cardsOf({ summary: '', pastoral_application: '믿으라' })).toEqual([
    { title: '목회적 적용', content: '믿으라' },
  ]);
});
